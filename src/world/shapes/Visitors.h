#pragma once
#include "world/shapes/Scenery.h"

/// Rare pieces of scenery, like whales or a train. One comes about every half minute, but none at the start of a song.
namespace Visitors {

void AddWhale(std::vector<Piece>& pieces);
void AddNarwhals(std::vector<Piece>& pieces);
void AddLanternDragon(std::vector<Piece>& pieces);
void AddBirds(std::vector<Piece>& pieces);
void AddTrain(std::vector<Piece>& pieces);
void AddBalloons(std::vector<Piece>& pieces);
void AddAirship(std::vector<Piece>& pieces);

} // namespace Visitors
