// songroad-measure SOUND…: prints how well each song's road fits its music. The MIDI file that a sound was made from
// must be next to it (song.wav, song.mid). If the MIDI file has a tempo but no notes, only the beats are rated. Debian
// has hundreds of MIDI files to try, in openttd-openmsx, freedoom, simutrans-data, planetblupi-music-midi and others:
//
//     fluidsynth -ni -F song.wav /usr/share/sounds/sf2/FluidR3_GM.sf2 song.mid
//
// beats   fraction of the beats with a sound that have a block
// sounds  fraction of the blocks that have a sound
// rhythm  fraction of the blocks that are in the same place when a bar repeats note for note
// lanes   fraction of the blocks in the same place that are also in the same lane
// busy    whether busier parts have more blocks: 1 always, 0 only by chance. The last line compares whole songs
// first   seconds from the first sound to the first block
// missed  blocks that a perfect player misses
// lines   fraction of the beats that have a line across the road
#include "engine/base/Job.h"
#include "engine/sound/Clip.h"
#include "engine/store/Files.h"
#include "level/Simulation.h"
#include "music/NoteFileWriter.h"
#include "music/SongRowMaker.h"

#include <fmt/format.h>
#include <sys/resource.h>

#include <chrono>
#include <memory>
#include <set>
#include <smf.h>

namespace {

constexpr const char* classes[] = {"calm", "drive", "rush"};
constexpr double toleranceSeconds = 0.05; // how far a block may be from its beat

struct Sound {
    double time;
    int part;  ///< twelfths of a quarter note since the bar began
    int voice; ///< channel and pitch
};

struct Bar {
    std::vector<double> beats{}; ///< when a listener would tap, in seconds
    std::vector<Sound> notes{};
    double end = 0;
};

class Midi {
public:
    explicit Midi(const std::string& file) : midi(smf_load_from_memory(file.data(), int(file.size()))) {
        if (!midi) return;
        while (const smf_event_t* event = smf_get_next_event(midi.get())) {
            const auto* bytes = event->midi_buffer;
            const bool isNoteOn = event->midi_buffer_length == 3 && (bytes[0] & 0xf0) == 0x90 && bytes[2] > 0;
            if (isNoteOn) notes.emplace_back(event->time_pulses, (bytes[0] & 15) << 7 | bytes[1]);
        }
        std::ranges::sort(notes);
    }

    std::vector<Bar> Bars() const {
        std::vector<Bar> bars;
        if (!midi) return bars;
        const int ticks = midi->ppqn, last = smf_get_length_pulses(midi.get());
        for (int tick = 0, length = 0; tick <= last; tick += length) {
            // + 1 also finds a signature that begins with this bar
            const auto* signature = smf_get_tempo_by_pulses(midi.get(), tick + 1);
            const int count = signature->numerator, unit = signature->denominator;
            length = ticks * 4 * count / unit;
            int beat = unit == 8 && count % 3 == 0 ? ticks * 3 / 2 : ticks;
            const double seconds = Seconds(tick + beat) - Seconds(tick);
            if (seconds < 0.34) beat = length / beat % 2 ? length : 2 * beat; // nobody taps that fast
            if (seconds > 1.1) beat /= 2;

            auto& bar = bars.emplace_back();
            bar.end = Seconds(tick + length);
            for (int at = 0; at < length; at += beat) bar.beats.push_back(Seconds(tick + at));
            const int early = ticks / 24;
            for (auto note = std::ranges::lower_bound(notes, std::pair(tick - early, 0));
                 note != notes.end() && note->first < tick + length - early; ++note)
                bar.notes.push_back(
                    {Seconds(note->first), int(std::lround(12.0 * (note->first - tick) / ticks)), note->second});
        }
        return bars;
    }

private:
    double Seconds(int tick) const {
        const auto* tempo = smf_get_tempo_by_pulses(midi.get(), tick);
        const double quarters = double(tick - tempo->time_pulses) / midi->ppqn;
        return tempo->time_seconds + quarters * tempo->microseconds_per_quarter_note / 1e6;
    }

    struct Delete {
        void operator()(smf_t* loaded) const { smf_delete(loaded); }
    };
    std::unique_ptr<smf_t, Delete> midi;
    std::vector<std::pair<int, int>> notes; ///< tick and voice
};

/// An average. Songs without values don't count.
struct Mean {
    double sum = 0, count = 0;
    void Add(double value, double weight = 1) {
        sum += value * weight;
        count += weight;
    }
    void Add(const Mean& other) {
        if (other.count > 0) Add(other.value());
    }
    double value() const { return count > 0 ? sum / count : 0; }
};

/// Returns how well two lists rise and fall together, from -1 to 1.
double RankCorrelation(const std::vector<double>& one, const std::vector<double>& other) {
    const auto ranks = [](const std::vector<double>& values) {
        std::vector<double> ranks;
        for (const double value : values)
            ranks.push_back(double(std::ranges::count_if(values, [=](double v) { return v < value; })) +
                            double(std::ranges::count(values, value)) / 2);
        return ranks;
    };
    const auto a = ranks(one), b = ranks(other);
    const double middle = double(one.size()) / 2;
    double both = 0, first = 0, second = 0;
    for (size_t i = 0; i < a.size(); ++i) {
        both += (a[i] - middle) * (b[i] - middle);
        first += (a[i] - middle) * (a[i] - middle);
        second += (b[i] - middle) * (b[i] - middle);
    }
    return first > 0 && second > 0 ? both / std::sqrt(first * second) : 0;
}

struct Figures {
    Mean beats;       ///< fraction of the beats with a sound that have a block
    Mean sounds;      ///< fraction of the blocks that have a sound
    Mean rhythm;      ///< fraction of the blocks that are in the same place when a bar repeats
    Mean lanes;       ///< fraction of the blocks in the same place that are also in the same lane
    Mean lines;       ///< fraction of the beats that the game finds
    Mean busy;        ///< how well the number of blocks follows the number of sounds
    double first = 0; ///< seconds from the first sound to the first block
};

class ChartRater {
public:
    ChartRater(const DIYSong& song, std::vector<Bar> bars) : notes(song.notes), bars(std::move(bars)) {
        const double end = song.clip->seconds - 2.2;
        std::erase_if(this->bars, [=](const Bar& bar) { return bar.end > end; });
        for (const auto& bar : this->bars)
            for (const auto& note : bar.notes) sounds.push_back(note.time);
        std::ranges::sort(sounds);
        for (const auto& beat : song.analysis.beatTracker.beats()) lines.push_back(beat.time);
    }

    Figures Rate() {
        Figures figures;
        const double begin = sounds.empty() ? 0 : sounds.front();
        figures.first = notes.front().StartTime / 1000.0 - begin;
        for (const auto& bar : bars)
            for (const double beat : bar.beats)
                if (beat > std::max(begin, 1.0) + 0.6 && (sounds.empty() || IsNear(sounds, beat))) {
                    figures.beats.Add(BlockAt(beat) != nullptr);
                    figures.lines.Add(IsNear(lines, beat));
                }
        if (sounds.empty()) return figures;
        for (const auto& note : notes)
            if (note.StartTime < bars.back().end * 1000) figures.sounds.Add(IsNear(sounds, note.StartTime / 1000.0));
        for (size_t i = 0; i < bars.size(); ++i) CompareWithTwin(i, figures);
        CompareDensities(figures);
        return figures;
    }

    /// Returns how many sounds begin per minute. Simultaneous sounds count as one.
    double Density() const {
        double moments = 0, before = -1;
        for (const double time : sounds)
            if (time > before + 0.03) {
                ++moments;
                before = time;
            }
        return sounds.empty() ? 0 : moments / (sounds.back() - sounds.front()) * 60;
    }

private:
    static bool IsNear(const std::vector<double>& times, double time) {
        const auto next = std::ranges::lower_bound(times, time - toleranceSeconds);
        return next != times.end() && *next < time + toleranceSeconds;
    }

    const DraftNote* BlockAt(double time) const {
        const auto next = std::ranges::lower_bound(notes, (time - toleranceSeconds) * 1000, {}, &DraftNote::StartTime);
        return next != notes.end() && next->StartTime < (time + toleranceSeconds) * 1000 ? &*next : nullptr;
    }

    auto Blocks(const Bar& bar) const {
        const auto at = [&](double time) {
            return std::ranges::lower_bound(notes, (time - toleranceSeconds) * 1000, {}, &DraftNote::StartTime);
        };
        return std::ranges::subrange(at(bar.beats.front()), at(bar.end));
    }

    /// Returns the nearest earlier bar with almost the same notes (at least 90%), or nullptr.
    const Bar* TwinOf(size_t index) const {
        const auto voices = [](const Bar& bar) {
            std::set<std::pair<int, int>> voices;
            for (const auto& note : bar.notes) voices.emplace(note.part, note.voice);
            return voices;
        };
        const auto own = voices(bars[index]);
        if (own.size() < 4) return nullptr;
        for (size_t i = index; i-- > 0;) {
            const auto other = voices(bars[i]);
            const auto same = size_t(std::ranges::count_if(own, [&](auto& voice) { return other.contains(voice); }));
            if (double(same) >= 0.9 * double(own.size() + other.size() - same)) return &bars[i];
        }
        return nullptr;
    }

    void CompareWithTwin(size_t index, Figures& figures) {
        const Bar &bar = bars[index], *twin = TwinOf(index);
        if (!twin || twin->beats.front() < std::max(sounds.front(), 1.0) + 0.6) return;
        const auto blocks = Blocks(bar), before = Blocks(*twin);
        if (blocks.empty() && before.empty()) return;
        double same = 0;
        for (const auto& block : blocks) {
            const double fraction = (block.StartTime / 1000.0 - bar.beats.front()) / (bar.end - bar.beats.front());
            const auto* other = BlockAt(std::lerp(twin->beats.front(), twin->end, fraction));
            if (!other) continue;
            ++same;
            figures.lanes.Add(other->Line == block.Line);
        }
        figures.rhythm.Add(2 * same / double(blocks.size() + before.size()));
    }

    void CompareDensities(Figures& figures) const {
        constexpr double windowSeconds = 8;
        std::vector<double> blocks, moments;
        for (double from = sounds.front(); from + windowSeconds < sounds.back(); from += windowSeconds) {
            blocks.push_back(0), moments.push_back(0);
            for (const auto& note : notes)
                if (note.StartTime >= from * 1000 && note.StartTime < (from + windowSeconds) * 1000) ++blocks.back();
            double before = -1;
            for (const double time : sounds)
                if (time >= from && time < from + windowSeconds && time > before + 0.03) {
                    ++moments.back();
                    before = time;
                }
        }
        if (blocks.size() > 4) figures.busy.Add(RankCorrelation(blocks, moments));
    }

    const std::vector<DraftNote>& notes;
    std::vector<Bar> bars;
    std::vector<double> sounds, lines;
};

} // namespace

int main(int count, char** words) {
    if (count < 2) {
        fmt::print(stderr, "songroad-measure SOUND…\n");
        return 2;
    }
    bool hasFailed = false;
    Mean beats, sounds, rhythm, lanes, busy, first, seconds;
    std::vector<double> blockDensities, soundDensities;
    int worstMisses = 0;
    fmt::print("beats sounds rhythm lanes busy     blocks/min first missed  time lines  bpm\n");
    for (int i = 1; i < count; ++i) {
        const std::filesystem::path file = words[i];
        const auto midi = Files::Read(std::filesystem::path(file).replace_extension(".mid"));
        const auto start = std::chrono::steady_clock::now();
        JobStatus status;
        const auto song = DIYSongImporter::Import(file, status);
        const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
        if (!midi || !song.problem.empty()) {
            fmt::print(stderr, "{}: {}\n", file.string(), midi ? song.details : "there is no MIDI file next to it");
            hasFailed = true;
            continue;
        }
        ChartRater rater(song, Midi(*midi).Bars());
        const auto figures = rater.Rate();
        const auto notes = ReadChart(NoteFileWriter::Text(song.name, song.notes)).notes;
        const int missed = int(Simulation::Simulate(notes).falls.size());
        const auto record = SongRowMaker::MakeSongRow(song, 0);
        fmt::print("{:5.2f} {:6.2f} {:6.2f} {:5.2f} {:4.1f}  {:4} of {:4.0f} {:5} {:5.1f} {:6} {:5.2f} {:5.2f} "
                   "{:3.0f}  {}\n",
                   figures.beats.value(), figures.sounds.value(), figures.rhythm.value(), figures.lanes.value(),
                   figures.busy.value(), record.notesPerMinute, rater.Density(), classes[record.song.CardType],
                   figures.first, missed, took.count(), figures.lines.value(), song.analysis.beatTracker.Tempo(),
                   song.name);
        beats.Add(figures.beats), sounds.Add(figures.sounds), rhythm.Add(figures.rhythm), lanes.Add(figures.lanes);
        busy.Add(figures.busy), first.Add(figures.first), seconds.Add(took.count());
        if (rater.Density() > 0)
            blockDensities.push_back(record.notesPerMinute), soundDensities.push_back(rater.Density());
        worstMisses = std::max(worstMisses, missed);
    }
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    fmt::print("{:5.2f} {:6.2f} {:6.2f} {:5.2f} {:4.1f}  {:4.2f} from song to song {:5.1f} {:6} {:5.2f}  {} MB\n",
               beats.value(), sounds.value(), rhythm.value(), lanes.value(), busy.value(),
               RankCorrelation(blockDensities, soundDensities), first.value(), worstMisses, seconds.value(),
               usage.ru_maxrss / 1000);
    return hasFailed;
}
