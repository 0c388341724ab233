#pragma once
#include "core/SceneBase.h"
#include "data/SongTable.h"
#include "music/Performance.h"
#include "music/SongReader.h"
#include "side/LanternRun.h"
#include "side/LanternVibration.h"

class LanternWorld;

/// The lantern range: a side road where players light lanterns in time with any of their songs. While they choose a
/// song, the figure shows how to play.
///
/// - A note: `LanternRun::Start` makes a lantern from it, and `LanternView` shows it falling. When it reaches the
///   string, `LanternRun::Next` judges whether the beam is there, and `Judged` reports it to the window.
/// - A finger: `SteerByHand` passes it to `LanternRun::Steer`, which moves the beam.
/// - Diamonds: `LanternRun::LightUp` adds them to the score, and `SettleOnce` pays them at the end of the run.
class LanternRange final : public SceneBase {
public:
    static Ref<LanternRange> Instance();

    static inline Event<const LanternRun::Outcome&> Judged;

    LanternRun run;
    SongData* song = nullptr;

    bool IsReady() const { return isReady; } ///< the song has been loaded
    bool IsDownloading() const { return reader && reader->IsDownloading(); }
    const Beam& beam() const;

    /// Chooses the next song (1) or the previous one (-1).
    void ChooseSong(int step);
    void ChooseBeam(int index);
    void SwitchHands();
    void Play();

protected:
    void OnCreate() override;
    Routine StartInit() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Routine LoadSong();
    void OnOutcome(const LanternRun::Outcome& outcome);
    void PlaySound(const LanternRun::Outcome& outcome) const;
    void PlayNextSound();
    void PlayDemo();
    void SettleOnce();
    void Finish();

    SongList songs;
    std::vector<ChartNote> notes;
    Ref<Performance> performance;
    Ref<LanternWorld> world;
    std::optional<SongReader> reader;
    Ref<Running> reading;
    LanternVibration vibration;
    LanternRun ahead;                       ///< a copy of the run that judges early, to find out which sounds to play
    bool hasPlayedAhead = false;            ///< the sounds of the next lantern have been played
    std::vector<std::string> landingSounds; ///< the ball's sounds for good and for perfect landings
    bool isReady = false;
    bool isSettled = true; ///< the current run's score has been saved and its diamonds paid
};
