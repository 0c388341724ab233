/*
 * Fills one sleeve or a fan with song covers and keeps the sleeve's record turning, once in 6
 * seconds of game time.
 */
#include "ui/SongSleeve.h"

#include "content/Covers.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"

REGISTER(SongSleeve)
REGISTER(CoverFan)

void SongSleeve::Show(const SongData& song) { cover->sprite = Covers::Get(song.Cover); }

void SongSleeve::OnFrame() {
    constexpr float degreesPerSecond = 60;
    record->object().SetEuler({0, 0, 90 - degreesPerSecond * float(Time::game)});
}

void CoverFan::Show(const SongList& songs) {
    // With fewer songs than covers, the remaining covers keep their pictures.
    for (size_t i = 0; i < std::min(songs.size(), cover.size()); ++i) cover[i]->sprite = Covers::Get(songs[i]->Cover);
}
