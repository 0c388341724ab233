/*
 * Writes generated songs into a folder of the test's own, passes them through Import() and Add(),
 * and checks the charts, titles, sounds and covers that result. Import() analyses a file and
 * reports a problem as a text key, empty on success; Add() saves the result and returns the song,
 * or null. The list of songs is global, so tests that imitate a restart flush the store, reset the
 * globals and open the store again, in this order. Charts are also played by simulated players to
 * measure how hard they are.
 */
#include "music/DIYSongImporter.h"

#include "content/Covers.h"
#include "engine/base/Global.h"
#include "engine/base/Job.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"
#include "level/Person.h"
#include "level/Simulation.h"
#include "music/DIYSongData.h"
#include "music/NoteFileWriter.h"
#include "music/Rhythm.h"
#include "support/Charts.h"
#include "support/DrumSong.h"
#include "support/OwnFolder.h"
#include "support/Variable.h"

#include <gmock/gmock.h>

namespace {

/// Returns half a minute of silence with a few drums.
std::string Drums(int count) {
    // A song of 29.9 s is too short, so 31 s is just long enough. The drums are 4 s apart from 5 s
    // on, which puts the fifth at 21 s.
    Rhythm rhythm(31, 8000);
    for (int i = 0; i < count; ++i) rhythm.Drum(5 + 4 * i, 180, 0.5f, 0.5f, 0.05);
    return rhythm.Wave();
}

TEST(DIYSongImporter, EveryImportMakesASongOrSaysWhyNot) {
    const std::string song = DrumSong();
    // The third value is the expected problem, with an empty one for success. The lengths lie
    // close to the limits: 29.9 s is too short and 901 s too long. A file without bytes and a wave
    // without samples count as the same problem.
    const std::tuple<const char*, std::string, const char*> cases[] = {
        {"song.wav", song, ""},
        {"名前 \"öäü\" مرحبا.wav", song, ""},
        {"six channels.mp3", DrumSong(31, 6), ""},
        {"rain.wav",
         [] {
             Rhythm rain(40, 8000);
             rain.Hiss(0.2f);
             return rain.Wave();
         }(),
         ""},
        {"one note.wav", Drums(1), ""},
        {"five notes.wav", Drums(5), ""},
        {"short.wav", DrumSong(29.9), "own_song_short"},
        {"long.wav", Rhythm(901, 4000).Wave(), "own_song_long"},
        {"silent.wav", Rhythm(31, 8000).Wave(), "own_song_failed"},
        {"cut off.wav", song.substr(0, song.size() / 2), "own_song_incomplete"},
        {"empty.ogg", "", "own_song_empty"},
        {"empty.wav", Rhythm(0, 8000).Wave(), "own_song_empty"},
        {"letter.mp3", "Dear Anselm, the lamps are lit.", "own_song_unreadable"},
    };
    const OwnFolder own;
    const auto& folder = own.path;
    for (const auto& [name, bytes, problem] : cases) {
        ASSERT_TRUE(Files::Write(folder / name, bytes));
        JobStatus status;
        const auto made = DIYSongImporter::Import(folder / name, status);
        EXPECT_EQ(problem, made.problem) << name << ": " << made.details;
        if (!made.problem.empty()) continue;
        EXPECT_TRUE(DIYSongImporter::Add(made)) << name;
        const auto text = Files::Read(DIYSongImporter::Folder() / (made.name + ".txt"));
        ASSERT_TRUE(text) << name;
        // The saved text is read back, so the number of notes and the faults are checked as a
        // reader of the file finds them, not as the importer holds them in memory.
        const auto chart = ReadChart(*text, name, 3600, 0);
        EXPECT_EQ(made.notes.size(), chart.notes.size()) << name;
        EXPECT_THAT(chart.faults, testing::IsEmpty()) << name;
        // Charts with fewer notes than this have no stars. In the others the simulated run has to
        // collect all three, which shows that they can be reached.
        const bool hasStars = made.notes.size() >= ChartMaker::minNotesForStars;
        EXPECT_EQ(hasStars ? 3 : 0, Simulation::Simulate(chart.notes).score.stars) << name;
    }
}

struct Piece {
    const char* name;
    // A sixteenth lasts a quarter of this. With 0.5 s a sixteenth is 0.125 s and a bar of 16 is 2
    // s long.
    double beatSeconds;
    std::string kick, snare, hat, guitar; ///< x marks the sixteenths of a bar that the instrument plays
};

Rhythm Play(const Piece& piece) {
    constexpr double seconds = 75;
    Rhythm music(seconds, 22050);
    // Wraps after 16 letters, so that the bar repeats. A pattern must therefore be empty, for an
    // instrument that is silent, or have 16 letters; the test for empty comes first because there
    // is nothing to index then.
    const auto plays = [](const std::string& part, int i) { return !part.empty() && part[size_t(i) % 16] == 'x'; };
    for (int i = 0; i * piece.beatSeconds / 4 < seconds; ++i) {
        const double time = i * piece.beatSeconds / 4;
        if (plays(piece.kick, i)) music.Drum(time, 55, 0.05f, 0.5f);
        if (plays(piece.snare, i)) music.Drum(time, 180, 0.8f, 0.3f);
        if (plays(piece.hat, i)) music.Drum(time, 8000, 1, 0.12f, 0.04);
        // The exponent counts semitones above 110 Hz: each bar moves the base up by 5, modulo 12,
        // and the sixteenths add 0 to 4. For i = 18 that is 5 + 3 = 8 semitones, or about 175 Hz.
        if (plays(piece.guitar, i)) music.Pluck(time, 110 * std::exp2(float(i / 16 * 5 % 12 + i % 5) / 12), 0.15f);
    }
    return music;
}

/// Returns how often a player falls per minute, and in the first ten seconds.
std::pair<float, float> Falls(const std::vector<ChartNote>& notes, const Skill& skill) {
    constexpr int players = 30;
    int all = 0, early = 0;
    // The day is passed to Person together with the skill, so the 30 runs stand for 30 different
    // days and the average doesn't hang on one of them.
    for (unsigned day = 0; day < players; ++day)
        for (const int row : Simulation::Simulate(notes, 1, Person(skill, day)).falls) {
            ++all;
            // Falls are given as rows counted from 1, hence the index row - 1. Start times are in
            // seconds here, unlike those of draft notes.
            early += notes[size_t(row - 1)].StartTime < 10;
        }
    // For example, 45 falls of 30 players in a chart of 90 s make 45 / 30 / 90 * 60 = 1 fall per
    // minute. The second number is per player and not scaled. The notes must not be empty, because
    // back() is used.
    return {float(all) / players / notes.back().StartTime * 60, float(early) / players};
}

// Returns the longest time in which no hop differs by more than a fifth from the hop before it.
// Neighbours are compared, so a slow drift still counts as equal.
float MaxSecondsOfEqualHops(const std::vector<ChartNote>& notes) {
    float longest = 0;
    for (size_t first = 0, last = 1; last < notes.size(); ++last) {
        const auto hop = [&](size_t i) { return notes[i].StartTime - notes[i - 1].StartTime; };
        // A different hop starts a new stretch at its own first note. With notes at 0, 1, 2, 2.5
        // and 3 s the hop of 0.5 s sets first to the note at 2 s, and the result is 2 s. The check
        // for more than one hop keeps hop(last - 1) inside the stretch.
        if (last - first > 1 && std::abs(hop(last) / hop(last - 1) - 1) > 0.2f) first = last - 1;
        longest = std::max(longest, notes[last].StartTime - notes[first].StartTime);
    }
    return longest;
}

/// Returns the longest time that the road stays within half a lane of one of its blocks.
float MaxSecondsStraight(const std::vector<ChartNote>& notes) {
    float longest = 0;
    for (auto first = notes.begin(); first != notes.end(); ++first) {
        // The search begins at first itself, whose distance is 0, so turn is always behind it and
        // std::prev(turn) is valid. If the road never turns, turn is the end and the last note is
        // used.
        const auto turn =
            std::find_if(first, notes.end(), [&](auto& note) { return std::abs(note.Line - first->Line) > 64; });
        longest = std::max(longest, std::prev(turn)->StartTime - first->StartTime);
    }
    return longest;
}

TEST(DIYSongImporter, MakesRoadsAsPlayableAsTheGamesOwn) {
    const OwnFolder own;
    const auto hardest = ChartNamed("two-weathercocks").notes;
    const Piece pieces[] = {
        {"ballad", 0.8, "x.......x.......", "....x.......x...", "x.x.x.x.x.x.x.x.", "x...x.x...x.x..."},
        {"pop", 0.5, "x.....x.x.......", "....x.......x...", "x.x.x.x.x.x.x.x.", "x..x..x...x....."},
        {"house", 0.47, "x...x...x...x...", "....x.......x...", "..x...x...x...x.", ""},
        {"quick march", 0.35, "x...x...x...x...", "....x.......x...", "", "x...x...x...x..."},
        {"metal", 0.32, "xxxxxxxxxxxxxxxx", "....x.......x...", "x...x...x...x...", "x.xxx.xxx.xxx.xx"},
        {"drums at full speed", 0.36, "x.x.x.x.x.x.x.x.", "....x.......x...", "xxxxxxxxxxxxxxxx", ""},
    };
    for (const auto& piece : pieces) {
        SCOPED_TRACE(piece.name);
        const auto file = own.path / fmt::format("{}.wav", piece.name);
        ASSERT_TRUE(Files::Write(file, Play(piece).Wave()));
        JobStatus status;
        const auto song = DIYSongImporter::Import(file, status);
        // Goes through the written text because the simulation needs chart notes, with times in
        // seconds, instead of draft notes.
        const auto notes = ReadChart(NoteFileWriter::Text(song.name, song.notes)).notes;
        ASSERT_FALSE(notes.empty()) << song.details;

        EXPECT_EQ(256, notes.front().Line) << "the ball waits in the middle";
        // With 30 players, 0.15 falls each allow four falls in the first ten seconds: 4 / 30 is
        // 0.13, but 5 / 30 is 0.17.
        EXPECT_LE(Falls(notes, Person::New).second, 0.15f) << "the beginning is too hard";
        // Each skill is compared with itself on the game's chart, so the limit moves along when
        // the simulated players change.
        for (const auto* skill : {&Person::New, &Person::Casual, &Person::Practised})
            EXPECT_LE(Falls(notes, *skill).first, Falls(hardest, *skill).first + 0.05f);
        EXPECT_LE(MaxSecondsOfEqualHops(notes), 16);
        EXPECT_LE(MaxSecondsStraight(notes), 8);
        // This player stays at 0.5 whatever the road does. A chart that ends at 75 s must make it
        // fall at least five times.
        const auto asleep = Simulation::Simulate(notes, 1, [](auto&, float) { return 0.5f; });
        EXPECT_GE(float(asleep.falls.size()), notes.back().StartTime / 15) << "a finger can rest too long";
    }
}

TEST(DIYSongImporter, AFailedImportLeavesNoFiles) {
    const OwnFolder own;
    const auto song = own.path / "song.wav";
    ASSERT_TRUE(Files::Write(song, DrumSong()));
    JobStatus status;
    EXPECT_EQ("own_song_missing", DIYSongImporter::Import("", status).problem);
    const auto made = DIYSongImporter::Import(song, status); // succeeds, but only Add() saves the song
    EXPECT_EQ("", made.problem);
    // The same status and file have just succeeded, so the flag alone must make this import fail.
    status.isCancelled = true;
    EXPECT_NE("", DIYSongImporter::Import(song, status).problem);
    EXPECT_FALSE(Files::Exists(DIYSongImporter::Folder()));

    // A file in this place keeps the folder from being created, so Add() can't save and has to
    // return null. It is removed before the next step, which needs a real folder there.
    ASSERT_TRUE(Files::Write(DIYSongImporter::Folder(), "a file where the folder should be"));
    EXPECT_FALSE(DIYSongImporter::Add(made));
    Files::Remove(DIYSongImporter::Folder());
    // Looks like an Add() that was stopped halfway. A chart without its sound must not appear as a
    // song.
    ASSERT_TRUE(Files::Write(DIYSongImporter::Folder() / "killed in between.txt", "a chart without a sound"));
    EXPECT_TRUE(DIYSongImporter::Songs().empty());
}

TEST(DIYSongImporter, AnImportedSongJoinsThePlayersOwnSongs) {
    const OwnFolder own;
    const auto& folder = own.path;
    const auto file = folder / "02 June Ferrant - Sr. Niño 2.wav";
    ASSERT_TRUE(Files::Write(file, DrumSong()));
    JobStatus status;
    const auto song = DIYSongImporter::Import(file, status);
    ASSERT_TRUE(DIYSongImporter::Add(song));

    const auto songs = DIYSongImporter::Songs();
    ASSERT_EQ(1, songs.size());
    EXPECT_LT(songs[0]->SongId, 0);
    EXPECT_EQ("Sr. Niño 2", songs[0]->Name);
    EXPECT_EQ("June Ferrant", songs[0]->Author);
    EXPECT_EQ(file.string(), songs[0]->File);
    EXPECT_TRUE(Files::Exists(DIYSongImporter::Folder() / (songs[0]->Note + ".txt")));
}

TEST(DIYSongImporter, FindsTitleAndArtistInFileNames) {
    // A leading number is dropped when it starts with 0, when a single dot and a space follow it
    // or when an artist and a title follow. Otherwise it belongs to the title, as in "24 Lamps".
    // The first dash between names separates the artist, and later ones stay in the title.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"27 June Ferrant - Rain", "June Ferrant", "Rain"},
        {"01 - June Ferrant - Rain - Live", "June Ferrant", "Rain - Live"},
        {"07 Rain", "", "Rain"},
        {"7. Rain", "", "Rain"},
        {"7 Bridges", "", "7 Bridges"},
        {"24 Lamps", "", "24 Lamps"},
        {"1000 Lamps", "", "1000 Lamps"},
        {"24.12. Party", "", "24.12. Party"},
        {"12", "", "12"},
        {"Rain - ", "", "Rain - "},
        {"", "", ""},
    };
    for (const auto& [name, artist, title] : cases) {
        AudioFile::Tags tags;
        DIYSongImporter::CompleteTags(tags, name);
        EXPECT_EQ(artist, tags.artist) << name;
        EXPECT_EQ(title, tags.title) << name;
    }
}

TEST(DIYSongImporter, KeepsTitleArtistCoverAndBeats) {
    const OwnFolder own;
    // The cover of 600 x 512 is expected back as 300 x 256, halved on both sides so that its shape
    // is kept. The later one of 200 x 200 keeps its size.
    ASSERT_TRUE((Picture{{600, 512}, std::vector<uint8_t>(600 * 512 * 4, 200)}.Save(own.path / "cover.png")));
    const std::string picture = Files::Read(own.path / "cover.png").value();
    // The tags win over the file name, and the line break is cut from the title. The first picture
    // can't be read, so the second must be tried. Both prefixes contain zero bytes, so their
    // lengths of 15 and 12 are given; without them the strings would end at the first zero.
    ASSERT_TRUE(Files::Write(own.path / "track07.wav",
                             Tagged(DrumSong(), {{"TIT2", "Lámpara\n"},
                                                 {"TPE1", "June Ferrant"},
                                                 {"APIC", std::string("image/tiff\0\4\0II", 15)}, // unreadable
                                                 {"APIC", std::string("image/png\0\3\0", 12) + picture}})));
    JobStatus status;
    const auto made = DIYSongImporter::Import(own.path / "track07.wav", status);
    ASSERT_TRUE(DIYSongImporter::Add(made));
    const auto* song = DIYSongImporter::Songs().at(0);
    EXPECT_EQ("Lámpara", song->Name);
    EXPECT_EQ("June Ferrant", song->Author);
    EXPECT_EQ(ivec2(300, 256), Covers::Get(song->Cover)->size);
    const auto heard = DIYSongData::Load(song->Note, made.analysis.totalFrames);
    ASSERT_TRUE(heard);
    EXPECT_NEAR(120, heard->beatTracker.Tempo(), 1);

    // Adding the same song again must update the existing entry: the song pointer from before is
    // used to look up the new cover.
    auto later = made;
    later.cover = Picture{{200, 200}, std::vector<uint8_t>(200 * 200 * 4, 200)};
    ASSERT_TRUE(DIYSongImporter::Add(later));
    EXPECT_EQ(ivec2(200, 200), Covers::Get(song->Cover)->size) << "the file has a new cover";

    // A copy, because the entry that song points to may be gone after Forget().
    const std::string name = song->Note;
    DIYSongImporter::Forget(name);
    EXPECT_FALSE(DIYSongData::Load(name, made.analysis.totalFrames)) << "a removed song leaves no analysis";
}

TEST(DIYSongImporter, OnlyDifferentSongsWithTheSameNameAreNumbered) {
    const OwnFolder own;
    const std::string spring = DrumSong(), autumn = DrumSong(40), winter = DrumSong(50);
    // The rows build on each other. Another sound with a known title gets the next number, and a
    // tab counts as a space. The fifth row finds the autumn song by its sound at a new path. The
    // last row puts the winter sound at that same path, and there the path decides: the entry
    // stays "Track 1 (2)".
    const std::tuple<const char*, const std::string&, const char*> cases[] = {
        {"spring/Track 1.wav", spring, "Track 1"},      {"autumn/Track 1.wav", autumn, "Track 1 (2)"},
        {"winter/Track\t1.wav", winter, "Track 1 (3)"}, {"autumn/Track 1.wav", autumn, "Track 1 (2)"},
        {"moved/Track 1.wav", autumn, "Track 1 (2)"},   {"moved/Track 1.wav", winter, "Track 1 (2)"},
    };
    for (const auto& [file, bytes, name] : cases) {
        ASSERT_TRUE(Files::Write(own.path / file, bytes));
        JobStatus status;
        const auto* song = DIYSongImporter::Add(DIYSongImporter::Import(own.path / file, status));
        ASSERT_TRUE(song) << file;
        EXPECT_EQ(name, song->Name) << file;
        EXPECT_EQ((own.path / file).string(), song->File);
    }
    EXPECT_EQ(3, DIYSongImporter::Songs().size());

    // The entry of the spring song named a path that no longer exists, so listing the songs has to
    // lead to a file that does.
    std::filesystem::rename(own.path / "spring", own.path / "summer");
    for (const auto* song : DIYSongImporter::Songs()) EXPECT_TRUE(Files::Exists(song->File)) << song->Name << " moved";

    const auto before = own.path / "Rain (Official Video).wav", after = own.path / "Rain.wav";
    ASSERT_TRUE(Files::Write(before, DrumSong(35)));
    JobStatus status;
    const auto* song = DIYSongImporter::Add(DIYSongImporter::Import(before, status));
    std::filesystem::rename(before, after);
    EXPECT_EQ(song, DIYSongImporter::Add(DIYSongImporter::Import(after, status)));
    EXPECT_EQ("Rain", song->Name) << "only added numbers are part of the title";
}

TEST(DIYSongImporter, AlbumsContinueAndOtherSongsTakeTurns) {
    const OwnFolder own;
    const SongData* song = nullptr;
    for (const char* name :
         {"b/one.wav", "c/two.wav", "album/track 10.wav", "album/track 9.wav", "album/track 1.wav"}) {
        ASSERT_TRUE(Files::Write(own.path / name, DrumSong()));
        JobStatus status;
        song = DIYSongImporter::Add(DIYSongImporter::Import(own.path / name, status));
        // The day is the number of songs so far, so "one" was played on day 1 and the last track
        // on day 5.
        DIYSongImporter::playedAt[song->SongId] = Calendar::At(2026, 5, int(DIYSongImporter::Songs().size()));
    }
    std::vector<std::string> next;
    for (const auto* other : DIYSongImporter::NextAfter(*song)) next.push_back(other->Name);
    // The album comes first, by number: 9 is before 10, unlike in the order of text, and also
    // although track 10 was played earlier. The others follow with the one not heard for longest
    // in front.
    EXPECT_THAT(next, testing::ElementsAre("track 9", "track 10", "one", "two"));

    // These files are not imported. The track in the album folder itself is offered next, but
    // neither the picture nor the track in the subfolder.
    for (const char* name : {"album/track 2.mp3", "album/cover.png", "album/CD 2/track 3.mp3"})
        ASSERT_TRUE(Files::Write(own.path / name, "no sound"));
    const auto after = [&](const char* name) {
        JobStatus status;
        std::vector<std::string> titles;
        for (const auto& file : DIYSongImporter::NextInFolder(own.path / name, status)) titles.push_back(file.title);
        return titles;
    };
    EXPECT_THAT(after("album/track 1.wav"), testing::ElementsAre("track 2", "track 9", "track 10"));
    // The order goes round: after the last track the folder continues with the first and stops
    // before the track it started from.
    EXPECT_THAT(after("album/track 9.wav"), testing::ElementsAre("track 10", "track 1", "track 2"));
    EXPECT_THAT(after("b/one.wav"), testing::IsEmpty());
    EXPECT_TRUE(DIYSongImporter::NextAfter(*SongTable::Instance().Find(1007)).empty());

    std::filesystem::create_directory(own.path / "moved");
    for (const char* name : {"album", "b", "c"}) std::filesystem::rename(own.path / name, own.path / "moved" / name);
    next.clear();
    for (const auto* other : DIYSongImporter::NextAfter(*song)) next.push_back(other->Name);
    // With the folders moved away, the tracks no longer count as neighbours, and the days played
    // decide alone: 1, 2, 3 and 4.
    EXPECT_THAT(next, testing::ElementsAre("one", "two", "track 10", "track 9")) << "links aren't an album";
    EXPECT_THAT(after(song->File.c_str()), testing::IsEmpty());
}

TEST(DIYSongImporter, RecognisesASongMovedToAnotherDisk) {
    const OwnFolder own;
    const auto before = own.path / "Music/song.wav", after = own.path / "disk/new name.wav";
    ASSERT_TRUE(Files::Write(before, DrumSong()));
    JobStatus status;
    const auto* song = DIYSongImporter::Add(DIYSongImporter::Import(before, status));
    const int id = song->SongId;
    // Written as a new file instead of renamed, since a move between disks is a copy and a
    // deletion. The new file shares neither path, name nor hard link with the old one.
    ASSERT_TRUE(Files::Write(after, Files::Read(before).value()));
    Files::Remove(before.parent_path());
    EXPECT_EQ(id, DIYSongImporter::Add(DIYSongImporter::Import(after, status))->SongId);
    EXPECT_EQ(1u, DIYSongImporter::Songs().size());
}

TEST(DIYSongImporter, RecognisesAMovedSongAfterAnUpdate) {
    const OwnFolder own;
    const auto before = own.path / "disk/song.wav", after = own.path / "disk/album/song.wav";
    ASSERT_TRUE(Files::Write(before, DrumSong()));
    JobStatus status;
    const int id = DIYSongImporter::Add(DIYSongImporter::Import(before, status))->SongId;
    Files::Remove(Files::Saves("sounds")); // removes the hard link, which songs on other disks don't have
    const auto chart = DIYSongImporter::Folder() / "song.txt";
    // Neither the link nor an identical chart is left to recognise the song by when it is imported
    // from its new folder.
    ASSERT_TRUE(Files::Write(chart, Files::Read(chart).value() + "\n")); // other versions make other charts
    std::filesystem::create_directory(after.parent_path());
    std::filesystem::rename(before, after);
    EXPECT_EQ(id, DIYSongImporter::Add(DIYSongImporter::Import(after, status))->SongId);
}

TEST(DIYSongImporter, AnImportKeepsTheLastCopyOfADeletedFile) {
    const OwnFolder own;
    const auto file = own.path / "song.wav";
    ASSERT_TRUE(Files::Write(file, DrumSong()));
    JobStatus status;
    const auto song = DIYSongImporter::Import(file, status);
    ASSERT_TRUE(DIYSongImporter::Add(song));
    Files::Remove(file);
    // The source is gone, so the sound kept by the first Add() is the last one. Adding again must
    // not remove it in order to replace it.
    ASSERT_TRUE(DIYSongImporter::Add(song));
    EXPECT_TRUE(DIYSongImporter::FindSound(*DIYSongImporter::Songs().at(0)));
}

TEST(DIYSongImporter, FindsSongsAgainOnAnotherComputer) {
    const OwnFolder own;
    std::optional<Variable> variable;
    const auto begin = [&](const Files::Path& home) {
        // What the store still holds is written before the globals are reset and before the saves
        // folder changes, so that it ends up with the computer it belongs to.
        Store::Flush();
        Globals::Reset();
        variable.emplace("HOME", home);
        Files::SetSavesFolder(home / "saves");
        Store::Open(Files::Saves("songroad.db"));
    };
    begin(own.path / "anna");
    const std::string wave = DrumSong();
    // Both files have the same sound and the same tags, so they differ in nothing but their names.
    for (const char* name : {"Track 1", "Track 2"}) {
        const auto file = own.path / fmt::format("anna/Music/Band/{}.wav", name);
        ASSERT_TRUE(Files::Write(file, Tagged(wave, {{"TIT2", "Rain"}, {"TPE1", "June Ferrant"}})));
        JobStatus status;
        ASSERT_TRUE(DIYSongImporter::Add(DIYSongImporter::Import(file, status)));
    }
    // The saves are copied as files below, so the database has to be written completely first.
    Store::Flush();
    std::filesystem::create_directories(own.path / "ben/Music");
    std::filesystem::copy(own.path / "anna/saves", own.path / "ben/saves", std::filesystem::copy_options::recursive);
    std::filesystem::rename(own.path / "anna/Music", own.path / "disk");
    Files::Remove(own.path / "ben/saves/sounds/Track 2.wav");
    const auto songs = [] {
        std::vector<std::pair<std::string, bool>> all;
        for (auto* song : DIYSongImporter::Songs()) all.emplace_back(song->Name, DIYSongImporter::FindSound(*song));
        return all;
    };
    // The second start must give the same answer as the first, which shows that a search without
    // success neither loses the song nor assigns it a wrong file.
    for (int start = 0; start < 2; ++start) {
        begin(own.path / "ben");
        EXPECT_THAT(songs(), testing::ElementsAre(std::pair("Track 1", true), std::pair("Track 2", false)))
            << "only one sound was copied; both songs have the same title and artist";
    }
    const auto link = Files::Saves("sounds/Track 1.wav");
    std::filesystem::last_write_time(link, std::filesystem::file_time_type::clock::now() + std::chrono::hours(1));
    EXPECT_TRUE(DIYSongImporter::Find(link)) << "a copied sound can be newer than its chart";
    // This file has the right name and the same sound but lacks the tags, so it must not be taken
    // for the missing song. The tagged file in the Band folder is accepted further down, and is
    // still known after another start.
    ASSERT_TRUE(Files::Write(own.path / "ben/Music/Track 2.wav", wave));
    EXPECT_FALSE(songs()[1].second) << "a file with the same name can be another song";
    std::filesystem::rename(own.path / "disk/Band", own.path / "ben/Music/Band");
    EXPECT_TRUE(songs()[1].second);
    begin(own.path / "ben");
    EXPECT_TRUE(songs()[1].second);
}

TEST(DIYSongImporter, AnUntitledSongIsOnlyFoundOnItsOwnDisk) {
    const OwnFolder own;
    const Variable home("HOME", own.path);
    const auto song = own.path / "disk/CD 1/Track 01.wav", namesake = own.path / "Music/CD 1/Track 01.wav";
    // The namesake has the same folder and file names below Music but another sound. While the
    // disk is away, the song must count as missing instead of playing the namesake.
    ASSERT_TRUE(Files::Write(song, DrumSong()) && Files::Write(namesake, DrumSong(40)));
    JobStatus status;
    ASSERT_TRUE(DIYSongImporter::Add(DIYSongImporter::Import(song, status)));
    Files::Remove(Files::Saves("sounds")); // removes the hard link, which songs on other disks don't have
    std::filesystem::rename(own.path / "disk", own.path / "unplugged");
    EXPECT_FALSE(DIYSongImporter::FindSound(*DIYSongImporter::Songs().at(0)));
    std::filesystem::rename(own.path / "unplugged", own.path / "disk");
    EXPECT_EQ(song.string(), DIYSongImporter::Songs().at(0)->File);
}

TEST(DIYSongImporter, ForgetsDeletedSongsButKeepsMovedOnes) {
    const OwnFolder own;
    const auto start = [] {
        Store::Flush();
        Globals::Reset();
        Store::Open(Files::Saves("songroad.db"));
    };
    start();
    const Variable home("HOME", own.path);
    std::vector<int> ids;
    for (const char* name : {"deleted", "kept", "old name", "band/moved", "other disk"}) {
        const auto file = own.path / fmt::format("{}.wav", name);
        // All five files hold the same sound, so the sound alone can't tell these songs apart.
        ASSERT_TRUE(Files::Write(file, DrumSong()));
        JobStatus status;
        ids.push_back(DIYSongImporter::Add(DIYSongImporter::Import(file, status))->SongId);
    }
    DIYSongImporter::playedAt[ids[2]] = Calendar::Now();
    // A time in the future must not bring this song to the front: it is expected last in the list
    // below.
    DIYSongImporter::playedAt[ids[4]] = Calendar::Now() + std::chrono::days(365); // the clock was wrong
    Files::Remove(own.path / "deleted.wav");
    std::filesystem::rename(own.path / "old name.wav", own.path / "new name.wav");
    std::filesystem::remove_all(own.path / "band"); // songs are kept while their whole folder is missing
    ASSERT_TRUE(Files::Write(own.path / "Music/other disk.wav", Files::Read(own.path / "other disk.wav").value()));
    Files::Remove(own.path / "other disk.wav");
    // Removing the file first makes the next line create a new one, which the saved hard link
    // doesn't share. After the start the link must lead to the new file, as equivalent() checks
    // below.
    Files::Remove(own.path / "kept.wav");
    ASSERT_TRUE(Files::Write(own.path / "kept.wav", Tagged(DrumSong(), {{"TIT2", "Kept"}})));

    start();
    std::vector<std::string> names;
    for (const auto* song : DIYSongImporter::Songs()) names.push_back(song->Name);
    EXPECT_EQ((std::vector<std::string>{"old name", "Kept", "moved", "other disk"}), names)
        << "the last one played comes first, and \"Kept\" has new tags";
    EXPECT_TRUE(std::filesystem::equivalent(own.path / "kept.wav", Files::Saves("sounds/kept.wav")));
    // Five sounds were saved; the one of the deleted song has to go along with its entry.
    EXPECT_EQ(4u, Files::List(Files::Saves("sounds")).size());
    JobStatus status;
    // Until this import the list still shows "old name". The import finds the same entry and takes
    // the title from the new file name.
    const auto* renamed = DIYSongImporter::Add(DIYSongImporter::Import(own.path / "new name.wav", status));
    EXPECT_EQ(ids[2], renamed->SongId);
    EXPECT_EQ("new name", renamed->Name);
}

} // namespace
