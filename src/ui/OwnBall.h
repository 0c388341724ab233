#pragma once
#include "content/Collection.h"
#include "data/PlayerAccount.h"

/// Shows the player's ball and ornaments in a `BallModel` or `RoadModel`.
template <class Model>
void ShowOwnBall(Model& model) {
    model.ball = Collection::PieceOf({.kind = Reward::Ball, .id = PlayerAccount::ballInUse}).model;
    model.wears = Collection::OrnamentModels();
}
