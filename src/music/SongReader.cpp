/*
 * Brings in a song in two stages, first its download and then its sound, and repeated calls to
 * IsDone lead from one to the other. Charts come last, since Read needs the length of the loaded
 * clip.
 */
#include "music/SongReader.h"

#include "content/ContentServer.h"
#include "engine/time/Time.h"
#include "music/DIYSongImporter.h"
#include "music/SongFiles.h"

constexpr double maxLoadSeconds = 20;

SongReader::SongReader(SongData& read) : song(&read), download(SongFiles::Fetch(read)), wasMissing(download) {
    if (read.SongId < 0) DIYSongImporter::FindSound(read);
}

bool SongReader::IsDone() {
    if (download) return false;
    if (!sound) {
        sound = SongFiles::LoadSound(song->File);
        // Set here and not in the constructor, so that a slow download doesn't use up the 20
        // seconds.
        deadline = Time::real + maxLoadSeconds;
    }
    return sound->isDone || Time::real > deadline;
}

bool SongReader::HasLostServer() const { return wasMissing && !download && !ContentServer::IsReachable(); }

float SongReader::progress() const {
    constexpr float downloadShare = 0.9f; // the rest is for reading the file
    // A half-finished download gives 0.9 * 0.5 = 0.45.
    return sound ? sound->progress() : wasMissing ? downloadShare * SongFiles::DownloadProgress(*song) : 0;
}

std::shared_ptr<const Clip> SongReader::clip() const {
    return sound && sound->clip && sound->clip->frames > 0 ? sound->clip : nullptr;
}

Chart SongReader::Read(bool isHard) const {
    if (!clip() || (isHard && song->ExistHardLevel != 1)) return {};
    const int minStars = song->SongId < 0 ? 0 : 3; // the player's own songs may have too few notes for stars
    Chart chart =
        ReadChart(SongFiles::ChartText(*song, isHard).value_or(""), song->Note, float(clip()->seconds), minStars);
    // Also true for a chart without notes, which simply stays empty.
    if (std::ranges::all_of(chart.notes, [](const ChartNote& note) { return note.Rules().isGap; })) chart.notes.clear();
    return chart;
}
