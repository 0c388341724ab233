#pragma once
#include "core/Values.h"
#include "data/DIYSongRecord.h"
#include "data/DataTableBase.h"
#include "data/TableParser.h"

#include <map>

/// How players unlock a song, and what the column `UnlockNum` holds for it.
enum class SongUnlockType {
    OPEN = 0,    ///< UnlockNum: player level
    DIAMOND = 1, ///< UnlockNum: price
    Always = 2,
    Try = 3,      ///< UnlockNum: price; players can also watch a video to borrow it for one run
    Activity = 5, ///< a festival song; UnlockNum: price at other times
    Crowns = 6,   ///< UnlockNum: player level and crowns
    Gold = 7,     ///< UnlockNum: price
    ADUnlock = 8, ///< one video unlocks it
};

/// The lists of the home screen, apart from the one with all songs.
enum class SongTab { Hot, Favourites, Festival };

/// A row of the song table. `SongRecord` holds what the player has achieved with it.
struct SongData {
    /// How a song is played: on its normal chart, on its hard one, or in endless rounds.
    enum Mode { Normal, Hard, Endless };

    int SongId = 0; ///< below 0: the player's own
    int SortId = 0; ///< position among the songs
    std::string Name;
    std::string Author;
    int CoverIndex = 0; ///< number on the card; 0: none
    std::string Cover;
    int CardType = 0; ///< 0 calm, 1 drive, 2 rush
    int Level = 0;    ///< number of its group
    SongUnlockType UnlockType = SongUnlockType::OPEN;
    std::string UnlockNum;
    int Reward = 0;         ///< the most diamonds that its card can show
    int TabType = 0;        ///< 1 and 3: not in lists; 2: a festival song
    int New = 0;            ///< 1: new in the game
    int RightUpTag = 0;     ///< 1: marked as hot while it is locked
    int Recommend = 0;      ///< 1: preferred in suggestions and as a free song
    std::string Note;       ///< name of the chart
    std::string File;       ///< the recording; same as `Note` if the cell is empty
    int ExistHardLevel = 0; ///< 1: has a hard road
    float TryStart = 0;     ///< start and end of the preview, in seconds
    float TryEnd = 0;
    float BPM = 60;
    float FirstBPM = 0;     ///< seconds until the first beat
    int HP = 0;             ///< lives; 0 counts as 1
    std::string SceneBg;    ///< its evening sky (flow/SongSky.h)
    std::string Snowflake;  ///< fewest and most snowflakes that players get for a run: 3_5
    int EventUnlockNum = 0; ///< snowflakes that unlock it during the festival
    int SelfPlayAudio = 0;  ///< 1: landings make sounds
    int DoMove = 0;         ///< 0: the ball steers itself onto tilted blocks
    FIELDS(SongId, SortId, Name, Author, CoverIndex, Cover, CardType, Level, UnlockType, UnlockNum, Reward, TabType,
           New, RightUpTag, Recommend, Note, File, ExistHardLevel, TryStart, TryEnd, BPM, FirstBPM, HP, SceneBg,
           Snowflake, EventUnlockNum, SelfPlayAudio, DoMove)

    bool hasDot = false; ///< its card has a dot, which points out a song that the player hasn't played

    int Key() const { return SongId; }
    int UnlockNumber(size_t i) const { return ListCell::NumberAt(UnlockNum, i); }
    /// Returns `SceneBg`. If it is empty, returns a name made from `Note` for the first 39 songs.
    std::string Background() const;
    int RandomSnowflakes() const; ///< returns a number within the limits of `Snowflake`

    bool IsUnlocked() const;
    /// Also counts the stars that the player won while the song was only free for a day.
    void SetUnlocked(bool isUnlocked = true) const;

    static const char* PrizeIcon(Mode mode) { return mode == Endless ? "cup" : mode == Hard ? "crown" : "star"; }
};

/// Decides which table of songs the player gets. Countries are two-letter codes, and languages have their English
/// names.
struct SongRegion {
    std::string sim; ///< not used yet: country of the SIM card, on phones
    /// Country found online, with or without a city (CA HALIFAX). Otherwise the country in the computer's settings.
    std::string address;
    std::string language = "English";
};

using SongList = std::vector<SongData*>;

/// The game's songs, and the player's own.
class SongTable final : public DataTableBase<SongData, SongTable> {
public:
    static Value<SongRegion> playerRegion; ///< set this before the songs are read
    static Stored<bool> hasChosenTable;    ///< true: a developer has chosen the table below
    static Stored<std::string> chosenTable;

    std::string TableName() const override;
    static std::string TableNameFor(const SongRegion& region);

    SongList Listed();              ///< songs that appear in lists
    SongList ListedAndEventSongs(); ///< also songs with TabType 3, which players only get from events

    // These functions log an error if there is no such song.
    SongData* FindListed(int songId);
    SongData* FindAny(int songId); ///< not used yet
    SongData* FindBySortId(int sortId);
    SongData* FindByName(std::string_view name); ///< not used yet

    SongList WithUnlockType(SongUnlockType type);
    SongList OfTab(SongTab tab);
    const std::map<int, SongList>& Groups() const { return groups; } ///< by `Level`; each group is sorted by SortId

    int CountUnlocked(); ///< also counts songs that the player's level has earned
    int CountCrowns();
    SongData* NextForVideo(); ///< returns the first locked song that a video unlocks
    /// Returns locked songs that take more than a player level, such as diamonds or a video.
    SongList NeedingMoreThanLevel(size_t maxCount);
    SongData* FirstNeedingMoreThanLevel(); ///< not used yet
    SongList UnlockedUnplayed(size_t maxCount);
    /// Returns the new songs that are still locked. Each call puts another one first.
    const SongList& RotateNewSongs();

    static bool LockedFirst(const SongData* one, const SongData* other);   ///< not used yet
    static bool UnlockedFirst(const SongData* one, const SongData* other); ///< not used yet

    SongData* AddOwnSong(const DIYSongRecord& record);
    /// Reads the record of the song whose chart is in this file, and adds the song.
    SongData* LoadOwnSong(const std::string& notePath);

protected:
    void OnRowLoaded(SongData& song) override;
    void OnLoaded() override;

private:
    /// Returns the listed songs for which `fits` is true, at most `maxCount`.
    template <class Fits>
    SongList Where(Fits fits, size_t maxCount = -1);

    std::map<int, SongList> groups;
    std::map<int, SongData> ownSongs;
    SongList newSongs;
    bool hasReturnedNewSongs = false;
};

/// The hot songs in one of the song tables.
struct SongConfig {
    std::string Region;  ///< name of the song table
    std::string HotList; ///< ids of songs, separated by `|`
    FIELDS(Region, HotList)

    int Key() const { return 0; }
};

class SongConfigTable final : public DataTableBase<SongConfig, SongConfigTable> {
public:
    std::string TableName() const override { return "song-lists"; }
    SongConfig* Find(std::string_view region); ///< returns the first row for an unknown region
};
