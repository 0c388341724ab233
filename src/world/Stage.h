#pragma once
#include "data/SongTable.h"
#include "level/Road.h"
#include "world/BPMLineCreator.h"
#include "world/SceneryView.h"
#include "world/SongLight.h"
#include "world/WeatherView.h"

/// What every world has in which a song is played: colours, scenery and weather, which beat with the song, shine with
/// it and change with its sections.
///
///     stage->Build(look);
///     stage->Hear(song, clip, notes);              // once for each song
///     stage->Begin(notes);                         // before every run
///     stage->Show({.clock = performance->now()});  // in every frame
class Stage final : public Component {
public:
    /// What the rules add to a moment of the song.
    struct Moment {
        float clock = 0;
        float startZ = 0;          ///< where the road was when the clock read 0
        float end = 0;             ///< behind it lies no beat line
        float held = 0;            ///< at least so much light
        float alarm = 0;           ///< the share of rose in the edges
        bool keepsColours = false; ///< whatever the song wants
        bool isHard = false;       ///< the road
    };

    void Build(const WorldLook& look);
    void Hear(const SongData& song, const std::shared_ptr<const Clip>& clip, const std::vector<ChartNote>& notes);
    void Begin(std::span<const ChartNote> notes);
    /// The same notes come once more, in other colours.
    void BeginAgain();
    void Show(const Moment& now);

    Ref<ColourSchemes> colours;
    Ref<SceneryView> scenery;
    Ref<WeatherView> weather;
    BeatPulse pulse;
    double time = 0; ///< of all that moves by itself: it stands still in a pause

private:
    void PassBeats(float from, float to);
    void ChangeColours();

    Ref<BPMLineCreator> lines;
    SongLight light;
    std::vector<Road::ColourChange> changes;
    size_t next = 0; ///< of them
    float clock = 0;
};
