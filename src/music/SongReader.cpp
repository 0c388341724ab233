#include "music/SongReader.h"

#include "content/ContentServer.h"
#include "engine/time/Time.h"
#include "music/DIYSongImporter.h"
#include "music/SongFiles.h"

constexpr double longestLoad = 20; // seconds

SongReader::SongReader(SongData& read) : song(&read), coming(SongFiles::Fetch(read)), hadToCome(coming) {
    if (read.SongId < 0) DIYSongImporter::FindSound(read);
}

bool SongReader::IsDone() {
    if (coming) return false;
    if (!sound) {
        sound = SongFiles::LoadSound(song->File);
        last = Time::real + longestLoad;
    }
    return sound->isDone || Time::real > last;
}

bool SongReader::isCutOff() const { return hadToCome && !coming && !ContentServer::IsReached(); }

float SongReader::progress() const {
    constexpr float fetching = 0.9f; // the rest is for reading the file
    return sound ? sound->progress() : hadToCome ? fetching * SongFiles::FetchedShare(*song) : 0;
}

std::shared_ptr<const Clip> SongReader::clip() const {
    return sound && sound->clip && sound->clip->frames > 0 ? sound->clip : nullptr;
}

Chart SongReader::Read(bool hard) const {
    if (!clip() || (hard && song->ExistHardLevel != 1)) return {};
    Chart chart = ReadChart(SongFiles::ChartText(*song, hard).value_or(""), song->Note, float(clip()->seconds));
    if (std::ranges::all_of(chart.notes, [](const ChartNote& note) { return note.Rules().isGap; })) chart.notes.clear();
    return chart;
}
