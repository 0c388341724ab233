/*
 * Plays music and sounds in a started game and judges them by the loudest sample of the last
 * output or by the music time. Where a test calls Wait(), the expected times are sums of the waits
 * since the start. Loudness is measured with the simulated card, and songs started by name need
 * jobs to be waited for.
 */
#include "music/AudioManager.h"

#include "core/Settings.h"
#include "core/Tutorial.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/Sound.h"
#include "music/HomeMusic.h"
#include "music/PlaySound.h"
#include "support/StartedGame.h"

namespace {

float Loudness() {
    float most = 0;
    for (float sample : Sound::LastOutput()) most = std::max(most, std::abs(sample));
    return most;
}

TEST_F(StartedGame, MusicCanBeFadedReplacedAndSwitchedOff) {
    Sound::Start(Sound::Card::Simulated);
    // The flag is static, so the test sets it back in its last line. An ASSERT that fails in
    // between would return before that, which is why the checks here are EXPECTs.
    Loop::waitsForJobs = true;
    Start([] { Tutorial::Skip(); });
    auto& music = AudioManager::Instance();
    HomeMusic::Play();
    Wait(3);
    EXPECT_NEAR(3, music.GetMusicTime(), 0.1);
    EXPECT_GT(Loudness(), 0.01f);
    Settings::isMusicOn = 0;
    Wait(0.1f);
    EXPECT_EQ(0, Loudness());
    Settings::isMusicOn = 1;
    music.FadeOutMusic();
    Wait(1);
    EXPECT_EQ(0, Loudness());
    HomeMusic::Play(); // the same song again, after it has faded out
    Wait(3);
    EXPECT_GT(Loudness(), 0.01f);
    music.PlayMusic("tin-comet"); // the old song fades out at the same time
    Wait(0.2f);
    music.PlayMusic("slow-ferry", true, 12); // replaces the song that has only just begun
    Wait(0.1f);
    // Counts from the given start at 12 s plus the 0.1 s waited. The 0.2 s of the song before must
    // not be included.
    EXPECT_NEAR(12.1, music.GetMusicTime(), 0.05);
    Wait(1);
    EXPECT_GT(Loudness(), 0.01f);
    music.PlayMusic("no such song");
    Wait(0.1f);
    EXPECT_TRUE(WasLogged("No music"));
    Loop::waitsForJobs = false;
}

TEST_F(StartedGame, SpectrumAndTimeFollowTheLevelsSong) {
    const std::vector<float> tone(48000, 0.5f);
    Source song;
    song.clip = Clip::FromFloats("tone", 48000, 1, tone);
    auto level = SceneObject::New("level");
    auto& music = AudioManager::Instance();
    music.Follow(level->Add<PlaySound>(), song);
    song.Play(0.25);
    std::array<float, 128> strengths;
    EXPECT_TRUE(music.GetSpectrumData(strengths));
    EXPECT_NEAR(0.25, music.GetMusicTime(), 0.01);
    // The source still exists here, but the music time has to end with the object that it
    // followed.
    level->Destroy();
    EXPECT_FALSE(music.GetSpectrumData(strengths));
    EXPECT_EQ(0, music.GetMusicTime());
}

TEST_F(StartedGame, AnObjectPlaysItsSoundWhileShown) {
    Sound::Start(Sound::Card::Simulated);
    auto bell = SceneObject::New("bell");
    bell->SetActive(false);
    auto& sound = bell->Add<PlaySound>();
    sound.sound = "star";
    sound.delay = sound.repeat = 5;
    const auto heardWithin = [&](float seconds) {
        float most = 0;
        for (float time = 0; time < seconds; time += 0.1f) {
            Wait(0.1f);
            most = std::max(most, Loudness());
        }
        return most > 0.01f;
    };
    // Seconds since this line: silent until 4.5, heard by 5.5 because of the delay of 5, and heard
    // again by 10.5. The repeat near 15 is muted, the one near 20 is audible, and after hiding at
    // 24 nothing may follow until 34.
    bell->SetActive(true);
    EXPECT_FALSE(heardWithin(4.5f));
    EXPECT_TRUE(heardWithin(1));
    EXPECT_TRUE(heardWithin(5));
    sound.volume = vec2(0);
    EXPECT_FALSE(heardWithin(5.5f));
    sound.volume = vec2(0.5f, 1);
    EXPECT_TRUE(heardWithin(5));
    Wait(3);
    bell->SetActive(false);
    EXPECT_FALSE(heardWithin(10));

    auto& later = SceneObject::New("gift")->Add<DelayedSound>();
    later.sound = "good"; // this sound has several takes
    later.delay = 2;
    later.Play();
    EXPECT_FALSE(heardWithin(1.5f));
    EXPECT_TRUE(heardWithin(1));
}

TEST_F(StartedGame, MusicStartsWhenItsObjectAppears) {
    auto party = SceneObject::New("party");
    // Hidden before the component is added, because the component gets its song only after Add()
    // has returned.
    party->SetActive(false);
    party->Add<MusicOnEnable>().music = "tin-comet";
    Loop::waitsForJobs = true;
    Wait(1);
    EXPECT_EQ(0, AudioManager::Instance().GetMusicTime());
    party->SetActive(true);
    Wait(1);
    EXPECT_NEAR(1, AudioManager::Instance().GetMusicTime(), 0.1);
    Loop::waitsForJobs = false;
}

} // namespace
