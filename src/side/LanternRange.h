#pragma once
#include "core/SceneBase.h"
#include "data/SongTable.h"
#include "level/HitVibration.h"
#include "music/Performance.h"
#include "music/SongReader.h"
#include "side/LanternRun.h"

class LanternWorld;

/// The lantern range: a side road in which the player lights the lanterns of any song that is open to him. While he
/// chooses, the figure shows how it goes.
///
/// - A note: `LanternRun::Start` makes a lantern of it, `LanternView` lets it fall as the clock says, and when that
///   reaches it `LanternRun::Next` judges whether the beam is there. `Answered` tells the rest.
/// - A finger: `SteerByHand` gives it to `LanternRun::Steer`, which moves the beam.
/// - A diamond: its lantern counts it in `run.score`, and `Book` pays it.
class LanternRange final : public SceneBase {
public:
    static Ref<LanternRange> Instance();

    static inline Event<const LanternRun::Answer&> Answered;

    LanternRun run;
    SongData* song = nullptr;

    bool IsReady() const { return isReady; }                       ///< the song has been read
    bool IsComing() const { return reader && reader->IsComing(); } ///< it is still on the content server
    const Beam& beam() const;

    /// The next song, or the one before.
    void ChooseSong(int step);
    void ChooseBeam(int which);
    void ChangeHand();
    void Play();

protected:
    void Initialize() override;
    Routine StartInit() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Routine Read();
    void Answer(const LanternRun::Answer& answer);
    void Sound(const LanternRun::Answer& answer) const;
    void Rehearse();
    void Book();
    void Finish();

    SongList songs;
    std::vector<ChartNote> notes;
    Ref<Performance> performance;
    Ref<LanternWorld> world;
    std::optional<SongReader> reader;
    Ref<Running> reading;
    HitVibration vibration;
    std::vector<std::string> hitSounds; ///< of the player's ball: for good answers and for perfect ones
    bool isReady = false;
    bool isBooked = true; ///< the present run
};
