#pragma once
#include "core/Event.h"
#include "engine/animate/Tween.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/Source.h"

/// Plays and pauses the song of a level or side road, and keeps its clock. The rules of a run only read the clock.
///
///     auto& performance = object().Add<Performance>();
///     performance.Use(clip);
///     performance.Play();                                          // the player is ready
///     while (auto landing = run.NextLanding(performance.now())) …  // every frame while the song plays
///     performance.End(2);                                          // fades out
///
/// It pauses on `Messages::LevelPause`, and when the window loses focus or is minimised.
class Performance final : public Component {
public:
    enum class State {
        Loading, ///< the level isn't on the screen yet
        Waiting, ///< for the player to start
        Playing,
        Paused,    ///< stopped until `Messages::LevelResume`
        Held,      ///< paused for a hint, until `Continue`
        Resuming,  ///< counting down three seconds
        Falling,   ///< the player has missed, and the song has stopped
        Fallen,    ///< the player can revive or end the run
        Finishing, ///< the last note has been played
        Over,
    };
    static inline Event<State, State> StateChanged; ///< carries the new state and the previous one

    static constexpr int countDownSeconds = 3;

    /// Returns the performance of the current level or side road, or nullptr.
    static Ref<Performance> Instance();
    /// True from the start of a song until it is over, even while it is paused.
    static bool IsOn();

    State state = State::Waiting;
    Clock clock;

    bool IsPlaying() const { return state == State::Playing; }
    float now() const { return float(clock.seconds); }
    float progress() const; ///< progress through the song, 0 to 1
    /// Returns how many seconds the music is ahead of the clock, apart from the delay that players can set.
    double clockError() const { return music.clockError(); }

    /// Returns the seconds until the sound of a landing is due: together with its note, but never before the landing,
    /// even if the player's delay lets the music start earlier.
    double SecondsUntilSound(double noteTime) const;

    void Use(std::shared_ptr<const Clip> clip);
    /// Stops the music and goes back to the start of the song.
    void Rewind();
    /// Plays the song softly before the player starts.
    void PlaySoftly(double from);

    /// Starts the song. The clock first counts through `leadInSeconds` of silence.
    void Play(double leadInSeconds = 0);
    /// Starts the song again at another speed while its end still fades out.
    void PlayAgain(double from, float speed, float fadeSeconds);
    /// Stops the song until `Continue`.
    void Hold();
    /// Continues where the song stopped.
    void Continue();
    /// Counts down from three, then continues.
    void Resume();
    /// Fades the music out and ends the song.
    void End(float fadeSeconds);

    bool HasStarted() const { return state > State::Waiting; }
    /// True from the start of the song until the player misses or has played the last note.
    bool IsUnderWay() const { return state > State::Waiting && state < State::Falling; }
    /// True while the song is paused, held or counting down.
    bool IsInterrupted() const { return IsUnderWay() && !IsPlaying(); }
    /// Changes the state. Ends slow motion and the routine of the previous state.
    void SetState(State next);
    /// Changes the state and runs `routine` until the state changes again.
    void SetState(State next, Routine routine);

protected:
    void OnCreate() override;
    void OnPause(bool isAway) override;
    void OnDestroy() override;

private:
    void Pause();
    void StartMusic();
    Routine CountDown();
    Routine FadeOut(float seconds);

    Source music;
    Source lastRound; ///< fades out the end of the last round while the next one begins
    Ref<Tween> fade;
    Ref<Running> stateRoutine; ///< runs until the state changes
};
