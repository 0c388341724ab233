#pragma once
#include "data/SongTable.h"
#include "level/NotePoint.h"

#include <span>
#include <vector>

/// Works out which blocks a road has, and where they are. x points right, y up and z forwards. y is 0 at the top of a
/// block that isn't pressed down.
namespace Road {

inline constexpr float unitsPerSecond = 17; ///< forward speed of the ball
inline constexpr float outerLaneX = 5.2f;   ///< x of the rightmost lane
inline constexpr float spiralRadius = 3.8f;
inline constexpr float blockPitch = 2;              ///< degrees that a plain block is tilted about x
inline constexpr vec3 blockScale{1.8f, 1.1f, 1.6f}; ///< stretches the meshes of blocks
/// The x of each diamond on a LongDiamonds block, relative to its middle.
inline constexpr float diamondX[] = {-4.6f, -2.3f, 2.3f, 4.6f};
inline constexpr int lookAhead = 10; ///< number of blocks laid ahead of the ball

/// What to lay: a whole road, or one round of an endless run.
struct Round {
    SongData::Mode mode = SongData::Normal;
    int number = 0;              ///< counted from 0
    float startZ = 0;            ///< z of the ball when the level clock reads 0
    std::vector<int> balls = {}; ///< ids of balls to pick up, in this order
    int hiddenBall = 0;          ///< id of the ball hidden in the second half of the road, or 0
    int firstUnguidedTrap = 0;   ///< arrows point out the blocks before this trap, counted from 1; 0 for no arrows
};

/// Turns a chart into blocks. Gaps get no block. Endless rounds also leave out the blocks of the stars that they skip,
/// except on rails.
void Lay(std::span<const ChartNote> notes, const Round& round, std::vector<NotePoint>& points);

/// Returns the x of a chart's `Line`.
inline float LineX(int line) { return outerLaneX * (float(line) / 256 - 1); }

/// Returns the position of a block at a given time. Sliding blocks move.
vec3 PlaceOf(const NotePoint& point, float clock);

/// Returns the rotation of a block about x, y and z, in degrees.
vec3 AnglesOf(const NotePoint& point);

/// Returns the x of a trap next to a block. `trap` counts from 0.
float TrapX(const NotePoint& point, int trap);

/// Returns the number of blocks in a spiral. They make one full turn around an axis above the road.
int SpiralBlockCount(const NotePoint& point);
struct SpiralBlock {
    vec3 position;
    float angle; ///< degrees about z
    float time;  ///< level clock when the ball lands
};
SpiralBlock SpiralBlockOf(const NotePoint& point, int index);

/// A moment when the world changes its colours.
struct ColourChange {
    float time;
    float speed = 1;       ///< how fast the colours change; 1 is usual
    bool isFinale = false; ///< true from the last chorus on
};
std::vector<ColourChange> ColourChanges(std::span<const ChartNote> notes);

} // namespace Road
