/*
 * Runs the game with picture files dropped on it or lying in the player's folders, and checks what
 * becomes of them. A test writes a file into the fixture's folder, feeds a File event with its
 * path and waits, since loading goes on while the game runs. The outcome is read from the log, the
 * view behind the road and the saved path in PlayerAccount.
 */
#include "settings/OwnPictureWnd.h"

#include "content/OwnPicture.h"
#include "core/Counters.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "dev/QuickStart.h"
#include "engine/input/Input.h"
#include "level_ui/PrepareWnd.h"
#include "support/Play.h"
#include "support/Variable.h"
#include "world/OwnPictureView.h"

#include <gmock/gmock.h>

TEST_F(Play, ADroppedImageAppearsBehindTheRoad) {
    Start([] { Tutorial::Skip(); });
    Counters::prepareWindowsShown = 1; // otherwise the guide opens first
    QuickStart::Play(1007);
    ASSERT_TRUE(WaitUntil([] { return bool(PrepareWnd::Instance()); }, 10)) << log;
    const auto drop = [](const std::string& file) {
        Input::Feed({.kind = InputEvent::File, .text = file});
        Wait(0.5f);
    };
    const auto behind = Scenes::Any<OwnPictureView>();
    const std::string good = folder.path / "sea.png";
    for (const char* broken : {"letter.png", "letter.gif"}) {
        Files::Write(folder.path / broken, "Dear Anselm");
        drop(folder.path / broken);
        EXPECT_TRUE(WasLogged(fmt::format("{}: not an image the game can read", broken)));
        EXPECT_FALSE(behind->isShown());
    }

    // The buffer holds four bytes for each pixel, so 40 by 30 pixels need 4800.
    Picture({40, 30}, std::vector<uint8_t>(40 * 30 * 4, 200)).Save(good);
    drop(good);
    EXPECT_TRUE(WaitUntil([&] { return behind->isShown(); }, 10)) << "the image loads in the background";
    Files::Remove(good); // the game has its own copy
    // find returns npos when there is no slash, so the saved path has to be a bare file name.
    EXPECT_EQ(PlayerAccount::ownPicturePath->npos, PlayerAccount::ownPicturePath->find('/'))
        << "the path is relative to the saves";

    auto window = OwnPictureWnd::Open();
    Wait(0.5f);
    Tap(*window->own);
    EXPECT_FALSE(behind->isShown()) << "the song's own world is back";
    Tap(*window->own);
    EXPECT_TRUE(behind->isShown());
}

TEST_F(Play, ANewImageIsKeptIfTheGameIsKilled) {
    Start([] { Tutorial::Skip(); });
    const std::string file = folder.path / "sea.png";
    Picture({40, 30}, std::vector<uint8_t>(40 * 30 * 4, 200)).Save(file);
    // The second pass drops the same file again and still expects a new path.
    for (int drop = 0; drop < 2; ++drop) {
        // The test flushes nothing after the drop, so a picture that Exists finds after Kill was
        // stored by the game itself.
        Store::Flush();
        const std::string before = *PlayerAccount::ownPicturePath;
        Input::Feed({.kind = InputEvent::File, .text = file});
        ASSERT_TRUE(WaitUntil([&] { return *PlayerAccount::ownPicturePath != before; }, 5));
    }
    Kill();
    EXPECT_TRUE(OwnPicture::Exists());
}

TEST_F(Play, ImagesInSubfoldersAreOffered) {
    const Variable home("HOME", folder.path);
    // The files are empty, so the names alone decide: a hidden folder and a text file are passed
    // over.
    for (const char* name : {"Holiday/sea.png", ".thumbnails/sea.png", "notes.txt"})
        Files::Write(folder.path / "Pictures" / name, "");
    EXPECT_THAT(OwnPicture::Find(9), testing::ElementsAre(folder.path / "Pictures/Holiday/sea.png"));
}
