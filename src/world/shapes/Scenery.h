#pragma once
#include "engine/render/MeshData.h"
#include "world/shapes/Glow.h"

#include <string_view>

constexpr float waterHeight = -2.6f; ///< nothing of the scenery reaches below it: its mirror image would show
constexpr float roadHeight = -2.2f;

/// How a piece swells on accents: the kinds of the beat decor.
enum class Pulse { None, Cloud, Stone, Cube, Fish, House, Ship };

constexpr size_t toneGroup = 8;       ///< so many spots in a row show one tone, from soft to loud
constexpr size_t followers = 13;      ///< so many spots in a row go one behind the other
constexpr float leapReach = 15;       ///< from the middle of a leap to where it leaves the water
constexpr float approachSpeed = 1.8f; ///< times that of the ball

/// What a piece does by itself.
enum class MotionKind {
    Still,
    Rock,   ///< by 2 degrees, like a boat
    Sweep,  ///< once around in 8 s
    Turn,   ///< slowly around its own axis
    Rise,   ///< 0.6 per second, swaying
    Drift,  ///< 0.3 per second, to and fro
    Wander, ///< sideways, 2 per second
    Travel, ///< 8 to each side of where it stands, in 20 s
    Blink,  ///< in turn on beat lines
    Sing,   ///< in groups of eight to the bass or to higher tones: the louder, the more of them can be seen
    Shoot,  ///< across the sky, every 15 to 30 s
    Lead,   ///< in a ring, up and down
    Follow, ///< the same way behind it, one after the other

    // as the ball comes near
    GiveWay, ///< stands near the road and hops aside
    Leap,    ///< out of the water and into it again
    Splash,  ///< the rings that this leaves: one spot where it begins, one where it ends
    Fly,     ///< ahead, more slowly than the ball
    Approach ///< towards the ball
};

/// How much brighter lights become with the song's strongest beats, with its longest tones, and each for itself with
/// the loudness of its own tone: from the bass for the first glow to the highest ones for the last.
struct Answer {
    float beat = 0, held = 0, tone = 0;
};

/// Where one copy of a piece stands.
struct Spot {
    vec3 place;
    vec3 turn{0}; ///< degrees
    vec3 size{1};
};

/// One thing of the scenery, drawn once at each of its spots. Its origin is where it stands, so that it can swell.
struct Piece {
    std::string_view name;
    MeshData mesh{};
    Look look{};
    std::vector<Spot> spots{{}};
    std::vector<Glow> glows{};
    Pulse pulse = Pulse::None;
    MotionKind motion = MotionKind::Still;
    Answer answer{};      ///< of its glows
    float mirror = 0;     ///< strength of its image in the water
    float period = 0;     ///< of a rare near piece: what was passed stands again this much further ahead
    bool isExtra = false; ///< left out where few effects are wanted
    bool isGuest = false; ///< stays away from hard roads, where it would draw the eye
};

/// All that stands around the road of one world.
struct Scenery {
    /// Near pieces repeat: what the camera has passed stands again this much further ahead.
    static constexpr float period = 272;

    std::vector<Piece> far;  ///< moves with the camera; x and z count from there
    std::vector<Piece> near; ///< from -18 to 254 along the road; rare ones further ahead

    static Scenery For(int world);
};
