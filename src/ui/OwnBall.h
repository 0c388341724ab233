#pragma once
#include "content/Collection.h"
#include "data/PlayerAccount.h"

/// The ball in use with all that it wears, as a `BallModel` or on a `RoadModel`.
template <class Model>
void ShowOwnBall(Model& model) {
    model.ball = Collection::Of({.kind = Reward::Ball, .id = PlayerAccount::ballInUse}).model;
    model.wears = Collection::Ornaments();
}
