/*
 * Checks the charts of all songs in three ways: by their notes alone, by simulated play, and
 * against the recorded sound. Songs and Roads load the charts once and share them among the tests.
 * For play, Finger gives a nearly ideal player, and Falls averages over many imperfect ones. For
 * sound, Rises turns a clip into a list of loudness changes, in which FractionOnSounds looks up
 * each landing.
 */
#include "support/Charts.h"

#include "data/SongTable.h"
#include "engine/sound/AudioFile.h"
#include "engine/store/Files.h"
#include "level/Person.h"
#include "level/Simulation.h"

#include <gmock/gmock.h>

#include <cmath>
#include <map>
#include <set>
#include <sstream>

namespace {

struct Song {
    std::string name;
    float tempo;         ///< beats per minute
    int strongBeatEvery; ///< beats from one strong beat to the next
    int place = 0, group = 0;

    // These initializers use `name`, so it must stay declared above them. Rows that leave both
    // charts out, as in Songs and Roads, load them by name.
    Chart normal = ChartNamed(name), hard = ChartNamed(name + "-hard");
};

const std::vector<Song>& Songs() {
    // The static variable is filled on the first call, so the charts are loaded once however many
    // tests ask for them.
    static const std::vector<Song> songs = [] {
        std::vector<Song> all;
        for (const auto* row : SongTable::Instance().ListedAndEventSongs())
            all.push_back({row->Note, row->BPM, row->Note == "pine-needle-waltz" ? 3 : 2, row->SortId, row->Level});
        return all;
    }();
    return songs;
}

/// Returns all songs and the night course, which isn't in the song table.
const std::vector<Song>& Roads() {
    static const std::vector<Song> roads = [] {
        auto all = Songs();
        // Place and group stay 0, which is enough because the tests that use them go through
        // Songs.
        all.push_back({"through-the-night", 90, 2});
        return all;
    }();
    return roads;
}

/// Returns a finger that follows the road, but moves at most `speed` playfield widths per second. It rests while the
/// ball steers itself.
Simulation::Steer Finger(float speed) {
    // The captured values change from call to call, so each simulation needs a Finger of its own.
    return [speed, x = 0.5f, before = 0.0f, drift = 0.0f](const LevelRun& run, float clock) mutable {
        // With a speed of 0.5 and 0.02 s since the last call, the finger can move by 0.01 of the
        // width. A clock that runs backwards gives 0.
        const float reach = speed * std::max(0.0f, clock - before);
        before = clock;
        const float missing = Simulation::PathAt(run, clock) - run.x;
        // While the player can steer, each call adds a small part of the ball's remaining distance
        // from the path, so a lasting offset is gradually corrected. Otherwise the drift is chosen
        // so that the target below equals `x`: the finger rests, and later continues from there
        // without a jump.
        drift = run.CanSteer() ? drift + 0.03f * missing / LevelSettings::usualSteeringSpeed
                               : x - Simulation::FingerAt(run, clock);
        return x += std::clamp(Simulation::FingerAt(run, clock) + drift - x, -reach, reach);
    };
}

/// Returns how often players fall on average. Only counts falls in the first `until` seconds.
float Falls(const Chart& chart, SongData::Mode mode, const Skill& skill, unsigned players, float until = 3600) {
    int falls = 0;
    // Each day number makes another Person, who plays the chart once. Rows of falls count from 1,
    // hence the `row - 1` for the index.
    for (unsigned day = 0; day < players; ++day)
        for (const int row : Simulation::Simulate(chart.notes, 3, Person(skill, day), mode).falls)
            falls += chart.notes[size_t(row - 1)].StartTime < until;
    // For example, 3 falls among 20 players give 0.15.
    return float(falls) / float(players);
}

/// Returns how many blocks the ball reaches if it stays at `x`. Stops counting at the first miss or trap, and at blocks
/// that steer the ball.
int BlocksWithoutSteering(LevelRun run, float x) {
    // The run was passed by value, so the caller's run keeps its position and its steering.
    run.x = x;
    run.steersItself = false;
    run.hop.kind = BallHop::Kind::Vertical;
    for (int blocks = 0;;) {
        const auto landing = run.NextLanding(run.hop.LandTime());
        // This relies on the order of BlockHitResult: whatever comes after Good ends the count.
        if (!landing || landing->result > BlockHitResult::Good) return blocks;
        const auto type = run.points[size_t(landing->pointIndex)].block;
        if (type == BlockType::Tilted || type == BlockType::Spiral) return blocks;
        // Rails and walls are passed but not counted, so a long rail can't use up the limits in
        // the tests with its many parts.
        blocks += type != BlockType::LongBody && type != BlockType::LongTail && type != BlockType::Wall;
    }
}

constexpr int stepsPerSecond = 200;

/// Returns how much louder the sound gets at each step, in dB. Measures four frequency bands and uses the largest rise.
std::vector<float> Rises(const Clip& clip) {
    // Four steps of 5 ms each, so a rise compares the 20 ms after a step with the 20 ms before it.
    constexpr int window = 4;
    // Running totals for each band, starting with a zero entry. The energy between two steps is
    // then the difference of two entries, with no need to add up the samples again.
    std::vector<std::array<double, 4>> sums(1);
    std::vector<float> stereo(size_t(clip.rate));
    std::array<float, 3> share{}, once{}, twice{};
    // Turns a cutoff pitch into the share of the remaining difference that the filter closes per
    // frame. At 48000 frames per second, 150 Hz gives about 0.019.
    for (size_t i = 0; const float pitch : {150, 1200, 5000})
        share[i++] = 1 - std::exp(-2 * std::numbers::pi_v<float> * pitch / float(clip.rate));

    for (int64_t frame = 0, end = 0; frame < clip.frames; frame = end) {
        // Calculated from the number of steps, so that rounding doesn't add up. At 44100 frames
        // per second a step is 220.5 frames long, and the steps end at 220, 441 and 661.
        end = int64_t(sums.size()) * clip.rate / stepsPerSecond;
        const int length = int(end - frame);
        clip.Read(frame, length, stereo.data());
        auto sum = sums.back();
        for (int i = 0; i < length; ++i) {
            // three low-pass filters split the sound into four bands
            std::array<float, 4> bands{0, 0, 0, stereo[2 * i] + stereo[2 * i + 1]};
            for (int band = 0; band < 3; ++band) {
                // Each filter runs twice in a row, which separates the bands more steeply.
                // `bands[3]` is the unfiltered sound and feeds all three filters.
                once[band] += share[band] * (bands[3] - once[band]);
                bands[band] = twice[band] += share[band] * (once[band] - twice[band]);
            }
            for (int band = 3; band >= 0; --band) {
                // A filtered sound still holds all the lower tones. Subtracting the next lower
                // band leaves what lies between the two cutoffs, and for band 3 what lies above
                // 5000 Hz.
                const float part = band > 0 ? bands[band] - bands[band - 1] : bands[0];
                // The tiny addition keeps the sums growing in silence. Otherwise the ratio below
                // could become 0 / 0; now silence after silence gives about 0 dB.
                sum[band] += part * part + 1e-8f;
            }
        }
        sums.push_back(sum);
    }

    std::vector<float> rises(sums.size());
    // The first and last steps lack a full window on one side and keep a rise of 0.
    for (size_t i = window; i + window < sums.size(); ++i)
        for (int band = 0; band < 4; ++band) {
            const double after = sums[i + window][band] - sums[i][band],
                         before = sums[i][band] - sums[i - window][band];
            // Twice the energy is a rise of about 3 dB, the threshold that FractionOnSounds uses.
            rises[i] = std::max(rises[i], float(10 * std::log10(after / before)));
        }
    return rises;
}

/// Returns the fraction of landings that are within 30 ms of the start of a sound.
double FractionOnSounds(const std::vector<float>& rises, const Chart& chart, double shiftSeconds = 0) {
    int onSounds = 0, landings = 0;
    for (const auto& note : chart.notes) {
        // The ball is already on the rail here, so this is no landing.
        if (note.Type() == BlockType::LongBody) continue;
        // For a landing at 2 s, the search starts at step 394 and covers 13 steps up to 406, which
        // is 30 ms to either side of step 400.
        const auto from = rises.begin() + std::lround((note.StartTime + shiftSeconds - 0.03) * stepsPerSecond);
        onSounds += std::any_of(from, from + 13, [](float rise) { return rise > 3; });
        ++landings;
    }
    return double(onSounds) / landings;
}

TEST(Charts, AreCompleteAndEndWithTheThirdStar) {
    for (const auto& song : Songs()) {
        EXPECT_GT(song.hard.notes.size(), song.normal.notes.size()) << song.name;
        for (const auto* chart : {&song.normal, &song.hard}) {
            SCOPED_TRACE(song.name + (chart == &song.hard ? ", hard" : ""));
            EXPECT_THAT(chart->faults, testing::IsEmpty());
            ASSERT_FALSE(chart->notes.empty());
            EXPECT_EQ(3, std::ranges::count(chart->notes, NoteType::Star, &ChartNote::NodeType));
            EXPECT_EQ(NoteType::Star, chart->notes.back().NodeType);
            EXPECT_EQ(BlockType::Default, chart->notes.back().Type());
            EXPECT_GE(chart->notes.front().StartTime, 1);
            for (size_t i = 1; i < chart->notes.size(); ++i)
                EXPECT_GE(chart->notes[i].StartTime - chart->notes[i - 1].StartTime, 0.149f) << "note " << i;
        }
    }
}

TEST(Charts, UseAllKindsOfBlocksAndASpecialOneInEachSong) {
    std::set<BlockType> seen;
    for (const auto& song : Songs()) {
        std::set<BlockType> here;
        for (const auto& note : song.normal.notes) here.insert(note.Type());
        EXPECT_TRUE(here.contains(BlockType::Spiral) || here.contains(BlockType::Carrier) ||
                    here.contains(BlockType::Tilted))
            << song.name;
        seen.merge(here);
    }
    // This works in both directions: each kind that is neither a gap nor a trap must occur in some
    // normal chart, and gaps and traps in none.
    for (const BlockRules& rules : blockRules)
        EXPECT_EQ(!rules.isGap && rules.type != BlockType::Trap, seen.contains(rules.type)) << int(rules.type);
}

TEST(Charts, UseTheSameBlockNumbersAsTheGame) {
    std::istringstream table(Files::Read("assets/charts/blocks.tsv").value_or(""));
    std::string line;
    int kinds = 0;
    // Skips two lines before the first block. Below, stoi reads the number at the start of the
    // line and stops at the tab, so "1\tlight" gives 1.
    for (std::getline(table, line), std::getline(table, line); std::getline(table, line); ++kinds) {
        const auto type = BlockType(std::stoi(line));
        EXPECT_EQ(type, RulesOf(type).type) << line;
        EXPECT_EQ(line == "1\tlight", RulesOf(type).isGap) << line;
    }
    // Without this check, a missing or nearly empty table would pass, because the loop would have
    // nothing to compare.
    EXPECT_GT(kinds, 10);
}

TEST(Charts, CanBePlayedAlmostPerfectly) {
    for (const auto& song : Songs())
        for (const auto& [chart, speed] : {std::pair(&song.normal, 0.5f), std::pair(&song.hard, 0.8f)}) {
            SCOPED_TRACE(song.name + (chart == &song.hard ? ", hard" : ""));
            const auto result = Simulation::Simulate(chart->notes, 1, Finger(speed));
            EXPECT_THAT(result.falls, testing::IsEmpty());
            EXPECT_EQ(3, result.score.stars);
            // The division drops the remainder: 149 landings allow 2 that are merely good, and
            // fewer than 50 allow none.
            EXPECT_LE(result.score.goodCount, result.landings / 50);
        }
}

TEST(Charts, StartGentlyAndGetHarderWithEachGroup) {
    struct Group {
        float newPlayerFalls = 0; ///< average falls on each of the group's normal roads, added up
        float maxNormalFalls = 0; ///< casual players' falls on the hardest normal road
        float minHardFalls = 100; ///< casual players' falls on the easiest hard road
        std::string easiestHardRoad;
    };
    std::map<int, Group> groups;
    for (const auto& song : Songs()) {
        auto& group = groups[song.group];
        const float falls = Falls(song.normal, SongData::Normal, Person::New, 20);
        if (song.place <= 4) EXPECT_LE(falls, 1) << song.name;
        // At most 3 falls among the 20 players in the first ten seconds.
        EXPECT_LE(Falls(song.normal, SongData::Normal, Person::New, 20, 10), 0.15f) << song.name << " starts too hard";
        group.newPlayerFalls += falls;
        group.maxNormalFalls = std::max(group.maxNormalFalls, Falls(song.normal, SongData::Normal, Person::Casual, 40));
        const float hardFalls = Falls(song.hard, SongData::Hard, Person::Casual, 40);
        if (hardFalls < group.minHardFalls) {
            group.minHardFalls = hardFalls;
            group.easiestHardRoad = song.name;
        }
    }
    // The map is sorted by group number, so each group is compared with the one before it. The
    // first one is compared with 0, so even there new players must fall sometimes.
    for (float before = 0; const auto& [number, group] : groups) {
        EXPECT_GT(group.newPlayerFalls, before) << "group " << number;
        before = group.newPlayerFalls;
        EXPECT_GT(group.minHardFalls, group.maxNormalFalls)
            << "group " << number << ": the hard road of " << group.easiestHardRoad << " is too easy";
    }
}

TEST(Charts, AlwaysNeedSteering) {
    for (const auto& song : Roads())
        for (const auto mode : {SongData::Normal, SongData::Hard}) {
            if (song.name == "slow-ferry" && mode == SongData::Normal) continue; // players learn to steer in this song
            LevelRun run;
            run.Start((mode == SongData::Hard ? song.hard : song.normal).notes, {.mode = mode}, 1);
            run.steersItself = true;
            // The run steers itself along the whole road, and NextLanding in the loop condition
            // moves it on by one landing. At each stop, copies of it hold still at the current
            // place, in the middle and at both edges. The edges have looser limits, above all on
            // normal roads.
            do {
                EXPECT_LE(BlocksWithoutSteering(run, run.x), 4) << song.name << " after " << run.hop.start << " s";
                EXPECT_LE(BlocksWithoutSteering(run, 0), 4)
                    << song.name << " after " << run.hop.start << " s, in the middle";
                for (const float edge : {-1.0f, 1.0f})
                    EXPECT_LE(BlocksWithoutSteering(run, edge), mode == SongData::Hard ? 5 : 13)
                        << song.name << " after " << run.hop.start << " s, at " << edge;
            } while (run.NextLanding(run.hop.LandTime()));
        }
}

TEST(Charts, PutLandingsOnSounds) {
    for (const auto& song : Roads()) {
        SCOPED_TRACE(song.name);
        const auto sound = AudioFile::Read("build/assets/songs/" + song.name + ".flac", 0);
        ASSERT_TRUE(sound.clip) << sound.error;
        const auto rises = Rises(*sound.clip);
        EXPECT_GE(FractionOnSounds(rises, song.normal), 0.95);
        EXPECT_GE(FractionOnSounds(rises, song.hard), 0.8);
        // As a cross-check, this looks 50 ms too early, where the search ends 20 ms before the
        // landing. If most landings still found a sound there, the high fractions above would
        // prove nothing.
        EXPECT_LE(FractionOnSounds(rises, song.normal, -0.05), 0.5) << "the test finds sounds everywhere";
    }
}

TEST(Charts, HaveBlocksOnStrongBeats) {
    for (const auto& song : Roads()) {
        const auto& notes = song.normal.notes;
        ASSERT_FALSE(notes.empty()) << song.name;
        // At 90 beats per minute with a strong beat every 2 beats, a step lasts 1.33 s.
        const float step = 60.0f / song.tempo * float(song.strongBeatEvery);
        int beats = 0, missed = 0;
        for (float beat = step; beat < notes.back().StartTime; beat += step) {
            if (beat < notes.front().StartTime - 0.03f) continue;
            // Finds the first note that isn't more than 30 ms early, which requires notes sorted
            // by time. There is always one, because the loop ends before the last note.
            const auto next = std::ranges::lower_bound(notes, beat - 0.03f, {}, &ChartNote::StartTime);
            const bool onRail = next->Type() == BlockType::LongBody || next->Type() == BlockType::LongTail;
            // On a rail the next note may come later, since the ball is still touching a block
            // when the beat sounds.
            missed += next->StartTime > beat + 0.03f && !onRail;
            ++beats;
        }
        EXPECT_LE(missed, beats / 10) << song.name;
    }
}

} // namespace
