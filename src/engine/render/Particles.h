#pragma once
#include "engine/base/Gradient.h"
#include "engine/render/Renderer.h"

/// The range of a random value. Templates write `1.5` or `[1, 2]`.
struct Range {
    float low = 0, high = 0;
    Range(float both = 0) : low(both), high(both) {}
    Range(float from, float to) : low(from), high(to) {}
};
bool ReadValue(const Node& from, Range& to);

/// Particles that appear at the same time: `{ "at": 0, "count": [8, 12] }`
struct Burst {
    float at = 0; ///< seconds after the start
    Range count;
};
bool ReadValue(const Node& from, Burst& to);

/// Many small lights or images that fly and fade out: sparks, drops, lanterns, snow.
///
///     { "is": "Particles", "bursts": [{ "count": 12 }], "life": [0.3, 0.6], "speed": [2, 4], "size": 0.2,
///       "colour": "#FFD54A", "colours": { 0: "#FFFFFF", 1: "#FFFFFF00" } }
///
/// `hasFinished()` is true once the last particle is gone, so the object can go back to its pool.
class Particles final : public Renderer {
public:
    enum Shape : int {
        Ball, ///< particles start anywhere in `area`, and move away from the centre
        Box,  ///< particles start anywhere in `area`, and move along the object's y axis
        Disc, ///< particles start on a circle around the y axis, and move outwards
    };

    float seconds = 1;                ///< how long new particles keep appearing; `loops` repeats this
    bool loops = false, plays = true; ///< `plays` starts the particles when their object becomes active
    float rate = 0;                   ///< particles per second
    std::vector<Burst> bursts;
    Shape shape = Ball;
    vec3 area{0};                           ///< half the size of the area where particles start
    Range life = 1, speed = 1, size = 0.2f; ///< in seconds, units per second, and units
    Range turn = 0, spin = 0; ///< `turn` is the angle at the start in degrees, `spin` the change per second
    float endSize = 1;        ///< size at the end, relative to the start
    vec3 pull{0};             ///< acceleration, in world space unless `follows` is set
    float drag = 0;           ///< how quickly particles slow down; at 1, 37% of the speed is left after a second
    /// Each particle starts with a random colour between these two.
    Colour lowColour, highColour;
    Gradient colours;                       ///< multiplies the particle's colour during its life
    float smallest = 0;                     ///< minimum size, as a fraction of the screen's height
    bool follows = false;                   ///< the particles move along with their object
    std::shared_ptr<const Texture> texture; ///< soft discs of light if empty
    bool adds = false;                      ///< the images brighten what is behind them instead of covering it
    FIELDS_OF(Renderer, seconds, loops, plays, rate, bursts, shape, area, life, speed, size, turn, spin, endSize, pull,
              drag, lowColour, highColour, colours, smallest, follows, texture, adds)

    enum With { Alone, All }; ///< `All` includes children that have particles, and their children in turn

    void Play(With with = All);  ///< continues if the particles are paused
    void Stop(With with = All);  ///< creates no new particles; the existing ones finish
    void Pause(With with = All); ///< freezes the particles until `Play`; only works while new ones still appear
    bool isPlaying() const { return state == Playing; }
    /// True when no particles are left and no new ones will appear.
    bool hasFinished(With with = All) const;

    void Append(DrawList& list, const View& view) override;

private:
    void OnEnable() override;
    void OnLateFrame() override;

    struct Particle {
        vec3 place, velocity;
        float age, life, size, turn, spin;
        Colour colour;
    };
    enum State { Stopped, Playing, Paused };

    template <class Do>
    void Each(With with, Do&& act);
    void Emit(float from, float to);
    void Create(int number);

    static constexpr size_t maxCount = 128;
    std::array<Particle, maxCount> particles;
    size_t count = 0;
    State state = Stopped;
    float time = 0, due = 0; ///< `due` collects fractions of a particle until a whole one can appear
};
