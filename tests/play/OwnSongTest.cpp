/*
 * Follows a player's own sound files from a drop or a search, through the making of a road, to a
 * level and back to the lists that show them. A file arrives as an input event or through
 * `SongMaker::PlayFile`; once its road is ready, the level opens, unless the player is busy with
 * something else. Files that can't be played are recognised in the log, in the text of their row
 * or by a hint. Many tests point HOME at their own folder so that the search finds only their
 * files, and this has to happen before the game starts.
 */
#include "content/BestRuns.h"
#include "core/Counters.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "flow/GameFlowManager.h"
#include "flow/LoadingWnd.h"
#include "home/DIYSearchWnd.h"
#include "home/MainUIWnd.h"
#include "home/SearchWnd.h"
#include "home/SongMaker.h"
#include "level_ui/GuideWnd.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/ReviveWnd.h"
#include "level_ui/SettlementWndNew.h"
#include "music/AudioManager.h"
#include "music/DIYSongImporter.h"
#include "music/Rhythm.h"
#include "services/Video.h"
#include "settings/ProfileWnd.h"
#include "support/DrumSong.h"
#include "support/Play.h"
#include "support/Variable.h"
#include "ui/HintBoxWnd.h"
#include "ui/KeyboardRing.h"
#include "ui/MessageBoxWnd.h"
#include "world/BeatLines.h"

#include <SDL_keycode.h>
#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

namespace {

/// Adds songs to the game, as players do.
struct OwnSongs : Play {
    void StartAtHome() {
        // Without skipping the tutorial, a new player would land on the first road instead of at
        // home.
        Start([] { Tutorial::Skip(); });
        ASSERT_TRUE(WaitUntil([] { return bool(MainUIWnd::Instance()); }, 10)) << log;
    }

    /// Returns the titles of the rows in view.
    static std::vector<std::string> TitlesIn(const Ref<DIYSearchWnd>& list) {
        // A long list has objects only for the rows near the view, so this can return fewer titles
        // than `scroll->count()`.
        std::vector<std::string> titles;
        for (auto& row : list->scroll->object().AllBelow<DIYSongItem>()) titles.push_back(row->songName->text);
        return titles;
    }
    /// Opens the list of sound files, and returns their titles, sorted.
    std::vector<std::string> ListedSongs() {
        const auto list = DIYSearchWnd::Open();
        Wait(0.5f);
        auto titles = TitlesIn(list);
        // Sorted as plain text, so "10 Snow" comes before "2 Rain". The order on the screen is not
        // tested by this.
        std::ranges::sort(titles);
        return titles;
    }
};

TEST_F(OwnSongs, ADroppedSongPlaysButOtherFilesAreRefused) {
    // The letter has the ending of a sound file but holds only text, so it can be refused only by
    // its content.
    const auto song = folder.path / "my song.wav", letter = folder.path / "letter.mp3";
    ASSERT_TRUE(Files::Write(song, DrumSong()) && Files::Write(letter, "Dear Anselm"));
    StartAtHome();

    Input::Feed({.kind = InputEvent::File, .text = letter});
    Wait(1);
    EXPECT_TRUE(WasLogged("letter.mp3: this is not a sound file"));
    EXPECT_FALSE(DIYSearchWnd::Instance()->making->isShown()) << "home stays usable";

    Input::Feed({.kind = InputEvent::File, .text = song});
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << log;
    EXPECT_EQ("my song", game()->level.song->Name);
    const auto lines = game()->object().Below<BeatLines>();
    // The song has a drum every half second. The difference of the two counts is the number of
    // beat lines within 0.05 s of a drum, and it must be exactly one, so a missing line fails as
    // well as a double one. The 40 drums from 5 to 24.5 s are checked.
    for (float drum = 5; drum < 25; drum += 0.5f)
        EXPECT_EQ(1, lines->CountBefore(drum + 0.05f) - lines->CountBefore(drum - 0.05f)) << "beat lines at " << drum;
    // The autopilot plays to the end. Three stars and no misses show that the road made from the
    // file can be played.
    SceneObject::New("hand")->Add<Autopilot>();
    ASSERT_TRUE(WaitUntil([] { return bool(SettlementWndNew::Instance()); }, 40)) << log;
    EXPECT_EQ(3, game()->run.score.stars);
    EXPECT_EQ(0, game()->misses);

    auto window = DIYSearchWnd::Open();
    Wait(0.5f);
    const auto row = window->scroll->object().Below<DIYSongItem>();
    ASSERT_TRUE(row) << "the search finds the song wherever its file is";
    EXPECT_EQ("my song", row->songName->text);

    GameFlowManager::GoHome();
    // Home can exist while the game is still on its way there, so both conditions have to hold
    // before the test goes on.
    ASSERT_TRUE(WaitUntil([] { return MainUIWnd::Instance() && !GameFlowManager::IsLeaving(); }, 10));
    const auto again = MainUIWnd::Instance()->allSongs->object().Below<DIYSongItem>();
    ASSERT_TRUE(again) << "home shows the player's own song";
    EXPECT_EQ("my song", again->songName->text);

    // A file with its road already made is dropped unchanged, dropped after a change, started from
    // its row unchanged and started from its row after a change. Only the two changes may lead to
    // a new road.
    for (const auto& [isNewer, isDropped] : {std::pair(false, true), {true, true}, {false, false}, {true, false}}) {
        // A later time of writing is enough to count as a change; the content stays the same.
        if (isNewer) std::filesystem::last_write_time(song, std::filesystem::file_time_type::clock::now());
        if (isDropped) {
            Input::Feed({.kind = InputEvent::File, .text = song});
            // A drop is only handled in the next frame, while `Click` acts immediately. Without
            // this step, `isMaking` would be read too early.
            Step();
        } else {
            MainUIWnd::Instance()->allSongs->object().Below<DIYSongItem>()->btnEnter->Click();
        }
        EXPECT_EQ(isNewer, SongMaker::Instance().isMaking()) << "a song is only made again if its file has changed";
        ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << log;
        GameFlowManager::GoHome();
        ASSERT_TRUE(WaitUntil([] { return MainUIWnd::Instance() && !GameFlowManager::IsLeaving(); }, 10));
    }
}

TEST_F(OwnSongs, ADroppedFolderPlaysItsFirstPlayableSong) {
    // This home has no songs in it, so the album can only be listed later because it was dropped.
    const Variable home("HOME", folder.path / "home");
    StartAtHome();
    std::filesystem::create_directories(folder.path / "empty");
    Input::Feed({.kind = InputEvent::File, .text = folder.path / "empty"});
    ASSERT_TRUE(WaitUntil([] { return bool(HintBoxWnd::Instance()); }, 5));
    EXPECT_EQ("@own_song_none", HintBoxWnd::Instance()->object().Below<Text>()->text);

    // The game goes through a folder by number: 1, 2, 10. The letter is tried first and refused,
    // then "2 Rain" plays. In plain text order, "10 Snow" would have come before it.
    for (const char* name : {"2 Rain.wav", "10 Snow.wav"})
        ASSERT_TRUE(Files::Write(folder.path / "album" / name, DrumSong()));
    ASSERT_TRUE(Files::Write(folder.path / "album/1 Letter.mp3", "Dear Anselm"));
    Input::Feed({.kind = InputEvent::File, .text = folder.path / "album"});
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << log;
    EXPECT_TRUE(WasLogged("1 Letter.mp3: this is not a sound file"));
    EXPECT_EQ("2 Rain", game()->level.song->Name);
    EXPECT_EQ((std::vector<std::string>{"1 Letter", "10 Snow", "2 Rain"}), ListedSongs()) << "the others can be found";
}

TEST_F(OwnSongs, NewPlayersCanDropFilesOnTheFirstRoad) {
    const std::string song = folder.path / "my song.wav", image = folder.path / "sea.png";
    ASSERT_TRUE(Files::Write(song, DrumSong()));
    // Four bytes for each of the 40 x 30 pixels.
    Picture({40, 30}, std::vector<uint8_t>(40 * 30 * 4, 200)).Save(image);
    // The tutorial isn't skipped here, so the game opens the first road with its guide.
    Start();
    ASSERT_TRUE(WaitUntil([] { return bool(GuideWnd::Instance()); }, 10)) << log;
    Input::Feed({.kind = InputEvent::File, .text = image});
    EXPECT_TRUE(WaitUntil([] { return !PlayerAccount::ownPicturePath->empty(); }, 5));
    Input::Feed({.kind = InputEvent::File, .text = song});
    // Songs of the player's own have negative numbers, which tells them from the songs of the
    // game, such as 1007.
    ASSERT_TRUE(WaitUntil([] { return game() && game()->level.song->SongId < 0; }, 10)) << log;
    SceneObject::New("hand")->Add<Autopilot>();
    ASSERT_TRUE(WaitUntil([] { return bool(SettlementWndNew::Instance()); }, 60)) << log;
    // Finishing a song of their own completes the tutorial for a new player.
    EXPECT_FALSE(Tutorial::IsUnfinished());
    // The number is searched for as well as the title, as either would tell which song was played.
    const std::string id = std::to_string(game()->level.song->SongId);
    EXPECT_THAT(*Files::Read(folder.path / "events.log"),
                testing::Not(testing::AnyOf(testing::HasSubstr("my song"), testing::HasSubstr(id))))
        << "the song stays private";
}

TEST_F(OwnSongs, OnlyTheFirstOfSeveralDroppedSongsIsImported) {
    StartAtHome();
    for (const char* name : {"one.wav", "two.wav"}) {
        ASSERT_TRUE(Files::Write(folder.path / name, DrumSong()));
        // No frame passes between the two drops. The first file gets the song maker, and the
        // second one is answered with a hint.
        Input::Feed({.kind = InputEvent::File, .text = folder.path / name});
    }
    Wait(0.1f);
    ASSERT_TRUE(HintBoxWnd::Instance());
    EXPECT_EQ("@own_song_later", HintBoxWnd::Instance()->object().Below<Text>()->text);
    EXPECT_EQ("one", SongMaker::Instance().songTitle());
}

TEST_F(OwnSongs, ASongDroppedDuringAPauseLeavesTheRunAlone) {
    const std::string song = folder.path / "my song.wav";
    ASSERT_TRUE(Files::Write(song, DrumSong()));
    StartAtHome();
    ASSERT_TRUE(GameFlowManager::EnterGame({.song = SongTable::Instance().Find(1007)}));
    ASSERT_TRUE(WaitUntil([] { return game() && !LoadingWnd::Instance(); }, 5)) << log;
    // The run has to be playing for the first drop, which must then be ignored.
    performance()->Play();
    const auto drop = [&] {
        Input::Feed({.kind = InputEvent::File, .text = song});
        Step();
    };
    drop();
    EXPECT_FALSE(SongMaker::Instance().isMaking()) << "the player is steering";

    Messages::LevelPause();
    // The hint that begins with the title appears when the road is ready. There may be several
    // lines of text below the window, so each one is looked at.
    const auto showsReady = [] {
        const auto hints = HintBoxWnd::Instance();
        return hints && std::ranges::any_of(hints->object().AllBelow<Text>(),
                                            [](auto& line) { return line->text.starts_with("my song: "); });
    };
    // The first pass makes the road and the second finds it made, so only the first may be making
    // anything. The hint must have gone before the next drop, or the old one would be taken for
    // the new one.
    for (const bool hasRoad : {false, true}) {
        drop();
        EXPECT_EQ(!hasRoad, SongMaker::Instance().isMaking());
        EXPECT_TRUE(WaitUntil(showsReady, 10)) << (hasRoad ? "dropped again" : "dropped for the first time");
        EXPECT_TRUE(WaitUntil([&] { return !showsReady(); }, 10));
    }
    // The hint is all that the drops may cause: no list, no other level, and the pause goes on.
    EXPECT_FALSE(DIYSearchWnd::Instance());
    EXPECT_EQ(1007, game()->level.song->SongId);
    EXPECT_EQ(Performance::State::Paused, performance()->state);

    // A fallen run can still be continued, so a drop is answered with a hint here too, instead of
    // a new level.
    performance()->SetState(Performance::State::Fallen);
    drop();
    EXPECT_TRUE(WaitUntil(showsReady, 10)) << "the player can still revive";
}

TEST_F(OwnSongs, AFileDroppedWhileALevelLoadsOpensNoWindow) {
    StartAtHome();
    ASSERT_TRUE(GameFlowManager::EnterGame({.song = SongTable::Instance().Find(1007)}));
    // The scene is loaded, but the game may not be ready yet, and this is the moment the drop has
    // to hit. The file doesn't exist, as nothing should come of the drop anyway.
    ASSERT_TRUE(WaitUntil([] { return Scenes::IsLoaded("level"); }, 5));
    Input::Feed({.kind = InputEvent::File, .text = folder.path / "song.mp3"});
    ASSERT_TRUE(WaitUntil([] { return game() && !LoadingWnd::Instance(); }, 5)) << log;
    EXPECT_FALSE(DIYSearchWnd::Instance());
}

TEST_F(OwnSongs, AStuckDriveOnlyBlocksOtherSongsForAMoment) {
    const Variable home("HOME", folder.path);
    const auto song = folder.path / "Music/my song.wav";
    ASSERT_TRUE(Files::Write(song, DrumSong()));
    StartAtHome();
    // opening a file with a lease takes as long as if its drive didn't respond
    signal(SIGIO, SIG_IGN);
    // When someone else opens the file, the kernel sends the holder of the lease SIGIO, which
    // would end the process if it weren't ignored. A write lease is only granted while nobody else
    // has the file open, so it must be taken before the drop.
    const int lease = open(song.c_str(), O_RDWR);
    ASSERT_EQ(0, fcntl(lease, F_SETLEASE, F_WRLCK));
    // The opening hangs on purpose, so the loop must not wait for jobs, or no more frames would
    // run.
    Loop::waitsForJobs = false;
    Input::Feed({.kind = InputEvent::File, .text = song});
    Wait(20);
    EXPECT_TRUE(SongMaker::Instance().isMaking());
    // After 20 s the game is still trying, and after 40 s it must have given up and be free for
    // other songs.
    Wait(20);
    EXPECT_FALSE(SongMaker::Instance().isMaking());
    EXPECT_TRUE(WasLogged("my song.wav: its drive doesn't respond"));
    EXPECT_TRUE(WasLogged("Music: its drive doesn't respond"));
    // The song stays in the list under the name of its file, although it can't be opened.
    EXPECT_EQ(std::vector<std::string>{"my song"}, ListedSongs());
    // Gives up the lease, so that whatever still waits for the file can finish.
    close(lease);
}

TEST_F(OwnSongs, ImportedSongsAppearAtHomeAndCanBeRemoved) {
    ASSERT_TRUE(Files::Write(folder.path / "Späte Straße.wav", DrumSong()));
    StartAtHome();
    // Returns whether home was reached, so that each caller can stop its test if it wasn't.
    const auto goHome = [this] {
        GameFlowManager::GoHome();
        return WaitUntil([] { return MainUIWnd::Instance() && !GameFlowManager::IsLeaving(); }, 10);
    };
    Input::Feed({.kind = InputEvent::File, .text = folder.path / "Späte Straße.wav"});
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << log;
    Messages::LevelStart();
    // A best score puts the song in the profile without playing it to the end.
    BestRuns::SaveIfBest({.song = game()->level.song, .score = 4321});
    ASSERT_TRUE(goHome());
    EXPECT_EQ("Späte Straße", MainUIWnd::Instance()->songName->text) << "the large button plays the last song";

    auto profile = ProfileWnd::Open();
    EXPECT_EQ("Späte Straße", profile->best[0]->songName->text);
    profile->Close();
    auto search = SearchWnd::Open();
    Wait(0.5f);
    // Typed without capitals and with "ss", this still has to find "Straße".
    search->input->Set("strasse");
    Wait(0.1f);
    Input::Feed({.kind = InputEvent::KeyDown, .key = SDLK_RETURN});
    Input::Feed({.kind = InputEvent::KeyUp, .key = SDLK_RETURN});
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << "Enter plays the only song found";
    ASSERT_TRUE(goHome());

    Wait(0.5f);
    // The button only asks. The song goes when the box is confirmed.
    Tap(*MainUIWnd::Instance()->allSongs->object().Below<DIYSongItem>()->btnRemove);
    Wait(0.5f);
    Tap(*MessageBoxWnd::Instance()->btnOk);
    Wait(0.5f);
    // Only the imported song is forgotten, with its row at home. The file on the disk belongs to
    // the player and must remain.
    EXPECT_TRUE(DIYSongImporter::Songs().empty());
    EXPECT_FALSE(MainUIWnd::Instance()->allSongs->object().Below<DIYSongItem>());
    EXPECT_TRUE(Files::Exists(folder.path / "Späte Straße.wav"));
}

TEST_F(OwnSongs, AFinishedImportDoesNotInterruptAVideo) {
    ASSERT_TRUE(Files::Write(folder.path / "my song.wav", DrumSong()));
    StartAtHome();
    Wait(1);
    SongMaker::Instance().PlayFile(folder.path / "my song.wav");
    // `PlayFile` opens this window for its progress. Closing it must not stop the import, which
    // goes on behind the video.
    DIYSearchWnd::Instance()->Close();
    bool isPaid = false;
    ASSERT_TRUE(
        Video::Ask(*MainUIWnd::Instance(), RewardAdType::FreeDiamonds, "test", {.pay = [&] { isPaid = true; }}));
    EXPECT_TRUE(SongMaker::Instance().isMaking());
    EXPECT_TRUE(WaitUntil([&] { return isPaid; }, 20)) << log;
    // The road was finished while the video was running, and still no level has opened.
    EXPECT_FALSE(SongMaker::Instance().isMaking());
    EXPECT_FALSE(game());
}

/// Writes an album of three files. The second one can't be played.
static void MakeAlbum(const Files::Path& folder, const char* third) {
    // `third` has to come after 2 by number, so that the broken file lies between two that can be
    // played. The assertions need a function that returns nothing.
    for (const char* name : {"1 Rain.wav", third}) ASSERT_TRUE(Files::Write(folder / name, DrumSong()));
    ASSERT_TRUE(Files::Write(folder / "2 Broken.mp3", "no sound"));
}

TEST_F(OwnSongs, TheNextSongIsTheNextFileOfAnAlbum) {
    const Variable home("HOME", folder.path);
    MakeAlbum(folder.path / "album", "10 Night.wav");
    StartAtHome();
    SongMaker::Instance().PlayFile(folder.path / "album/1 Rain.wav");
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << log;
    Messages::LevelStart();
    Wait(1);
    // The result is opened directly, after a second of play, as only its list and its button
    // matter here.
    const auto result = SettlementWndNew::Open();
    Wait(5);
    const auto firstRow = [&] { return result->recommendList->object().Below<DIYSongItem>()->songName->text; };
    // The broken file is still offered, because nothing has tried to read it yet.
    EXPECT_EQ("2 Broken", firstRow());
    result->btnNext[0]->Click();
    // By number, 10 follows 2. The broken file is tried first, which is why the wait is longer
    // than for one song.
    ASSERT_TRUE(WaitUntil([] { return game() && game()->level.song->Name == "10 Night"; }, 20)) << log;
    EXPECT_TRUE(WasLogged("2 Broken.mp3: this is not a sound file")) << "the game skips it";
}

TEST_F(OwnSongs, TheAlbumContinuesAfterAFall) {
    const Variable home("HOME", folder.path);
    MakeAlbum(folder.path / "album", "3 Night.wav");
    Start([] {
        Tutorial::Skip();
        Counters::prepareWindowsShown = 1; // the guide has been seen
    });
    ASSERT_TRUE(WaitUntil([] { return bool(MainUIWnd::Instance()); }, 10));
    SongMaker::Instance().PlayFile(folder.path / "album/1 Rain.wav");
    // The next song after "3 Night" is "1 Rain" again, so the album starts over at its end.
    for (const char* next : {"3 Night", "1 Rain"}) { // only the first one needs a new road
        ASSERT_TRUE(WaitUntil([] { return game() && PrepareWnd::Instance(); }, 20)) << log;
        Wait(1);
        // The window before the run is closed without a tap, and the message below starts the run
        // in its place.
        PrepareWnd::Instance()->Close();
        Messages::LevelStart();
        Wait(0.1f);
        // With ten diamonds collected, the sum at the end of the pass shows that leaving by the
        // button for the next song pays for the run, and only once.
        game()->run.score.diamonds = 10;
        const int diamonds = PlayerAccount::diamonds;
        Messages::LevelGameMiss();
        ASSERT_TRUE(WaitUntil([] { return bool(ReviveWnd::Instance()); }, 5)) << log;
        Wait(0.6f);
        Tap(*ReviveWnd::Instance()->btnNextSong);
        ASSERT_TRUE(WaitUntil([&] { return game() && game()->level.song->Name == next; }, 20)) << log;
        EXPECT_EQ(diamonds + 10, PlayerAccount::diamonds);
    }
    EXPECT_TRUE(WasLogged("2 Broken.mp3: this is not a sound file"));
}

TEST_F(OwnSongs, SearchFindsMusicFilesByWord) {
    const Variable home("HOME", folder.path);
    ASSERT_TRUE(Files::Write(folder.path / "Music/Tapes/Night Train.wav", DrumSong()));
    // The first four are listed by their ending alone, since their content has not been read. The
    // ending of "notes.txt" keeps it out.
    for (const char* name : {"Rain.ogg", "Rain.wav", "other/Rain.ogg", "Short Rain.mp3", "notes.txt"})
        ASSERT_TRUE(Files::Write(folder.path / "Music" / name, "no sound"));
    StartAtHome();
    EXPECT_EQ((std::vector<std::string>{"Night Train", "Rain", "Rain", "Rain", "Short Rain"}), ListedSongs());
    const auto window = DIYSearchWnd::Instance();
    // Rows with the same title are told apart by a second text: the file name for the two in the
    // same folder, and the folder for the one in "other". A set is used because their order
    // doesn't matter here.
    std::set<std::string> places;
    for (auto& row : window->scroll->object().AllBelow<DIYSongItem>())
        if (row->songName->text == "Rain") places.insert(row->stateText->text);
    EXPECT_EQ((std::set<std::string>{"Rain.ogg", "Rain.wav", "other"}), places);
    EXPECT_EQ(7u, window->scroll->count()) << "the heading, five songs, and where to put more";
    // The words may come in any order and any case. "Train" is in the title, while "Tapes" is only
    // the name of the folder.
    window->input->Set("TRAIN tapes");
    Wait(0.1f);
    EXPECT_EQ((std::vector<std::string>{"Night Train"}), TitlesIn(window));
    window->input->Set("night");
    Wait(0.5f);
    const auto row = window->scroll->object().Below<DIYSongItem>();
    Tap(*row->btnPreview);
    // The numbers of own songs are negative, so a value below -1 means that such a song is being
    // heard.
    EXPECT_TRUE(WaitUntil([] { return AudioManager::Instance().previewId < -1; }, 5)) << "the preview plays";
    EXPECT_NEAR(10, AudioManager::Instance().GetMusicTime(), 1) << "the preview starts after a third of the song";
    EXPECT_TRUE(row->heard->playing->isShown());
    Tap(*row->btnEnter);
    // A second tap on the same row must do no harm while the first is being carried out.
    Tap(*row->btnEnter);
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << log;
    EXPECT_EQ("Night Train", game()->level.song->Name);
}

TEST_F(OwnSongs, NewFilesJoinTheOpenList) {
    const Variable home("HOME", folder.path);
    // Only Rain is in the Music folder. The other two lie outside it, so the search can't find
    // them before they are dropped.
    const auto rain = folder.path / "Music/Rain.wav", snow = folder.path / "Snow.wav",
               letter = folder.path / "Letter.mp3";
    for (const auto& song : {rain, snow}) ASSERT_TRUE(Files::Write(song, DrumSong()));
    ASSERT_TRUE(Files::Write(letter, "Dear Anselm"));
    StartAtHome();
    EXPECT_EQ((std::vector<std::string>{"Rain"}), ListedSongs());
    // The letter is dropped first and refused. That must not keep Snow, dropped right after it,
    // from joining the list.
    for (const auto& file : {letter, snow}) Input::Feed({.kind = InputEvent::File, .text = file});
    EXPECT_EQ((std::vector<std::string>{"Rain", "Snow"}), ListedSongs());
    EXPECT_TRUE(WasLogged("Letter.mp3: this is not a sound file"));

    ASSERT_TRUE(Files::Write(folder.path / "Music/Hail.wav", DrumSong()));
    // The folders are searched again when the game gets the focus back, so the new file shows up
    // without closing the list.
    Hooks::Focus(true);
    Wait(0.5f);
    EXPECT_EQ((std::vector<std::string>{"Hail", "Rain", "Snow"}), TitlesIn(DIYSearchWnd::Instance()))
        << "the player comes back from the file manager";
}

TEST_F(OwnSongs, ASongInALinkedFolderIsListedOnce) {
    const Variable home("HOME", folder.path);
    const auto song = folder.path / "disk/my song.wav";
    ASSERT_TRUE(Files::Write(song, DrumSong()));
    std::filesystem::create_directories(folder.path / "Music");
    // The song can now be reached by two paths, directly and through the link. The drop below uses
    // the first and the search finds the second, but both must count as one song.
    std::filesystem::create_directory_symlink(folder.path / "disk", folder.path / "Music/disk");
    StartAtHome();
    Input::Feed({.kind = InputEvent::File, .text = song});
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << log;
    GameFlowManager::GoHome();
    ASSERT_TRUE(WaitUntil([] { return MainUIWnd::Instance() && !GameFlowManager::IsLeaving(); }, 10));
    const auto window = DIYSearchWnd::Open();
    Wait(0.5f);
    const auto rows = window->scroll->object().AllBelow<DIYSongItem>();
    ASSERT_EQ(1u, rows.size());
    // Starts the song by the path that the list holds, which must lead to the road made from the
    // dropped one.
    Tap(*rows[0]->btnEnter);
    EXPECT_FALSE(SongMaker::Instance().isMaking()) << "the song has its road already";
}

TEST_F(OwnSongs, AnUnplayableFileStaysMarkedAfterARestart) {
    const Variable home("HOME", folder.path);
    ASSERT_TRUE(Files::Write(folder.path / "Music/Broken.mp3", "no sound"));
    // The first pass tries the file. The second starts the game again and only looks, so the mark
    // in the row must have been saved. The log is empty of the refusal then, which shows that the
    // file wasn't read again.
    for (const bool isTried : {true, false}) {
        StartAtHome();
        auto window = DIYSearchWnd::Open();
        Wait(0.5f);
        // Looked up at each use, as the list may replace its rows when a state changes.
        const auto row = [&] { return window->scroll->object().Below<DIYSongItem>(); };
        if (isTried) Tap(*row()->btnEnter);
        Wait(1);
        EXPECT_EQ("@own_song_unreadable", row()->stateText->text);
        // The row itself says what is wrong, so a hint would be one message too many.
        EXPECT_FALSE(WindowRegistry::Find("HintBoxWnd"));
        EXPECT_EQ(isTried, WasLogged("this is not a sound file"));
    }
}

/// Writes a long list of files that can't be played.
static void WriteBrokenSongs(const Files::Path& folder) {
    // The names run from 10 to 39. With two digits each, they sort the same by text and by number.
    for (int i = 10; i < 40; ++i) ASSERT_TRUE(Files::Write(folder / fmt::format("{}.mp3", i), "no sound"));
}

TEST_F(OwnSongs, AHintExplainsRefusedFilesThatAreOutOfView) {
    const Variable home("HOME", folder.path);
    WriteBrokenSongs(folder.path / "Music");
    StartAtHome();
    DIYSearchWnd::Open();
    Wait(0.5f);
    // "10.mp3" is at the top of the list, where its row shows the refusal. "39.mp3" is at the end,
    // out of view, so only there does a hint have to explain it.
    for (const auto& [name, isOutOfView] : {std::pair("10.mp3", false), {"39.mp3", true}}) {
        Input::Feed({.kind = InputEvent::File, .text = folder.path / "Music" / name});
        Wait(0.5f);
        EXPECT_EQ(isOutOfView, bool(HintBoxWnd::Instance())) << name;
    }
    EXPECT_TRUE(WasLogged("this is not a sound file"));
}

TEST_F(OwnSongs, RingStaysOnAnUnplayableFile) {
    const Variable home("HOME", folder.path);
    WriteBrokenSongs(folder.path / "Music");
    StartAtHome();
    const auto window = DIYSearchWnd::Open();
    Wait(1);
    const auto press = [&](int key) {
        PressKey(key);
        Wait(0.6f);
    };
    const auto ring = UIRoot::Instance().object().Below<KeyboardRing>();
    // Twenty steps lead well into the thirty rows, far from the input field where the ring might
    // fall back to.
    for (int i = 0; i < 20; ++i) press(SDLK_DOWN);
    // Finds the row around the control that the ring is on, or null if it is on nothing or outside
    // the list.
    const auto marked = [&] { return ring->current() ? ring->current()->object->Above<DIYSongItem>() : nullptr; };
    ASSERT_TRUE(marked());
    // A copy, so that it can still be compared if the row shows another song later.
    const std::string name = marked()->songName->text;
    press(SDLK_RETURN);
    Wait(1);
    ASSERT_TRUE(marked());
    EXPECT_EQ(name, marked()->songName->text);
    EXPECT_EQ("@own_song_unreadable", marked()->stateText->text);
    // Refusing the file must not send the keyboard back to the input field, or the player would
    // lose their place.
    EXPECT_FALSE(window->input->hasFocus());
    EXPECT_TRUE(WasLogged("this is not a sound file"));
}

TEST_F(OwnSongs, RowsStayWhileThePlayerIsChoosing) {
    const Variable home("HOME", folder.path);
    // All the files share one short wave and differ only in their tags, which keeps 300 of them
    // quick to write.
    const std::string wave = Rhythm(0.1, 8000).Wave();
    for (int i = 0; i < 300; ++i) // the titles are in a different order from the files
        ASSERT_TRUE(Files::Write(folder.path / fmt::format("Music/{}.wav", i),
                                 Tagged(wave, {{"TIT2", fmt::format("Rain {}", (i + 1) * 7 % 300)}})));
    StartAtHome();
    for (const bool usesMouse : {false, true}) {
        const auto window = DIYSearchWnd::Open();
        window->input->Set("rain");
        // An empty result has a row of its own, so only a count above 1 proves that songs have
        // been found.
        ASSERT_TRUE(WaitUntil([&] { return window->scroll->count() > 1; }, 10)) << "the first titles have been read";
        // A mouse over the list and a keyboard that has left the input field both mean that the
        // player is choosing. In either case, rows must not move under them.
        if (usesMouse)
            Input::Feed({.kind = InputEvent::Hover, .position = Canvas::ToPixels({0, 0})});
        else
            window->input->LoseFocus();
        const auto before = TitlesIn(window);
        ASSERT_TRUE(WaitUntil([&] { return window->scroll->count() == 300; }, 10)) << "the others follow";
        auto now = TitlesIn(window);
        now.resize(before.size()); // on a busy computer, the first titles may not have filled the view
        EXPECT_EQ(before, now) << "the others follow at the end";
        // The keyboard returns to the input field for Enter, which has to start the row the player
        // sees on top, even if a title read later would sort before it.
        window->input->Focus();
        ignoresWarnings = true; // the file is too short for a road
        Input::Feed({.kind = InputEvent::KeyDown, .key = SDLK_RETURN});
        Wait(0.1f);
        EXPECT_EQ(before.at(0), SongMaker::Instance().songTitle())
            << "Enter starts the first row, not a better match below";
        // The mouse has left, so no one is choosing any more and the rows may be put in order.
        Input::Feed({.kind = InputEvent::Leave});
        Wait(0.1f);
        EXPECT_EQ("Rain 0", TitlesIn(window).at(0)) << "the list is sorted as soon as rows may move";
        // Scrolled away from the top first, so that a list built again without need would show by
        // jumping back.
        window->scroll->scroll().offset = 2000;
        Hooks::Focus(true);
        Wait(0.5f);
        EXPECT_EQ(2000, window->scroll->scroll().offset) << "the folder hasn't changed";
        window->Close();
        Wait(0.5f);
    }
}

TEST_F(OwnSongs, EachWordNarrowsTheSearch) {
    const Variable home("HOME", folder.path);
    const std::string wave = Rhythm(0.1, 8000).Wave();
    // Every third song, 100 in all, is by "Die Grüße", and the 150 odd ones are in "Tapes". Both
    // are true for the odd multiples of three, 3, 9, 15 and so on, which are 50 songs.
    for (int i = 0; i < 300; ++i) {
        const char* artist = i % 3 ? "June Ferrant" : "Die Grüße";
        const auto file = folder.path / fmt::format("Music/{}/track {:03}.wav", i % 2 ? "Tapes" : "Podcasts", i);
        ASSERT_TRUE(Files::Write(file, Tagged(wave, {{"TIT2", fmt::format("Sömmerregen {}", i)}, {"TPE1", artist}})));
    }
    StartAtHome();
    auto window = DIYSearchWnd::Open();
    Wait(0.5f);
    // Songs 0, 1 and 2 come from two folders in turn. Sorted by folder, they would not be next to
    // each other.
    const auto rows = window->scroll->object().AllBelow<DIYSongItem>();
    for (size_t i = 0; i < 3; ++i)
        EXPECT_EQ(fmt::format("Sömmerregen {}", i), rows.at(i)->songName->text) << "titles count, not folders";
    // Each word has to occur somewhere in the title, the artist or the path. "20" is in 20, 120,
    // 220 and 200 to 209, which makes 13 songs. With "gruße tapes", "27" leaves 27, 273 and 279.
    // The umlauts match their plain vowels and ß matches "ss", so "grusse" finds the artist, but
    // "grosse" finds nothing.
    const std::tuple<const char*, size_t, const char*> cases[] = {
        {"sommerregen", 300, "Sömmerregen 0"},
        {"sommerregen 20", 13, "Sömmerregen 20"},
        {"grosse", 0, ""},
        {"grusse", 100, "Sömmerregen 0"},
        {"gruße", 100, "Sömmerregen 0"},
        {"gruße tapes", 50, "Sömmerregen 3"},
        {"gruße tapes 27", 3, "Sömmerregen 27"},
        {"track 027", 1, "Sömmerregen 27"},
    };
    for (const auto& [typed, count, first] : cases) {
        window->input->Set(typed);
        Wait(0.1f);
        const auto row = window->scroll->object().Below<DIYSongItem>();
        // An empty result still has one row, which is not a song, so the count is never below 1.
        EXPECT_EQ(std::max<size_t>(count, 1), window->scroll->count()) << typed;
        EXPECT_EQ(first, row ? row->songName->text : "") << typed;
    }
    window->input->Set("gruße tapes 27");
    ignoresWarnings = true; // the file is too short for a road
    // Three songs match, and Enter takes the first of them, which is the one at the top of the
    // list.
    PressKey(SDLK_RETURN);
    Wait(0.1f);
    EXPECT_EQ("Sömmerregen 27", SongMaker::Instance().songTitle()) << "Enter starts the first match";

    window->Close();
    Wait(0.5f);
    // Enter follows the typing without a wait, so the search has to use the text just entered and
    // not a list from before. "track 028" is only in a file name, so this match can't come from a
    // title.
    DIYSearchWnd::Open()->input->Set("track 028");
    PressKey(SDLK_RETURN);
    Wait(0.1f);
    EXPECT_EQ("Sömmerregen 28", SongMaker::Instance().songTitle()) << "even before the list appears";
}

} // namespace
