#pragma once
#include "core/Event.h"
#include "core/SceneBase.h"
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"
#include "engine/sound/Source.h"
#include "level/Road.h"
#include "side/LanternRun.h"

class LanternWorld;

/// The lantern range: a side road in which the player lights the lanterns of any song that is open to him.
///
/// The way of a note: `LanternRun::Start` makes a lantern of it, `LanternWorld` lets it fall as the clock says, and
/// when the clock reaches it `LanternRun::Next` judges whether the beam is there. `Answered` tells the rest.
class LanternRange final : public SceneBase {
public:
    enum class State {
        Choosing, ///< song, beam and hand, until `Play`; meanwhile the figure shows how it goes
        Playing,
        Paused,   ///< until `LevelResume`
        Resuming, ///< three seconds are counted down
        Over,     ///< the run is booked
    };
    static Ref<LanternRange> Instance();

    static inline Event<State> Became;
    static inline Event<const LanternRun::Answer&> Answered;

    State state = State::Choosing;
    Clock clock;
    LanternRun run;
    SongData* song = nullptr;

    bool IsReady() const { return isReady; } ///< the song has been read
    const Beam& beam() const;

    /// The next song, or the one before.
    void ChooseSong(int step);
    void ChooseBeam(int which);
    void ChangeHand();
    void Play();
    /// Plays on where the clock stands.
    void GoOn();

    /// Seconds between the clock and what is heard.
    double apart() const { return music.apart(); }

protected:
    void Initialize() override;
    Routine StartInit() override;
    void OnFrame() override;
    void OnPause(bool away) override;

private:
    void Become(State next);
    Routine Read();
    Routine CountDown();
    void Answer(const LanternRun::Answer& answer);
    void UpdateColours();
    void Rehearse();
    void Finish();
    void ShowResult(int points, int diamonds, bool isBest);

    SongList songs;
    std::vector<ChartNote> notes;
    std::vector<Road::ColourChange> colourChanges;
    size_t nextColour = 0;
    Source music;
    Ref<LanternWorld> world;
    Ref<Running> reading, resuming;
    bool isReady = false;
};
