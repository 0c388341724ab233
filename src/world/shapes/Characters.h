#pragma once
#include "world/shapes/Balls.h"

/// The balls that have a face. Their other parts follow the body: wings, feet, ears, head, tail.
namespace Characters {

BallSkin Penguin();
BallSkin Fox();
BallSkin Owl();
BallSkin Turtle();
BallSkin Whale();
BallSkin Cat();
BallSkin Hedgehog();
BallSkin Octopus();
BallSkin Stag();

} // namespace Characters
