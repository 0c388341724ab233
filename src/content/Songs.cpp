/*
 * Answers questions about the listed songs by going through them in table order and testing their
 * terms, records and whether they are unlocked. Earned songs are first collected against a
 * snapshot of the player and then unlocked together. The search for a new song and the mark that
 * it was seen share `levelSeen`: one looks above it, the other raises it to the player's level.
 */
#include "content/Songs.h"

#include "content/DailySongs.h"
#include "content/Festival.h"
#include "content/SongOffer.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/WeaponTable.h"

namespace {

constexpr int defaultSong = 1007; ///< for players who haven't played yet

/// The player has seen the new songs of all player levels up to this one.
STORED(int, levelSeen, "LevelOfNewSongs", [] { return PlayerAccount::defaults->Level; });

/// Returns the first song in the table for which `fits` is true, or nullptr.
template <class Fits>
SongData* First(Fits fits) {
    for (auto* song : SongTable::Instance().Listed())
        if (fits(*song)) return song;
    return nullptr;
}

} // namespace

namespace Songs {

// Tries the last song, then the default one, then the first in the list, and returns 0 if the list
// is empty. The player's own songs don't count as a song of the game.
int LastGameSong() {
    auto& songs = SongTable::Instance();
    if (songs.Contains(lastPlayed)) return lastPlayed;
    if (songs.Contains(defaultSong)) return defaultSong;
    auto* any = First([](auto&) { return true; });
    return any ? any->SongId : 0;
}

bool IsOpen(const SongData& song) { return song.IsUnlocked() || DailySongs::IsFree(song.SongId); }

SongData* NextUnlocked(const SongData* song) {
    // Without a song, the search starts after `SortId` 1. `First` goes by table order, so this is
    // the nearest later song only while the list is sorted by `SortId`.
    int sortId = song ? song->SortId : 1;
    auto* next = First([=](auto& other) { return other.SortId > sortId && other.IsUnlocked(); });
    return next ? next : SongTable::Instance().FindBySortId(1);
}

SongData* NextLocked(int sortId) {
    return First([=](auto& song) { return song.SortId > sortId && !song.IsUnlocked(); });
}

SongList EarnedBy(const PlayerNow& player) {
    SongList earned = SongTable::Instance().Listed();
    std::erase_if(earned, [&](auto* song) { return song->IsUnlocked() || !player.HasEarned(TermsOf(*song)); });
    return earned;
}

void UnlockEarned() {
    const SongList earned = EarnedBy({.level = PlayerAccount::level,
                                      .crowns = SongTable::Instance().CountCrowns(),
                                      .snowflakes = PlayerAccount::snowflakes,
                                      .isFestival = Festival::IsOn()});
    for (auto* song : earned) song->SetUnlocked();
    // The message is sent once for all songs, and not at all if nothing was unlocked.
    if (!earned.empty()) Messages::UnlockSongUI();
}

int GroupAtLevel(int level) {
    int group = 1;
    // Each match replaces the one before, so the last one in the table counts. If levels 2, 5 and
    // 9 unlock songs of groups 1, 2 and 3, player level 6 gives group 2. `terms.level` is a player
    // level, while `song->Level` is the group.
    for (auto* song : SongTable::Instance().Listed())
        if (const Terms terms = TermsOf(*song); terms.comesWithLevel() && terms.level <= level) group = song->Level;
    return group;
}

std::optional<Reward> GiftAfterRun() {
    // The order matters: 4013 is offered before 4004. A ball that isn't in the table is passed
    // over.
    for (const int ball : {4013, 4004})
        if (auto* row = WeaponTable::Instance().Find(ball); row && !row->IsUnlocked())
            return Reward{.kind = Reward::Ball, .id = ball};
    // The search is for a `SortId` above 1, so the song with `SortId` 1 is never the gift.
    const auto* song = NextLocked(1);
    return song ? std::optional(Reward{.kind = Reward::Song, .id = song->SongId}) : std::nullopt;
}

SongData* NewFromLevel() {
    SongData* newest = nullptr;
    int newestLevel = levelSeen;
    for (auto* song : SongTable::Instance().Listed()) {
        const Terms terms = TermsOf(*song);
        // `newestLevel` starts at the level last seen and rises with each find, and on a tie the
        // earlier song stays. With 4 seen, player level 9 and songs for levels 5, 8, 8 and 12, the
        // first song of level 8 is returned.
        if (!terms.comesWithLevel() || terms.level > PlayerAccount::level || terms.level <= newestLevel) continue;
        // This test comes before `newestLevel` changes, so a song that was already played can't
        // hide an unplayed one of a lower level.
        if (RecordOf(*song).timesPlayed > 0) continue;
        newest = song;
        newestLevel = terms.level;
    }
    return newest;
}

void MarkNewAsSeen() { levelSeen = *PlayerAccount::level; }

bool IsNew(const SongData& song) {
    if (RecordOf(song).timesPlayed > 0) return false;
    const Terms terms = TermsOf(song);
    // Songs for the level at which players start don't count as new, because nobody had to gain a
    // level for them.
    const bool isFromLevel = terms.comesWithLevel() && terms.level > PlayerAccount::defaults->Level;
    return song.New == 1 || (isFromLevel && song.IsUnlocked());
}

SongList Affordable() {
    SongList affordable = SongTable::Instance().Listed();
    std::erase_if(affordable, [](auto* song) {
        const auto offer = OfferOf(*song);
        const bool isForFestival = offer.terms.snowflakes > 0; // during the festival, snowflakes unlock these
        // Unlocked songs and today's free ones drop out here as well, because their way is `Use`.
        return offer.way != Way::Buy || isForFestival || offer.terms.price > PlayerAccount::diamonds;
    });
    return affordable;
}

} // namespace Songs
