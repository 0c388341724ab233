#pragma once
#include "data/SongTable.h"
#include "level/Road.h"
#include "world/BPMLineCreator.h"
#include "world/SceneryView.h"
#include "world/SongLight.h"
#include "world/WeatherView.h"

/// The world around a song: colours, scenery and weather. They pulse with its beat and change with its sections.
///
///     stage->Build(look);
///     stage->SetSong(song, clip, notes);           // once for each song
///     stage->Begin(notes);                         // before every run
///     stage->Show({.clock = performance->now()});  // in every frame
class Stage final : public Component {
public:
    /// The state of a level or side road in the current frame.
    struct Moment {
        float clock = 0;
        float startZ = 0;          ///< z of a beat line at 0 seconds
        float end = 0;             ///< time of the last beat line
        float held = 0;            ///< minimum for `held` in SongLight::Moment
        float alarm = 0;           ///< how red the edges of the road are, 0 to 1
        bool keepsColours = false; ///< ignores the song's colour changes
        bool isHard = false;       ///< leaves out pieces that would distract players
    };

    void Build(const WorldLook& look);
    void SetSong(const SongData& song, const std::shared_ptr<const Clip>& clip, const std::vector<ChartNote>& notes);
    void Begin(std::span<const ChartNote> notes);
    /// Starts the same notes again, in the next colours.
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

    Ref<BPMLineCreator> lines;
    SongLight light;
    std::vector<Road::ColourChange> changes;
    size_t nextChange = 0; ///< index into `changes`
    float clock = 0;
};
