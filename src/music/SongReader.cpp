#include "music/SongReader.h"

#include "engine/time/Time.h"
#include "music/DIYSongImporter.h"
#include "music/SongFiles.h"

constexpr double longestLoad = 20; // seconds

SongReader::SongReader(SongData& read) : song(&read), last(Time::real + longestLoad) {
    if (read.SongId < 0) DIYSongImporter::FindSound(read);
    sound = SongAudioLoader::Load(read.File);
}

bool SongReader::IsDone() const { return sound->done || Time::real > last; }

std::shared_ptr<const Clip> SongReader::clip() const {
    return sound->clip && sound->clip->frames > 0 ? sound->clip : nullptr;
}

Chart SongReader::Read(bool hard) const {
    if (!clip() || (hard && song->ExistHardLevel != 1)) return {};
    Chart chart = ReadChart(NoteLoader::Load(*song, hard).value_or(""), song->Note, float(clip()->seconds));
    if (std::ranges::all_of(chart.notes, [](const ChartNote& note) { return note.Rules().isGap; })) chart.notes.clear();
    return chart;
}
