#pragma once
#include "data/SongTable.h"
#include "level/Road.h"
#include "world/BeatLines.h"
#include "world/SceneryView.h"
#include "world/SongLight.h"
#include "world/WeatherView.h"

/// Shows the world around a road. The scenery pulses with the beat of the song. Colours and weather change with its
/// sections.
///
///     stage->Build(look);
///     stage->SetSong(song, clip, notes);           // once for each song
///     stage->Begin(notes);                         // before every run
///     stage->Show({.clock = performance->now()});  // in every frame
class Stage final : public Component {
public:
    /// The state of a level or side road in the current frame.
    struct Moment {
        float clock = 0;           ///< seconds
        float startZ = 0;          ///< z of a beat line due at 0 seconds
        float end = 0;             ///< seconds; later beat lines are left out
        float held = 0;            ///< minimum for `SongLight::Moment::held`
        float alarm = 0;           ///< how red the edges of the road are, 0 to 1
        bool keepsColours = false; ///< ignores the song's colour changes
        bool isHard = false;       ///< leaves out scenery that would distract players
    };

    void Build(const WorldLook& look);
    void SetSong(const SongData& song, const std::shared_ptr<const Clip>& clip, const std::vector<ChartNote>& notes);
    void Begin(std::span<const ChartNote> notes);
    /// Call this when the same notes start again. Blends to the next colour scheme.
    void Repeat();
    void Show(const Moment& now);

    Ref<ColourSchemes> colours;
    Ref<SceneryView> scenery;
    Ref<WeatherView> weather;
    BeatPulse pulse;
    double time = 0; ///< seconds, not counting pauses

private:
    void CountBeats(float from, float to);
    void ChangeColours();

    Ref<BeatLines> lines;
    SongLight light;
    std::vector<Road::ColourChange> colourChanges;
    size_t nextChange = 0; ///< index into `colourChanges`
    float clock = 0;       ///< seconds
};
