#pragma once
#include "data/ChartNote.h"
#include "engine/store/Files.h"

/// Reads one of the game's own charts, like "harbour-of-lamps-hard".
inline Chart ChartNamed(const std::string& name) {
    return ReadChart(Files::Read("build/assets/charts/" + name + ".txt").value_or(""));
}
