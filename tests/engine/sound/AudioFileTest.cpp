/*
 * Creates sound files with the ffmpeg program, reads them with AudioFile::Read and checks the
 * rate, length and loudness of the clip, or the reason why there is none. Make and Write return
 * the path of a finished file, which Cut can shorten before it is read. The last tests load songs
 * through Recordings, call Job::Step until a load is done, and use weak pointers to see which
 * clips stay in memory.
 */
#include "engine/sound/AudioFile.h"

#include "engine/sound/Recordings.h"
#include "support/OwnFolder.h"

#include <gmock/gmock.h>

#include <cmath>
#include <cstdlib>
#include <fstream>
#include <thread>

namespace {

using testing::HasSubstr;
namespace fs = std::filesystem;

struct AudioFileTest : testing::Test {
    const OwnFolder own;
    const fs::path& folder = own.path;

    static constexpr const char* tone = "aevalsrc='if(gte(t,0.5),0.5*sin(2*PI*440*t),0)':s=44100:d=2";

    /// Creates a file. By default, it has half a second of silence, and then a tone.
    fs::path Make(const std::string& name, const std::string& options = "-af 'pan=stereo|c0=c0|c1=c0'",
                  const std::string& source = tone) {
        const fs::path file = folder / name;
        // The source is in double quotes because it contains single quotes itself. The options are
        // left for the shell to split, and a name must not contain a single quote. ffmpeg chooses
        // the format by the extension.
        const auto command = fmt::format("ffmpeg -v error -f lavfi -i \"{}\" {} '{}'", source, options, file.string());
        EXPECT_EQ(0, std::system(command.c_str()));
        return file;
    }
    fs::path Write(const std::string& name, const std::string& bytes) {
        // The temporary stream closes the file at the end of this statement, so the bytes are on
        // their way before a test opens the path.
        std::ofstream(folder / name, std::ios::binary) << bytes;
        return folder / name;
    }
    fs::path Cut(const fs::path& file, double fraction) {
        fs::resize_file(file, uintmax_t(double(fs::file_size(file)) * fraction));
        return file;
    }
};

TEST_F(AudioFileTest, AllFormatsSoundTheSame) {
    for (const char* name : {"a.wav", "a.flac", "ein Lied – 歌.mp3", "a:b.ogg", "a.m4a", "a.opus"}) {
        SCOPED_TRACE(name);
        const fs::path file = Make(name);
        const auto [clip, error] = AudioFile::Read(file);
        ASSERT_TRUE(clip) << error;
        EXPECT_EQ(48000, clip->rate);
        EXPECT_NEAR(2, clip->seconds, 0.05);
        std::vector<float> stereo(2 * size_t(clip->frames));
        clip->Read(0, int(clip->frames), stereo.data());
        size_t first = 0;
        while (first < stereo.size() && std::abs(stereo[first]) < 0.1f) ++first;
        // Counts samples of both sides, so sample 48000 is frame 24000, at 0.5 s. The tolerance of
        // 2 ms is 96 frames, less than the silence that an MP3 encoder puts in front.
        EXPECT_NEAR(0.5, double(first) / 2 / 48000, 0.002);
        float loudest = 0;
        for (float value : stereo) loudest = std::max(loudest, value);
        EXPECT_NEAR(0.5, loudest, 0.05);
    }
}

TEST_F(AudioFileTest, TheSoundOfAVideoCanEndBeforeThePicture) {
    // The options add a second input, a picture of four seconds, to the two seconds of sound. The
    // clip must take its length from the sound.
    const auto [clip, error] = AudioFile::Read(Make("a.mkv", "-f lavfi -i color=s=16x16:r=5:d=4"));
    ASSERT_TRUE(clip) << error;
    EXPECT_NEAR(2, clip->seconds, 0.05);
}

TEST_F(AudioFileTest, RecordedRadioIsReadFromItsFirstSong) {
    const std::pair<const char*, const char*> cases[] = {
        {"a.ogg", "-ac 2"}, {"b.ogg", "-ac 1 -ar 22050"}, {"a.opus", "-ac 2"}, {"a.mp3", "-ac 2"}};
    for (const auto& [name, next] : cases) {
        SCOPED_TRACE(name);
        // The second song directly follows the first in the same file; in b.ogg it is mono and has
        // half the rate. Write replaces the first file only after its bytes were read.
        const auto songs =
            Files::Read(Make(name)).value() + Files::Read(Make(std::string("next ") + name, next)).value();
        const auto [clip, error] = AudioFile::Read(Write(name, songs));
        ASSERT_TRUE(clip) << error;
        EXPECT_NEAR(4, clip->seconds, 0.1);
    }
}

TEST_F(AudioFileTest, MonoAndSurroundFilesBecomeStereo) {
    // In the last case, the tone is in three of six channels. Its 0.35 fits a mix with weights of
    // 1 for the front and 0.707 for the centre and the surround, divided by their sum: 0.5 * 1.707
    // / 2.414 = 0.354.
    const struct {
        const char* options;
        float loudest;
    } cases[] = {
        {"", 0.5f}, {"-c:a pcm_f32le", 0.5f}, {"-c:a pcm_u8", 0.5f}, {"-af pan='5.1|FL=c0|FR=c0|FC=c0'", 0.35f}};
    for (const auto& [options, expected] : cases) {
        SCOPED_TRACE(options);
        const fs::path file = folder / "a.wav";
        // ffmpeg doesn't overwrite a file unasked, so the one from the previous case has to go.
        fs::remove(file);
        // A rate of 0 keeps the file's own rate, here 44100, instead of converting to 48000.
        const auto [clip, error] = AudioFile::Read(Make("a.wav", options), 0);
        ASSERT_TRUE(clip) << error;
        EXPECT_EQ(44100, clip->rate);
        float loudest[2]{}, frame[2];
        for (int i = 0; i < clip->frames; ++i) {
            clip->Read(i, 1, frame);
            for (int side : {0, 1}) loudest[side] = std::max(loudest[side], frame[side]);
        }
        EXPECT_NEAR(expected, loudest[0], 0.02);
        EXPECT_NEAR(expected, loudest[1], 0.02);
    }
}

TEST_F(AudioFileTest, UnplayableFilesReturnAReason) {
    std::string noise(100000, ' ');
    for (size_t i = 0; i < noise.size(); ++i) noise[i] = char(i * i * 31 >> 7);
    const fs::path header = Make("header.aiff");
    fs::resize_file(header, 54);
    // An empty reason matches any message, but there must be one. The list names a playable file,
    // which must not be played in its place. Songs of 902 seconds are just over the limit of 900,
    // and without the Xing header, the MP3 file doesn't tell its length in advance.
    const struct {
        fs::path file;
        const char* reason;
    } cases[] = {
        {folder / "missing.mp3", "no such file"},
        {folder, "no such file"},
        {"/dev/zero", "no such file"},
        {Write("empty.mp3", ""), "empty"},
        {Write("text.mp3", "This is not music, whatever its name says.\n"), ""},
        {Write("noise.mp3", noise), ""},
        {Write("noise.flac", "fLaC" + noise), ""},
        {Write("list.mp3", "#EXTM3U\n#EXTINF:3,\nfile:" + Make("a.wav").string() + "\n"), ""},
        {Cut(Make("cut.flac"), 0.5), "ends after"},
        {Cut(Make("cut.wav"), 0.5), "incomplete"},
        {header, "incomplete"},
        {Cut(Make("cut.m4a"), 0.5), ""},
        {Cut(Make("cut.ogg"), 0.01), ""},
        {Make("long.flac", "-t 902", "anullsrc=r=8000:cl=mono"), "15 minutes"},
        {Make("long.mp3", "-t 902 -write_xing 0", "anullsrc=r=8000:cl=mono"), "15 minutes"},
    };
    for (const auto& [file, reason] : cases) {
        SCOPED_TRACE(file);
        const auto [clip, error] = AudioFile::Read(file);
        EXPECT_FALSE(clip);
        EXPECT_FALSE(error.empty());
        EXPECT_THAT(error, HasSubstr(reason));
    }
}

TEST_F(AudioFileTest, MeasuringAFileShowsProgress) {
    JobStatus status;
    AudioFile::Read(Make("long.mp3", "-t 902 -write_xing 0", "anullsrc=r=8000:cl=mono"), Sound::rate, &status);
    EXPECT_GT(status.progress, 0.4f) << "the file is too long, so it is only measured";
}

/// Waits until the song is loaded. Its progress must never go back.
void Await(const SongLoad& song) {
    // There is no time limit: a load that never finishes keeps the test here.
    for (float before = 0; !song.isDone; Job::Step()) {
        EXPECT_GE(song.progress(), before);
        before = song.progress();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

TEST_F(AudioFileTest, SongsStayInMemoryWhileThereIsRoom) {
    // three of these songs take more than the 150 MB that may stay in memory
    const std::string options = "-t 300 -c:a pcm_u8", silence = "anullsrc=r=48000:cl=mono";
    // In memory, each song takes 300 s * 48000 frames * 2 sides * 2 bytes = 57.6 MB. Two of them
    // fit into 150 MB, three need 172.8 MB.
    const fs::path first = Make("1.wav", options, silence), second = Make("2.wav", options, silence),
                   third = Make("3.wav", options, silence);
    std::weak_ptr<const Clip> clips[3];
    auto song = Recordings::Load(first);
    EXPECT_FALSE(song->isDone);
    Await(*song);
    ASSERT_TRUE(song->clip) << song->error;
    clips[0] = song->clip;
    EXPECT_EQ(song, Recordings::Load(first));

    auto other = Recordings::Load(second);
    Await(*other);
    clips[1] = other->clip;
    // The second song is released before the step and the first one after it, so the step still
    // finds the first in use. Therefore the second has to make room for the third, although it was
    // loaded later.
    other.reset();
    Sound::Step(0.01);
    song.reset();

    song = Recordings::Load(third);
    Await(*song);
    clips[2] = song->clip;
    EXPECT_FALSE(clips[0].expired());
    EXPECT_TRUE(clips[1].expired());
    EXPECT_FALSE(clips[2].expired());
}

TEST_F(AudioFileTest, ASongInUseDoesNotKeepOthersInMemory) {
    // Each of these clips has 30 million samples of 2 bytes, or 60 MB, so a third one exceeds the
    // 150 MB.
    const auto song = [] { return std::make_shared<Clip>("song", Sound::rate, std::vector<int16_t>(30'000'000)); };
    Recordings::Add("1", song());
    Sound::Step(0.01);
    auto unused = song();
    const std::weak_ptr<const Clip> freed = unused;
    // Moving gives up the test's own reference. If it stayed, the clip could never expire.
    Recordings::Add("2", std::move(unused));
    Sound::Step(0.01);
    // Song 1 was added first, but it is held from here on, so song 2 must be the one that goes.
    const auto used = Recordings::Load("1");
    Recordings::Add("3", song());
    EXPECT_TRUE(freed.expired());
    EXPECT_TRUE(used->clip);
}

TEST_F(AudioFileTest, ASongThatFailedToLoadCanBeTriedAgain) {
    auto song = Recordings::Load(folder / "a.wav");
    Job::Step(true);
    EXPECT_TRUE(song->isDone);
    EXPECT_FALSE(song->clip);
    EXPECT_THAT(song->error, HasSubstr("no such file"));
    Make("a.wav");
    // The failed load is still held by `song` during this call. Load must not return it again, now
    // that the file exists.
    song = Recordings::Load(folder / "a.wav");
    Job::Step(true);
    EXPECT_TRUE(song->clip);
}

} // namespace
