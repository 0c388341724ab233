#pragma once
#include "engine/base/Gradient.h"
#include "engine/render/Renderer.h"

/// A value between two ends, drawn anew each time. In files `1.5` or `[1, 2]`.
struct Range {
    float low = 0, high = 0;
    Range(float both = 0) : low(both), high(both) {}
    Range(float from, float to) : low(from), high(to) {}
};
bool ReadValue(const Node& from, Range& to);

/// Particles that come all at once: `{ "at": 0, "count": [8, 12] }`
struct Burst {
    float at = 0; ///< seconds after its start
    Range count;
};
bool ReadValue(const Node& from, Burst& to);

/// Many small lights or pictures that fly, fade and end: sparks, drops, lanterns, snow.
///
///     { "is": "Particles", "bursts": [{ "count": 12 }], "life": [0.3, 0.6], "speed": [2, 4], "size": 0.2,
///       "colour": "#FFD54A", "colours": { 0: "#FFFFFF", 1: "#FFFFFF00" } }
///
/// They start when their object becomes active. Whoever took them from a pool asks `stopped()` to give them back.
class Particles final : public Renderer {
public:
    enum Shape : int {
        Ball, ///< from anywhere in `area`, away from the middle
        Box,  ///< from anywhere in `area`, along the object's y
        Disc, ///< from the circle in the x-z plane, outwards
    };

    float seconds = 1; ///< of one round; with `loops` it begins again
    bool loops = false, plays = true;
    float rate = 0; ///< particles for each second
    std::vector<Burst> bursts;
    Shape shape = Ball;
    vec3 area{0}; ///< half its size
    Range life = 1, speed = 1, size = 0.2f;
    Range turn = 0, spin = 0; ///< degrees, and degrees for each second
    float endSize = 1;        ///< times its own size at the end of its life
    vec3 pull{0};             ///< for each second, in the world
    float drag = 0;           ///< the share of its speed that it loses in a second
    /// At birth anything between these two. They can be read and changed one by one.
    Colour lowColour, highColour;
    Gradient colours;                       ///< over its life, times the colour of its birth
    float smallest = 0;                     ///< never drawn smaller than this share of the picture's height
    bool follows = false;                   ///< they move with their object
    std::shared_ptr<const Texture> texture; ///< nothing: soft discs of light
    bool adds = false;                      ///< pictures that add their light
    FIELDS_OF(Renderer, seconds, loops, plays, rate, bursts, shape, area, life, speed, size, turn, spin, endSize, pull,
              drag, lowColour, highColour, colours, smallest, follows, texture, adds)

    enum With { Alone, All }; ///< also those on the objects below

    void Play(With with = All);  ///< goes on, if it plays already
    void Stop(With with = All);  ///< nothing new; what flies ends by itself
    void Pause(With with = All); ///< holds everything until Play
    bool playing() const { return state == Playing; }
    /// Nothing comes any more and nothing is left, here and below.
    bool stopped(With with = All) const;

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
    void Bear(int number);

    static constexpr size_t most = 128;
    std::array<Particle, most> particles;
    size_t count = 0;
    State state = Stopped;
    float time = 0, owed = 0;
};
