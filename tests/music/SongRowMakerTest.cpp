/*
 * Turns imported songs into table rows and reads the table back with the game's own parser. This
 * covers the names made from file names, the note density and the order of the rows.
 */
#include "music/SongRowMaker.h"

#include "data/ReadTable.h"
#include "engine/sound/Clip.h"

#include <gtest/gtest.h>

namespace {

DIYSong Made(const std::string& name, size_t notes) {
    // Two channels at 100 samples a second for 120 s. The low rate keeps the clip small, and two
    // minutes make the density half the number of notes.
    const std::vector<int16_t> twoMinutes(2 * 100 * 120);
    return {.name = name,
            .file = name + ".mp3",
            .clip = std::make_shared<Clip>(name, 100, twoMinutes),
            .notes = std::vector<DraftNote>(notes, {.StartTime = 1234})};
}

TEST(SongRowMaker, MakesATableWithTheCalmestSongsFirst) {
    // Densities are rounded down: 229 notes give 114. The cases at 114 and 115 lie on both sides
    // of a limit between two kinds.
    const struct {
        const char* file;
        size_t notes;
        const char *name, *author;
        int density, kind;
    } cases[] = {
        {"june ferrant - eleven_umbrellas", 300, "Eleven Umbrellas", "June Ferrant", 150, 2},
        {"élan", 230, "Élan", "", 115, 1},
        {"track 07", 229, "Track 07", "", 114, 0},
    };
    std::vector<MadeSongRow> records;
    for (const auto& one : cases)
        records.push_back(SongRowMaker::MakeSongRow(Made(one.file, one.notes), int(records.size())));
    const auto rows = TableParser::ParseRows<SongData>(SongRowMaker::Table(records), "made");
    ASSERT_TRUE(rows);
    ASSERT_EQ(3, rows->size());
    for (size_t i = 0; i < 3; ++i) {
        const auto& [file, notes, name, author, density, kind] = cases[i];
        // The cases go from busy to calm and the table from calm to busy, so case 0 is in row 2.
        const SongData& row = rows->at(2 - i);
        EXPECT_EQ(density, records[i].notesPerMinute);
        EXPECT_EQ(std::tuple(6000 + int(i), name, author, file, kind),
                  std::tuple(row.SongId, row.Name, row.Author, row.Note, row.CardType));
        EXPECT_NEAR(1.234, row.FirstBPM, 1e-4);
    }
}

} // namespace
