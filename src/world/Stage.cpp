/*
 * Passes the song's clock on to the parts that draw the world. Build creates them around one
 * shared ColourSchemes, SetSong gives them the beats and the clip, and Begin rewinds the state of
 * a run. Show compares the new clock with that of the previous frame to find passed beats, applies
 * the colour changes that are due, and hands the mixed light to the colours and the scenery.
 */
#include "world/Stage.h"

#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "music/DIYSongData.h"
#include "music/Performance.h"

#include <cmath>

REGISTER(Stage)

static constexpr float accentFadeSeconds = 0.12f; // time until a third of the light is left

void Stage::Build(const WorldLook& look) {
    colours = &object().GetOrAdd<ColourSchemes>();
    colours->Init(look);
    object().AddChild(scenery, "scenery");
    scenery->Build(look, colours);
    object().AddChild(weather, "weather");
    weather->Build(look, colours);
    object().AddChild(lines, "beat lines");
}

void Stage::SetSong(const SongData& song, const std::shared_ptr<const Clip>& clip,
                    const std::vector<ChartNote>& notes) {
    auto beats = DIYSongData::BeatsOf(song, *clip, notes);
    // Has to come before the list is moved into the beat lines.
    pulse.SetTempo(song.BPM, beats);
    lines->Build(colours, song.BPM, song.FirstBPM, std::move(beats));
    light.Listen(*this, clip);
}

void Stage::Begin(std::span<const ChartNote> notes) {
    colourChanges = Road::ColourChanges(notes);
    nextChange = 0;
    clock = 0;
    pulse.Reset();
    scenery->beatCount = 0;
}

void Stage::Repeat() {
    nextChange = 0;
    colours->BlendToNext();
}

void Stage::Show(const Moment& now) {
    const auto song = Performance::Instance();
    if (!song || !song->IsInterrupted()) time += Time::delta;
    // The new clock is stored before CountBeats runs, and ChangeColours and light.At below need
    // it.
    CountBeats(std::exchange(clock, now.clock), now.clock);
    if (song && song->IsPlaying() && !now.keepsColours) ChangeColours();

    auto heard = light.At(clock);
    // An accent that is 0.12 seconds old still gives exp(-1), about 0.37. The stronger of accent
    // and clip wins, so accents show even while light.At returns zeros.
    heard.beat = std::max(heard.beat, std::exp(float(pulse.accentAt - Time::game) / accentFadeSeconds));
    heard.held = std::max(heard.held, now.held);
    colours->FollowSong(heard);
    scenery->songLight = heard;
    scenery->time = weather->time = time;
    scenery->pulse = pulse.At(Time::game);
    scenery->alarm = now.alarm;
    scenery->isHard = now.isHard;
    lines->Show(pulse, clock, now.startZ, now.end);
}

/// Counts a beat and starts a pulse if the song has passed a beat line. Does nothing if the song has jumped back.
void Stage::CountBeats(float from, float to) {
    // Several lines passed in one frame count as one beat.
    if (to <= from || lines->CountBefore(to) == lines->CountBefore(from)) return;
    pulse.BeatLine(Time::game);
    ++scenery->beatCount;
}

void Stage::ChangeColours() {
    // Catches up with every change that is due, so a long frame skips none.
    for (; nextChange < colourChanges.size() && colourChanges[nextChange].time < clock; ++nextChange) {
        const Road::ColourChange& change = colourChanges[nextChange];
        if (change.isFinale)
            colours->StartFinale(change.speed);
        else
            colours->BlendToNext(change.speed);
    }
}
