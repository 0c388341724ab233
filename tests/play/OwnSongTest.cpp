#include "content/Songs.h"
#include "core/Tutorial.h"
#include "engine/input/Input.h"
#include "home/EmptyForLoadingWnd.h"
#include "home/MainUIWnd.h"
#include "level_ui/SettlementWndNew.h"
#include "music/Rhythm.h"
#include "support/Play.h"

namespace {

TEST_F(Play, ASongDroppedOnTheGameIsPlayedAMomentLaterAndWhatIsNoneOnlySaysSo) {
    Rhythm rhythm(31, 8000);
    for (double time = 0; time < 31; time += 0.5) rhythm.Drum(time, 180, 0.5f, 0.5f, 0.05);
    const auto song = folder.path / "my song.wav", letter = folder.path / "letter.mp3";
    ASSERT_TRUE(Files::Write(song, rhythm.Wave()) && Files::Write(letter, "Dear Anselm"));
    Start([] { Tutorial::Skip(); });
    ASSERT_TRUE(WaitUntil([] { return bool(MainUIWnd::Instance()); }, 10));

    Input::Feed({.kind = InputEvent::File, .text = letter});
    Wait(1);
    EXPECT_TRUE(WasLogged("letter.mp3: this is not a sound file"));
    EXPECT_FALSE(EmptyForLoadingWnd::Instance());

    Input::Feed({.kind = InputEvent::File, .text = song});
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << log;
    EXPECT_EQ("my song", (*Songs::present)->Name);
    SceneObject::New("hand")->Add<Autopilot>();
    ASSERT_TRUE(WaitUntil([] { return bool(SettlementWndNew::Instance()); }, 40)) << log;
    EXPECT_EQ(3, game()->run.score.StarCount);
    EXPECT_EQ(0, game()->misses);
}

} // namespace
