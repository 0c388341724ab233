#pragma once
#include "world/shapes/Balls.h"

/// The balls that have a face. Their body comes first, then the parts that move, like wings, ears or a tail.
namespace Characters {

BallShape Penguin();
BallShape Fox();
BallShape Owl();
BallShape Turtle();
BallShape Whale();
BallShape Cat();
BallShape Hedgehog();
BallShape Octopus();
BallShape Stag();

} // namespace Characters
