#pragma once
#include "engine/render/MeshData.h"
#include "world/shapes/Glow.h"

#include <string_view>

constexpr float waterHeight = -2.6f; ///< anything below the water would have its reflection above it
constexpr float roadHeight = -2.2f;

/// How a piece grows on accents and beats. `BeatPulse::Size` has the numbers.
enum class Pulse { None, Cloud, Stone, Cube, Fish, House, Ship };

constexpr size_t spotsPerTone = 8;    ///< number of consecutive spots that show one tone, from soft to loud
constexpr size_t followers = 13;      ///< number of consecutive spots that follow one leader
constexpr float leapReach = 15;       ///< distance from the middle of a leap to where the whale leaves the water
constexpr float approachSpeed = 1.8f; ///< how fast an approaching piece comes closer, in multiples of the ball's speed

/// How a piece moves. Distances are in units.
enum class MotionKind {
    Still,
    Rock,      ///< rocks by 2 degrees, like a boat
    Sweep,     ///< turns once in 8 seconds
    Turn,      ///< turns once in 30 seconds
    Rise,      ///< rises at 0.6 per second, swaying
    Drift,     ///< drifts up to 1 in each direction, while its lights fade in and out
    Wander,    ///< moves 24 to either side and back, in 75 seconds
    Travel,    ///< moves 8 to either side and back, in 20 seconds
    Blink,     ///< its lamps blink in turn, on the beat
    ShowTones, ///< eight spots for each tone: the louder the tone, the more of them are shown
    Shoot,     ///< crosses the sky every 17 or 26 seconds
    Lead,      ///< flies in a circle, rising and falling
    Follow,    ///< follows the leader; its copies fly one behind the other

    // these react when the ball comes near
    GiveWay, ///< is too close to the road at first, and hops out of the way
    Leap,    ///< leaps out of the water and dives back in
    Splash,  ///< rings on the water: one spot where a leap starts, one where it ends
    Fly,     ///< flies in the same direction as the ball, but more slowly
    Approach ///< comes towards the ball
};

/// How the lights of a piece follow the song. Each number says how much brighter they get: `beat` on strong beats,
/// `held` on long notes. With `tone`, each light follows its own tone, from the lowest to the highest.
struct SongResponse {
    float beat = 0, held = 0, tone = 0;
};

/// The place of one copy of a piece.
struct Spot {
    vec3 place;
    vec3 turn{0}; ///< degrees
    vec3 size{1};
};

/// A part of the scenery, drawn once at each of its spots. Its origin is at its foot, so that it grows upwards when it
/// pulses.
struct Piece {
    std::string_view name;
    MeshData mesh{};
    Look look{};
    std::vector<Spot> spots{{}};
    std::vector<Glow> glows{};
    Pulse pulse = Pulse::None;
    MotionKind motion = MotionKind::Still;
    SongResponse response{};    ///< how its glows follow the song
    float reflection = 0;       ///< strength of its reflection in the water, 0 to 1
    float period = 0;           ///< for rare pieces: repeats after this many units, instead of Scenery::period
    bool isExtra = false;       ///< left out when the player wants few effects
    bool isDistracting = false; ///< left out on hard roads, where it would distract the player
};

/// Everything around the road of one world.
struct Scenery {
    /// Near pieces repeat after this many units.
    static constexpr float period = 272;

    std::vector<Piece> far;  ///< moves along with the camera; x and z are relative to it
    std::vector<Piece> near; ///< z from -18 to 254; rare pieces are further ahead
};
