#pragma once
#include "data/SongTable.h"
#include "music/DIYSongImporter.h"

/// A song that was made of a file, on its way into the game's own catalogue.
struct ChartDensityRecord {
    SongData song;
    int noteNumPerMinutes = 0;
};

namespace BatchChartBuilder {

/// Named after a file like "june ferrant - eleven_umbrellas.mp3". The first song of a batch has the place 0.
ChartDensityRecord AddSongRow(const DIYSong& song, int place);

/// The rows as the table of songs has them, the calmest song first.
std::string Table(std::vector<ChartDensityRecord> records);

} // namespace BatchChartBuilder
