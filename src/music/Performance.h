#pragma once
#include "core/Event.h"
#include "engine/animate/Tween.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/Source.h"

/// A song that is played to: its clock, its sound, its pause. Whatever way it is played in, the rules only read the
/// clock.
///
///     auto& performance = object().Add<Performance>();
///     performance.Use(clip);
///     performance.Play();                                          // the player is ready
///     while (auto landing = run.NextLanding(performance.now())) …  // in every frame in which it is played
///     performance.End(2);                                          // fades away
///
/// It pauses when it is asked to (`Messages::LevelPause`) and when nobody looks.
class Performance final : public Component {
public:
    enum class State {
        Loading, ///< the level isn't on the screen yet
        Waiting, ///< for the player to start
        Playing,
        Paused,    ///< until `LevelResume`
        Held,      ///< the same, for a window that explains something
        Resuming,  ///< three seconds are counted down
        Falling,   ///< the player has missed, and the song stands still
        Fallen,    ///< until he is helped up, or the end
        Finishing, ///< the last note has been played
        Over,
    };
    static inline Event<State, State> Became; ///< the new state, and the one before

    static constexpr int countDown = 3; ///< seconds

    /// There is at most one.
    static Ref<Performance> Instance();
    /// A song is being played, also while it is paused.
    static bool IsOn();

    State state = State::Waiting;
    Clock clock;

    bool IsPlaying() const { return state == State::Playing; }
    float now() const { return float(clock.seconds); }
    float share() const; ///< of the song
    /// Seconds between the clock and what is heard.
    double apart() const { return music.apart(); }

    void Use(std::shared_ptr<const Clip> clip);
    /// Silent, at the beginning.
    void Rewind();
    /// Is heard softly while it waits for the player.
    void Rehearse(double from);

    void Play(double from = 0);
    /// Begins once more at another speed, while its end still fades away.
    void PlayAgain(double from, float speed, float fadeSeconds);
    /// Stands still until `GoOn`.
    void Hold();
    /// Plays on where the clock stands.
    void GoOn();
    /// The same, after the count-down.
    void Resume();
    /// Whatever still plays fades away.
    void End(float fadeSeconds);

    bool HasStarted() const { return state > State::Waiting; }
    /// The player could still miss.
    bool IsUnderWay() const { return state > State::Waiting && state < State::Falling; }
    /// It will go on.
    bool StandsStill() const { return IsUnderWay() && !IsPlaying(); }
    /// Whatever was on its way ends, and its slow motion with it.
    void Become(State next);
    /// `to` leads on from there.
    void Become(State next, Routine to);

protected:
    void OnCreate() override;
    void OnPause(bool away) override;
    void OnDestroy() override;

private:
    void Pause();
    void Sound();
    Routine CountDown();
    Routine FadeAway(float seconds);

    Source music, lastRound;
    Ref<Tween> fade;
    Ref<Running> way; ///< what leads to the next state; there is only one
};
