/*
 * Chooses a song table by the player's country or language, prepares its rows and answers
 * questions about them. Loading asks TableName for the table, passes rows through OnRowLoaded and
 * ends with OnLoaded, which rebuilds the groups. Most searches start from Listed, which leaves out
 * hidden tabs and the placeholder. Unlocks, stars and play counts are saved by SongId outside the
 * rows, so they survive a change of table. The player's own songs are kept apart in `ownSongs`.
 */
#include "data/SongTable.h"

#include "core/DebugSettings.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/ReadTable.h"
#include "data/SavedOf.h"
#include "data/SongRecord.h"
#include "data/Terms.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/ui/Text.h"

#include <filesystem>
#include <tuple>

template class DataTableBase<SongData, SongTable>;
template class DataTableBase<SongConfig, SongConfigTable>;

namespace {

constexpr int placeholder = 9999; ///< SongId of a row that isn't a song

struct Choice {
    std::string_view region, table; ///< `region`: a country, with or without a city, or a language
};
constexpr Choice byCountry[] = {
    {"TH", "songs-thai"},
    {"MX", "songs-spanish"},
    {"SA", "songs-arabic"},
    {"BR", "songs-portuguese"},
    {"ID", "songs-indonesian"},
    {"VN", "songs-vietnamese"},
    {"FR", "songs-french"},
    {"KR", "songs-east-asian"},
    {"JP", "songs-east-asian"},
    {"TW", "songs-east-asian"},
    {"RU", "songs-russian"},
    {"GB", "songs"},
    {"IE", "songs"},
    {"AU", "songs"},
    {"CA HALIFAX", "songs"},
};
constexpr Choice byLanguage[] = {
    {"Thai", "songs-thai"},
    {"Vietnamese", "songs-vietnamese"},
    {"Russian", "songs-russian"},
    {"Spanish", "songs-spanish"},
    {"Portuguese", "songs-portuguese"},
    {"Arabic", "songs-arabic"},
    {"Indonesian", "songs-indonesian"},
    {"French", "songs-french"},
    {"Korean", "songs-east-asian"},
    {"Japanese", "songs-east-asian"},
    {"ChineseTraditional", "songs-east-asian"},
};

// `type_identity_t` leaves the member alone to decide the type of the key, so the argument only
// has to convert to it.
template <class Key>
SongData* FindIn(const SongList& songs, Key SongData::* member, const std::type_identity_t<Key>& key) {
    auto found = std::ranges::find(songs, key, [=](const SongData* song) -> const Key& { return song->*member; });
    if (found != songs.end()) return *found;
    Log::Error("Song {}: missing", key);
    return nullptr;
}

} // namespace

// With an empty cell, a song with a SortId up to 39 uses a picture named after its notes; later
// songs get an empty text.
std::string SongData::Background() const { return SceneBg.empty() && SortId <= 39 ? "scene-" + Note : SceneBg; }

int SongData::RandomSnowflakes() const {
    // The cell holds two bounds: "3_8" draws between 3 and 8. A bound that isn't a number counts
    // as 0.
    auto bounds = TableParser::Split(Snowflake, "_", false);
    if (bounds.size() < 2) return 0;
    return Random::Between(Numbers::Read<int>(bounds[0]).value_or(0), Numbers::Read<int>(bounds[1]).value_or(0));
}

bool SongData::IsUnlocked() const {
    return SongId < 0 || UnlockType == SongUnlockType::Always || Switches::Now().hasUnlockAllSongs ||
           Saved<bool, "SongIsUnLock">[SongId];
}

void SongData::SetUnlocked(bool isUnlocked) const {
    Saved<bool, "SongIsUnLock">[SongId] = isUnlocked;
    const SongRecord record = RecordOf(*this);
    // Only the surplus is added: with 3 stars won while free and 1 already counted, both totals
    // rise by 2. Calling this again finds a surplus of 0, so no star counts twice.
    const int newStars = record.starsWhileFree - record.stars;
    if (!isUnlocked || newStars <= 0) return;
    record.stars += newStars;
    PlayerAccount::stars += newStars;
}

Value<SongRegion> SongTable::playerRegion;
Stored<bool> SongTable::hasChosenTable{UniqueKey("UseReloadSongDataTable"), false};
Stored<std::string> SongTable::chosenTable{UniqueKey("ReloadSongDataTableName")};

std::string SongTable::TableName() const {
    // A chosen table wins over both the switch and the region.
    if (hasChosenTable) return chosenTable;
    return Switches::Now().SongDataTable ? TableNameFor(playerRegion) : "songs";
}

std::string SongTable::TableNameFor(const SongRegion& region) {
    // The SIM card's country goes before the one from the address. The list is in capitals, so the
    // text has to be too.
    const std::string country = Letters::Upper(region.sim.empty() ? region.address : region.sim);
    auto found = std::ranges::find(byCountry, country, &Choice::region);
    // The full text is tried first, for entries with a city. "FR PARIS" isn't listed, so it is
    // tried again as "FR". "CA HALIFAX" matches at once, while other places in CA go on to the
    // language.
    if (found == std::end(byCountry)) found = std::ranges::find(byCountry, country.substr(0, 2), &Choice::region);
    if (found != std::end(byCountry) && !DebugSettings::ignoresCountry) return std::string(found->table);
    found = std::ranges::find(byLanguage, region.language, &Choice::region);
    return found != std::end(byLanguage) ? std::string(found->table) : "songs-default";
}

void SongTable::OnRowLoaded(SongData& song) {
    if (song.File.empty()) song.File = song.Note;
    // Drawn once per load, so the dot doesn't flicker between calls. A locked song needs
    // `Recommend` and a chance of 20 in 100.
    song.hasDot =
        RecordOf(song).timesPlayed == 0 && (song.IsUnlocked() || (song.Recommend == 1 && Random::Index(100) < 20));
}

void SongTable::OnLoaded() {
    // Both hold pointers to rows of the previous load, so they have to be emptied before the new
    // rows go in.
    newSongs.clear();
    groups.clear();
    for (auto* song : Listed()) groups[song->Level].push_back(song);
    for (auto& [level, songs] : groups)
        std::ranges::sort(songs, {}, [](auto* song) { return std::pair(song->SortId, song->SongId); });
}

// Keeps the order of the table, so a `maxCount` of 1 gives the first song that fits.
template <class Fits>
SongList SongTable::Where(Fits fits, size_t maxCount) {
    SongList found;
    for (auto* song : Listed())
        if (found.size() < maxCount && fits(*song)) found.push_back(song);
    return found;
}

SongList SongTable::Listed() {
    return All([](auto& song) { return song.TabType != 1 && song.TabType != 3 && song.SongId != placeholder; });
}

SongList SongTable::ListedAndEventSongs() {
    return All([](auto& song) { return song.TabType != 1; });
}

SongData* SongTable::FindListed(int songId) { return FindIn(Listed(), &SongData::SongId, songId); }
SongData* SongTable::FindAny(int songId) { return FindIn(ListedAndEventSongs(), &SongData::SongId, songId); }
SongData* SongTable::FindBySortId(int sortId) { return FindIn(Listed(), &SongData::SortId, sortId); }
SongData* SongTable::FindByName(std::string_view name) { return FindIn(Listed(), &SongData::Name, std::string(name)); }

SongList SongTable::WithUnlockType(SongUnlockType type) {
    return Where([=](auto& song) { return song.UnlockType == type; });
}

SongList SongTable::OfTab(SongTab tab) {
    switch (tab) {
    case SongTab::Favourites: return Where([](auto& song) { return *RecordOf(song).isFavourite; });
    case SongTab::Festival: return Where([](auto& song) { return song.TabType == 2; });
    case SongTab::Hot: break;
    }
    SongList hot;
    // The hot songs follow the order of the list, and ids without a row are skipped.
    if (auto* lists = SongConfigTable::Instance().Find(TableName()))
        for (int id : ListCell::Ints(lists->HotList))
            if (auto* song = Find(id); song) hot.push_back(song);
    return hot;
}

int SongTable::CountUnlocked() {
    const PlayerNow player{.level = PlayerAccount::level};
    // Also counts songs that the player has earned by level but that aren't saved as unlocked yet.
    return int(std::ranges::count_if(
        Listed(), [&](auto* song) { return song->IsUnlocked() || player.HasEarned(TermsOf(*song)); }));
}

int SongTable::CountCrowns() {
    int crowns = 0;
    for (auto* song : Listed()) crowns += RecordOf(*song).crowns;
    return crowns;
}

SongData* SongTable::NextForVideo() {
    const SongList songs = WithUnlockType(SongUnlockType::ADUnlock);
    const auto locked = std::ranges::find_if_not(songs, &SongData::IsUnlocked);
    return locked == songs.end() ? nullptr : *locked;
}

SongData* SongTable::FirstNeedingMoreThanLevel() {
    auto songs = NeedingMoreThanLevel(1);
    return songs.empty() ? nullptr : songs.front();
}

SongList SongTable::NeedingMoreThanLevel(size_t maxCount) {
    return Where([](auto& song) { return song.UnlockType != SongUnlockType::OPEN && !song.IsUnlocked(); }, maxCount);
}

SongList SongTable::UnlockedUnplayed(size_t maxCount) {
    return Where([](auto& song) { return song.IsUnlocked() && RecordOf(song).timesPlayed == 0; }, maxCount);
}

const SongList& SongTable::RotateNewSongs() {
    if (newSongs.empty()) newSongs = Where([](auto& song) { return song.New == 1; });
    // Comes before the rotation, so an unlocked song never takes the front place.
    std::erase_if(newSongs, [](auto* song) { return song->IsUnlocked(); });
    // The first call returns the table's order, later ones move the front song to the end: A B C,
    // then B C A. The exchange stands first so that the flag is set even when the list is too
    // short to rotate.
    if (std::exchange(hasReturnedNewSongs, true) && newSongs.size() > 1)
        std::ranges::rotate(newSongs, newSongs.begin() + 1);
    return newSongs;
}

bool SongTable::LockedFirst(const SongData* one, const SongData* other) {
    auto sortKey = [](auto* song) { return std::tuple(song->IsUnlocked(), song->SortId, song->SongId); };
    return sortKey(one) < sortKey(other);
}

// Swapping the arguments reverses the whole order, so SortId and SongId run downwards too.
// Negating the result instead would make equal songs come before each other, which sorting doesn't
// allow.
bool SongTable::UnlockedFirst(const SongData* one, const SongData* other) { return LockedFirst(other, one); }

SongData* SongTable::AddOwnSong(const DIYSongRecord& record) {
    // Adding a song with the same id again updates its entry, and the returned pointer leads to
    // that entry.
    auto& song = ownSongs[record.songId];
    song.SongId = record.songId;
    song.Name = Text::Plain(record.songName);
    song.Cover = "own";
    song.Note = record.noteName;
    song.File = record.audioPath;
    song.UnlockNum = "0";
    // Makes RandomSnowflakes draw between 0 and 0.
    song.Snowflake = "0_0";
    song.HP = 1;
    song.SelfPlayAudio = 1;
    return &song;
}

SongData* SongTable::LoadOwnSong(const std::string& notePath) {
    DIYSongRecord record;
    // The file name without folder and extension names the record: "notes/tune.txt" loads "tune".
    record.Load(std::filesystem::path(notePath).stem().string());
    return AddOwnSong(record);
}

SongConfig* SongConfigTable::Find(std::string_view region) {
    auto* found = First([=](auto& lists) { return lists.Region == region; });
    // An unknown region gets the first row. An empty table gives nullptr, since `front` needs at
    // least one row.
    return found || Count() == 0 ? found : &Rows().front();
}
