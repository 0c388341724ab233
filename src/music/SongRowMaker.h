#pragma once
#include "data/SongTable.h"
#include "music/DIYSongImporter.h"

/// A song made from a sound file, ready to be added to the game's own songs.
struct MadeSongRow {
    SongData song;
    int notesPerMinute = 0;
};

namespace SongRowMaker {

/// Makes the song's table row, with name and artist from a file name like "june ferrant - eleven_umbrellas". `place` is
/// the song's position in its batch, from 0.
MadeSongRow MakeSongRow(const DIYSong& song, int place);

/// Returns the rows as text for the table of songs, calmest song first.
std::string Table(std::vector<MadeSongRow> rows);

} // namespace SongRowMaker
