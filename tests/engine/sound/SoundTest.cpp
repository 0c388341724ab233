/*
 * Checks what is heard, when it is heard and how sources follow clocks. Most tests use the
 * simulated card, where Sound::Step advances the game and the test reads the sound from
 * Sound::LastOutput. With the manual card, the test plays the part of the card itself: it calls
 * Sound::Fill for each request and passes the measured time from Sound::Elapsed to Sound::Step.
 * Ruler and Place belong together, as one numbers the frames of a clip and the other reads the
 * number back from the output.
 */
#include "engine/sound/Sound.h"

#include "engine/sound/Loudspeaker.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Source.h"
#include "engine/sound/Voice.h"
#include "engine/time/Clock.h"
#include "support/Variable.h"

#include <gmock/gmock.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <numbers>
#include <random>
#include <thread>
#include <unistd.h>

namespace {

using testing::Each;

/// Creates a clip with numbered frames, so that tests can see which frame is heard.
std::shared_ptr<const Clip> Ruler(double seconds, int rate = Sound::rate) {
    std::vector<int16_t> stereo;
    // The numbers start at 1, because a frame of zeros has to mean silence.
    for (int i = 1; i <= int(seconds * rate); ++i) {
        // A sample has only 16 bits, so the left side takes the lower 15 bits and the right side
        // the rest. Frame number 40000 becomes 7232 and 1.
        stereo.push_back(int16_t(i & 0x7fff));
        stereo.push_back(int16_t(i >> 15));
    }
    return std::make_shared<Clip>("ruler", rate, std::move(stereo));
}

/// Returns the index of the clip's frame that is heard, or -1 for silence.
int Place(std::span<const float> stereo, size_t frame) {
    // Reverses the split: 7232 + (1 << 15) - 1 = 39999, the index of frame number 40000. This
    // works only while a single ruler plays at full volume and normal speed, since fades, other
    // sounds or interpolation change the samples.
    return int(std::lround(stereo[2 * frame] * 32768)) + (int(std::lround(stereo[2 * frame + 1] * 32768)) << 15) - 1;
}

std::shared_ptr<const Clip> Steady(float level, double seconds) {
    return Clip::FromFloats("steady", Sound::rate, 1, std::vector<float>(size_t(seconds * Sound::rate), level));
}

// The members are created before Sound::Start and destroyed after Sound::Stop. Tests that need
// another card call Sound::Start again.
struct SoundTest : testing::Test {
    Source music;
    Clock clock;

    SoundTest() { Sound::Start(Sound::Card::Simulated); }
    ~SoundTest() override { Sound::Stop(); }

    void StartClockAndMusic(std::shared_ptr<const Clip> clip, double delay = 0) {
        music.clip = std::move(clip);
        clock.isRunning = true;
        // The music's place is the clock's time minus the delay. With the clock at 21.7 and a
        // delay of 0.2, it starts at 21.5.
        music.Follow(clock, delay);
    }
};

TEST_F(SoundTest, StartsAndSeeksAreExactToTheSample) {
    music.clip = Ruler(30);
    // 240 frames or 5 ms. After a jump or stop, the old sound can still be fading out, so the
    // tests look at the first frame after that.
    const int fade = Sound::rate / 200;

    music.Play();
    Sound::Step(0.1);
    for (size_t i : {0, 1, 4799}) EXPECT_EQ(int(i), Place(Sound::LastOutput(), i));
    EXPECT_NEAR(0.1, music.time, 1e-9);

    // Setting the time of a playing source is a seek.
    music.time = 12;
    Sound::Step(0.1);
    EXPECT_EQ(12 * Sound::rate + fade, Place(Sound::LastOutput(), fade));

    music.Stop();
    Sound::Step(0.1);
    EXPECT_EQ(-1, Place(Sound::LastOutput(), fade));
    EXPECT_FALSE(music.isPlaying);

    clock.seconds = 21.7;
    StartClockAndMusic(music.clip, 0.2);
    Sound::Step(0.1);
    EXPECT_EQ(int(21.5 * Sound::rate) + fade, Place(Sound::LastOutput(), fade));
    EXPECT_NEAR(21.8, clock.seconds, 1e-9);
    EXPECT_NEAR(21.6, music.time, 1e-9);
}

TEST_F(SoundTest, MusicIsSilentUntilTheClockReachesIt) {
    clock.seconds = -0.01;
    StartClockAndMusic(Ruler(1), 0.04);
    Sound::Step(0.1);
    // The clock needs 0.01 s to reach zero and 0.04 s more for the delay. 0.05 s are 2400 frames,
    // so frame 2399 is the last silent one.
    EXPECT_EQ(-1, Place(Sound::LastOutput(), 2399));
    EXPECT_EQ(0, Place(Sound::LastOutput(), 2400));
    EXPECT_EQ(1, Place(Sound::LastOutput(), 2401));
}

TEST_F(SoundTest, SoundsOverlapAndContinueWhileMuted) {
    Mixer::PlayOnce(Steady(0.25f, 0.1));
    Mixer::PlayOnce(Steady(0.5f, 0.2), 0.5f);
    Sound::Step(0.05);
    // 0.25 from the first sound and 0.5 * 0.5 from the second.
    EXPECT_THAT(Sound::LastOutput(), Each(0.5f));
    Mixer::isMuted = true;
    // The first sound ends during this step, at 0.1 s, though nobody hears it. After unmuting,
    // only the second is left, with 0.25 until 0.2 s.
    Sound::Step(0.075);
    EXPECT_EQ(0, Sound::LastOutput().back());
    Mixer::isMuted = false;
    Sound::Step(0.025);
    EXPECT_EQ(0.25f, Sound::LastOutput().back());
    Sound::Step(0.1);
    EXPECT_EQ(0, Sound::LastOutput().back());
}

TEST_F(SoundTest, DelayedSoundsStartOnTimeUnlessTheyAreStopped) {
    for (const bool isStopped : {false, true}) {
        Mixer::PlayOnce(Ruler(1), 1, 1, 0.15);
        Sound::Step(0.1);
        EXPECT_THAT(Sound::LastOutput(), Each(0.0f));
        if (isStopped) Mixer::StopDelayed();
        Sound::Step(0.1);
        // 0.1 s of the delay have passed, so the sound is due after another 0.05 s or 2400 frames.
        EXPECT_EQ(-1, Place(Sound::LastOutput(), 2399));
        EXPECT_EQ(isStopped ? -1 : 0, Place(Sound::LastOutput(), 2400));
        // The sound would end at 1.15 s. This step goes to 1.2 s, so that the next round begins in
        // silence.
        Sound::Step(1);
    }
}

TEST_F(SoundTest, DelayedSoundsAreOnTimeAtAnyFrameRate) {
    constexpr double interval = 0.123; // seconds
    for (const int framesPerSecond : {144, 60, 30, 20}) {
        Sound::Start(Sound::Card::Manual);
        std::vector<float> heard, request(2 * Loudspeaker::framesPerRequest);
        int sounds = 0;
        for (double time = 0; sounds < 50; time += 1.0 / framesPerSecond) {
            // The card asks for more as soon as the frames so far would have been played, and it
            // catches up before the game's frame runs.
            for (double next; (next = double(heard.size() / 2) / Sound::rate) <= time;) {
                Sound::Fill(request, next);
                heard.insert(heard.end(), request.begin(), request.end());
            }
            Sound::Step(Sound::Elapsed(time));
            const double delay = 1 + sounds * interval - time;
            // A sound that is too far ahead is tried again in the next frame. One sound per frame
            // is enough, because even at 20 Hz a frame takes 0.05 s, less than the interval.
            if (!Mixer::IsDue(delay)) continue;
            Mixer::PlayOnce(Steady(0.5f, 0.01), 1, 1, delay);
            Sound::Send();
            ++sounds;
        }
        // Times are measured from the first sound, so a constant latency doesn't matter, only
        // uneven distances do.
        const auto first = std::ranges::find(heard, 0.5f);
        // The last sound is left out, as the loop above ends before the card has asked for it.
        for (int i = 0; i < sounds - 1; ++i) {
            const auto start = first + 2 * std::lround(i * interval * Sound::rate);
            // Two frames before its time there must be silence, and two frames after it the full
            // level. The sounds are 0.123 * 48000 = 5904 frames apart.
            EXPECT_TRUE(start[-4] == 0 && start[4] == 0.5f) << "sound " << i << " at " << framesPerSecond << " Hz";
        }
    }
}

TEST_F(SoundTest, ASourceLoopsSpeedsUpAndEnds) {
    Source source;
    source.clip = Ruler(0.5);
    source.loops = true;
    source.Play(0.4);
    Sound::Step(0.2);
    // The clip has 24000 frames. Starting from 19200, the last one heard is 19200 + 9599 - 24000 =
    // 4799.
    EXPECT_EQ(4799, Place(Sound::LastOutput(), 9599));
    EXPECT_NEAR(0.1, source.time, 1e-9);
    source.speed = 2;
    Sound::Step(0.1);
    EXPECT_NEAR(0.3, source.time, 1e-9);
    source.loops = false;
    // At double speed, the source moves 0.22 s from 0.3 and passes the end at 0.5.
    Sound::Step(0.11);
    EXPECT_FALSE(source.isPlaying);
    source.Play(0.5);
    EXPECT_FALSE(source.isPlaying);
    source.Play(-3);
    EXPECT_EQ(0, source.time);
    // An empty clip has no length to loop in, so it must not play at all.
    source.clip = Steady(0, 0);
    source.loops = true;
    source.Follow(Clock());
    EXPECT_FALSE(source.isPlaying);
}

TEST_F(SoundTest, SlowSoundsContainOnlyTheirOwnSamples) {
    std::array<Voice, 1> fast, slow;
    fast[0].clip = Steady(-1, 1);
    fast[0].timeline.speed = 2;
    slow[0].clip = Steady(0.5f, 1);
    slow[0].timeline.speed = 0.1;
    slow[0].at = 1;
    for (int i = 0; i < 100; ++i) {
        std::array<float, 2 * 128> stereo{};
        Mix(fast, 0, stereo.data(), 128); // leaves its samples in the memory that the next call uses
        stereo.fill(0);
        // At a tenth of the speed, 128 frames need only about 13 frames of the clip. If
        // interpolation reached beyond those, it would find the -1 of the fast voice.
        Mix(slow, 0, stereo.data(), 128);
        ASSERT_THAT(stereo, Each(testing::FloatNear(0.5f, 1e-4f))) << i;
    }
}

/// A sound card that requests sound slightly late, and a game with frames of any length.
struct CardAndGame {
    static constexpr int portion = 512;                              ///< frames per request
    static constexpr double length = portion * 1.0002 / Sound::rate; ///< seconds per request on a slightly slow card

    double start = 1000;   ///< system time of the first request, in seconds
    double system = start; ///< the system's clock, in seconds
    std::mt19937 random{7};
    // The last four requests, so that the one being heard isn't overwritten while the next ones
    // arrive.
    std::array<std::array<float, 2 * portion>, 4> portions{};
    int requests = 0;
    double late = 0; ///< delay of the next request, in seconds

    CardAndGame() {
        Sound::Start(Sound::Card::Manual);
        // Lets some two seconds pass before a test starts, so that it doesn't begin with the
        // card's first requests.
        for (int i = 0; i < 60; ++i) AnyFrame();
    }

    double Between(double from, double to) { return std::uniform_real_distribution(from, to)(random); }

    void RunTo(double time) {
        system = time;
        // Requests have fixed times, counted from the start, and the random delay of up to 4 ms is
        // added to one request only. Delays therefore don't add up.
        for (; start + requests * length + late <= system; late = Between(0, 0.004))
            Sound::Fill(portions[size_t(requests % 4)], start + requests * length + late), ++requests;
    }
    // Moves the times of all further requests, as if the card had paused.
    void Stall(double seconds) { start += seconds; }

    /// Lets the sound card catch up, then runs one frame of the game.
    void Frame(double seconds) {
        RunTo(system + seconds);
        const double passed = Sound::Elapsed(system);
        // Splits long frames into steps of about 1/60 s: 0.1 s become 6 steps, and 0.005 s still
        // get one.
        const int steps = std::max(1, int(std::lround(passed * 60)));
        for (int i = 0; i < steps; ++i) Sound::Step(passed / steps);
    }
    void AnyFrame() { Frame(Between(0, 1) < 0.8 ? Between(0.005, 0.02) : Between(0.02, 0.2)); }

    /// Returns the sound frame that is heard now. It belongs to the request before the last one.
    std::span<const float> Heard() const {
        const double turns = (system - start) / length;
        const auto frame = size_t((turns - std::floor(turns)) * portion);
        // Adding 3 modulo 4 goes back by one: at 10.25 turns, frame 128 of portion 13 % 4 = 1 is
        // heard, which request 9 has filled. A request is at most 4 ms late and a portion lasts
        // over 10 ms, so that one has arrived.
        return std::span(portions[size_t(int(turns) + 3) % 4]).subspan(2 * frame, 2);
    }
};

TEST_F(SoundTest, MusicStaysWithin5MsOfItsClock) {
    CardAndGame card;
    StartClockAndMusic(Ruler(180), 0.1);
    double worst = 0, before = 0;
    while (clock.seconds < 179.8) {
        card.AnyFrame();
        EXPECT_GE(clock.seconds, before);
        before = clock.seconds;
        // Silence gives place -1 and thus 0 seconds, which is also what the clock's side yields
        // until the delay is over.
        const double heard = (Place(card.Heard(), 0) + 1) / double(Sound::rate);
        worst = std::max(worst, std::abs(heard - std::max(0.0, clock.seconds - 0.1)));
    }
    EXPECT_LT(worst, 0.005);
}

TEST_F(SoundTest, TheBeginningOfASongIsNeverCutOff) {
    CardAndGame card;
    StartClockAndMusic(Ruler(10));
    Sound::Send();
    // The portion that the next request will fill. No game step runs until it is checked, so the
    // clock must still be at 0 while the song's first frames are already there, without a fade.
    const auto next = size_t(card.requests % 4);
    card.RunTo(card.system + 2 * card.length);
    for (size_t i : {0, 1, 511}) EXPECT_EQ(int(i), Place(card.portions[next], i));
    EXPECT_EQ(0, clock.seconds);
}

TEST_F(SoundTest, MusicCatchesUpAfterJumpsAndSpeedChanges) {
    CardAndGame card;
    constexpr float length = 60;
    std::vector<float> rising(size_t(length) * Sound::rate);
    // The level tells the place in the song: -1 is the start, 0 is at 30 s. Unlike the ruler's
    // numbers, it can still be read when frames are interpolated at other speeds.
    for (size_t i = 0; i < rising.size(); ++i) rising[i] = 2 * float(i) / float(rising.size()) - 1;
    StartClockAndMusic(Clip::FromFloats("rising", Sound::rate, 1, rising));
    // Returns the largest distance between clock and sound in seconds. It reads the clock anew
    // before each frame, so jumps made between two calls don't count as going back.
    const auto worst = [&](int frames) {
        double apart = 0;
        for (int i = 0; i < frames; ++i) {
            const double before = clock.seconds;
            card.AnyFrame();
            EXPECT_GE(clock.seconds, before);
            apart = std::max(apart, std::abs((card.Heard()[0] + 1) / 2 * length - clock.seconds));
        }
        EXPECT_LT(std::abs(music.clockError()), 0.001);
        return apart;
    };
    worst(5); // the card first plays what is still in its buffer
    for (double speed : {1.1, 1.5, 2.0, 1.0}) {
        clock.speed = speed;
        // At double speed, 5 ms of real time are 10 ms of the song.
        EXPECT_LT(worst(50), 0.005 * speed) << speed;
    }
    clock.seconds = 3;
    worst(5);
    EXPECT_LT(worst(50), 0.005);
    clock.isRunning = false;
    worst(5);
    clock.isRunning = true;
    worst(5);
    EXPECT_LT(worst(50), 0.005);
    card.Stall(0.05);
    worst(20); // at first, the game mistakes the delay for jitter
    EXPECT_LT(worst(50), 0.005);
}

TEST_F(SoundTest, TimeInTheBackgroundDoesNotCount) {
    CardAndGame card;
    StartClockAndMusic(Ruler(180));
    for (int i = 0; i < 10; ++i) card.AnyFrame();

    double before = clock.seconds;
    card.Frame(5);
    // Of a frame of 5 seconds, only a quarter of a second counts. The card has long run out of
    // sound by then, hence the silence.
    EXPECT_NEAR(before + 0.25, clock.seconds, 0.02);
    EXPECT_EQ(-1, Place(card.Heard(), 0));

    before = clock.seconds;
    Sound::Pause(true, card.system);
    // The card keeps asking during the pause, but the minute must not reach the clock.
    card.RunTo(card.system + 60);
    Sound::Pause(false, card.system);
    card.Frame(0.01);
    EXPECT_NEAR(before + 0.01, clock.seconds, 0.005);

    for (int i = 0; i < 30; ++i) card.AnyFrame();
    const double heard = (Place(card.Heard(), 0) + 1) / double(Sound::rate);
    EXPECT_NEAR(clock.seconds, heard, 0.005);
}

TEST_F(SoundTest, TheSpectrumDoesNotDependOnTheVolume) {
    std::vector<float> tones(2 * Sound::rate);
    for (size_t i = 0; i < tones.size(); ++i) // an octave higher after one second
        tones[i] = std::sin(2 * std::numbers::pi_v<float> * float(i % 128) * (i < Sound::rate ? 10 : 20) / 128);
    // The tones repeat 10 and 20 times in 128 frames, which is 3750 and 7500 Hz. They are expected
    // at 20 and 40, so one strength covers 187.5 Hz.
    Source source;
    std::array<float, 128> strengths;
    EXPECT_FALSE(source.Spectrum(strengths));
    source.clip = Clip::FromFloats("tones", Sound::rate, 1, tones);
    source.volume = 0;
    source.Play();
    for (int expected : {20, 40}) {
        // Looks at the middle of each second, away from the change of tone. The second step of the
        // last round reaches the clip's end, after which there is no spectrum.
        Sound::Step(0.5);
        ASSERT_TRUE(source.Spectrum(strengths));
        EXPECT_EQ(expected, std::ranges::max_element(strengths) - strengths.begin());
        EXPECT_NEAR(1, strengths[size_t(expected)], 0.01);
        EXPECT_LT(strengths[size_t(expected) + 10], 0.001f);
        Sound::Step(0.5);
    }
    EXPECT_FALSE(source.Spectrum(strengths));
}

TEST_F(SoundTest, SoundsEndWithTheirSourceWithoutAClick) {
    const auto clip = Steady(0.5f, 1);
    auto clock = std::make_unique<Clock>();
    clock->isRunning = true;
    auto source = std::make_unique<Source>();
    source->clip = clip;
    source->Follow(*clock);
    Source other;
    other.clip = clip;
    other.Follow(*clock);
    Sound::Step(0.1);
    EXPECT_EQ(1, Sound::LastOutput().back());
    // Both ways to end a sound: one source is destroyed while it plays, the other loses the clock
    // that it follows.
    source.reset();
    clock.reset();
    Sound::Step(0.1);
    EXPECT_FALSE(other.isPlaying);
    float before = 1;
    for (float value : Sound::LastOutput()) {
        // A fade over 240 frames lowers the level by about 0.004 per frame, whereas a sudden end
        // would drop it by 0.5 or 1.
        EXPECT_LT(before - value, 0.01f);
        before = value;
    }
    EXPECT_EQ(0, before);
    other.clip.reset();
    Sound::Step(0.1);
    // Only the test still holds the clip, so nothing in the sound system keeps it after the fade.
    EXPECT_EQ(1, clip.use_count());
}

/// Uses SDL's silent driver, which plays in real time, and then a driver that doesn't exist.
TEST_F(SoundTest, WorksWithAndWithoutASoundCard) {
    for (const char* driver : {"dummy", "none of that name"}) {
        SCOPED_TRACE(driver);
        // SDL reads the variable when it opens the card, so it must be set before Sound::Start.
        const Variable card("SDL_AUDIODRIVER", driver);
        Sound::Start(Sound::Card::Real);
        clock.seconds = 0;
        StartClockAndMusic(Ruler(10));
        double passed = 0;
        while (passed < 0.2) {
            const double delta = Sound::Elapsed();
            EXPECT_GE(delta, 0);
            Sound::Step(delta);
            passed += delta;
            Mixer::PlayOnce(Steady(0.1f, 0.001));
            Sound::Send();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        EXPECT_TRUE(music.isPlaying);
        // Less than the 0.2 s that have passed, because a real card may take a while to start.
        EXPECT_GT(clock.seconds, 0.05);
        EXPECT_EQ(clock.seconds, music.time);
        Sound::Stop();
    }
}

/// Uses SDL's driver that writes to a file. When writing fails, the sound card counts as lost.
TEST_F(SoundTest, MusicIsInTimeWhenALostSoundCardReturns) {
    const auto file = std::filesystem::path(testing::TempDir()) / fmt::format("card-{}", getpid());
    // Each write to /dev/full fails as if the disk were full, which makes the driver lose its
    // card.
    std::filesystem::create_symlink("/dev/full", file);
    const Variable card("SDL_AUDIODRIVER", "disk"), writesTo("SDL_DISKAUDIOFILE", file);
    Sound::Start(Sound::Card::Real);
    StartClockAndMusic(Ruler(60));
    const auto play = [&](double seconds) {
        // Goes by the music's clock, which must keep running without a card, or this loop would
        // never end.
        for (const double end = clock.seconds + seconds; clock.seconds < end;) {
            Sound::Step(Sound::Elapsed());
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    };
    play(0.5);
    EXPECT_TRUE(music.isPlaying);
    // With the link gone, the driver can create an ordinary file under this name when it is opened
    // again.
    std::filesystem::remove(file);
    play(2);
    // Stops first, so that nothing is written while the file is read.
    Sound::Stop();

    std::ifstream written(file, std::ios::binary);
    std::vector<float> last(2 * Loudspeaker::framesPerRequest);
    written.seekg(-std::streamoff(last.size() * sizeof(float)), std::ios::end);
    written.read(reinterpret_cast<char*>(last.data()), std::streamsize(last.size() * sizeof(float)));
    ASSERT_TRUE(written) << "nothing was played";
    // The clock has moved 0.5 + 2 seconds, and the last portion must come from there. Music that
    // had waited for the card would be about half a second behind or more.
    EXPECT_NEAR(2.5, Place(last, 0) / double(Sound::rate), 0.2);
    std::filesystem::remove(file);
}

} // namespace
