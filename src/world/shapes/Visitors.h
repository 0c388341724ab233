#pragma once
#include "world/shapes/Scenery.h"

/// What comes past every half minute, like whales or a train. Nothing comes at the beginning of a song.
namespace Visitors {

void AddWhale(std::vector<Piece>& pieces);
void AddNarwhals(std::vector<Piece>& pieces);
void AddLanternDragon(std::vector<Piece>& pieces);
void AddBirds(std::vector<Piece>& pieces);
void AddTrain(std::vector<Piece>& pieces);
void AddBalloons(std::vector<Piece>& pieces);
void AddAirship(std::vector<Piece>& pieces);

} // namespace Visitors
