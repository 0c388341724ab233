#pragma once
#include "data/SongTable.h"
#include "level/NotePoint.h"

#include <span>
#include <vector>

/// Where everything on the road stands: x to the right, y up from the top of a resting block, z forward with the clock.
namespace Road {

inline constexpr float PlayBoltTime = 17; ///< units the road runs in one second
inline constexpr float laneHalfWidth = 5.2f;
inline constexpr float radius = 3.8f; ///< from a spiral's blocks to its axis
inline constexpr float BlockAngle = 2;
inline constexpr vec3 BlockScale{1.8f, 1.1f, 1.6f};
inline constexpr float diamonds[] = {-4.6f, -2.3f, 2.3f, 4.6f}; ///< on a block of type LongDiamonds, from its middle
inline constexpr int lookAhead = 10;                            ///< blocks that lie before the ball

/// How a round is laid.
struct Round {
    int mode = SongData::Normal; ///< the mode
    int round = 0;
    float EndPositionZ = 0;      ///< where the round's clock is 0
    std::vector<int> balls = {}; ///< to be picked up on the way, in turn
    int discoverId = 0;          ///< hidden weapon that lies half-way
    int guidedTraps = 0;         ///< arrows show where to land until so many blocks with traps have come
};

/// Fills in the notes that get a block, in order. Gaps get none.
void GenerateNotePoint(std::span<const ChartNote> notes, const Round& round, std::vector<NotePoint>& points);

/// x of what a chart writes at this `Line`.
inline float LineX(int line) { return laneHalfWidth * (float(line) / 256 - 1); }

/// Place of a block at a time: sliding ones move.
vec3 PlaceOf(const NotePoint& point, float clock);

/// Turn of a block in degrees about x, y and z.
vec3 AnglesOf(const NotePoint& point);

/// x of a trap that belongs to a block, counted from 0.
float TrapX(const NotePoint& point, int trap);

/// A spiral's blocks stand on one full turn around an axis above the road.
int SpiralCount(const NotePoint& point);
struct SpiralBlock {
    vec3 position;
    float angle; ///< degrees about z
    float time;  ///< level clock at which the ball lands
};
SpiralBlock SpiralBlockOf(const NotePoint& point, int index);

/// The scenery takes new colours at this time.
struct ColourChange {
    float time;
    float speed = 1;       ///< times the usual one
    bool isFinale = false; ///< the last chorus begins here, or has begun
};
std::vector<ColourChange> ColourChanges(std::span<const ChartNote> notes);

} // namespace Road
