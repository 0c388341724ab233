#pragma once
#include "core/Values.h"
#include "data/DIYSongRecord.h"
#include "data/DataTableBase.h"
#include "data/TableParser.h"

#include <map>

enum class SongUnlockType {
    OPEN = 0,    ///< UnlockNum: level of the player
    DIAMOND = 1, ///< price
    Always = 2,
    Try = 3,      ///< price; a video lends it for one run
    Activity = 5, ///< a festival song; price at other times
    Crowns = 6,   ///< level, crowns
    Gold = 7,     ///< price
    ADUnlock = 8, ///< one video
};

/// The lists of the home screen.
enum class SongTab { All, Hot, Favourites, Festival };

/// A row of the song table. `SongRecord` holds what the player has achieved with it.
struct SongData {
    /// How a song is played: on its usual chart, on its hard one, or round after round.
    enum Mode { Normal, Hard, Endless };

    int SongId = 0; ///< below 0: the player's own
    int SortId = 0; ///< place in the row of songs
    std::string Name;
    std::string Author;
    int CoverIndex = 0; ///< number on the card; 0 is hidden
    std::string Cover;
    int CardType = 0; ///< 0 calm, 1 drive, 2 rush
    int Level = 0;    ///< the group it belongs to
    SongUnlockType UnlockType = SongUnlockType::OPEN;
    std::string UnlockNum;
    int Reward = 0;  ///< the most diamonds that its card counts
    int TabType = 0; ///< 1 and 3 are in no list, 2 is a festival song
    int New = 0;
    int RightUpTag = 0; ///< 1: hot
    int Recommend = 0;
    std::string Note; ///< the chart
    std::string File; ///< the recording; named like the chart unless the table says otherwise
    int ExistHardLevel = 0;
    float TryStart = 0; ///< the part that a preview plays, seconds
    float TryEnd = 0;
    float BPM = 60;
    float FirstBPM = 0; ///< time of the first landing
    int HP = 0;         ///< lives; 0 is one without a heart
    int RunSpeed = 0;
    int Scene = 0; ///< a world; levels do not ask for it, for the worlds take turns
    std::string SceneBg;
    std::string Snowflake; ///< the least and the most that it gives: 3_5
    int EventUnlockNum = 0;
    std::string LeaderBoardId;
    int SelfPlayAudio = 0;
    int DoMove = 0;
    FIELDS(SongId, SortId, Name, Author, CoverIndex, Cover, CardType, Level, UnlockType, UnlockNum, Reward, TabType,
           New, RightUpTag, Recommend, Note, File, ExistHardLevel, TryStart, TryEnd, BPM, FirstBPM, HP, RunSpeed, Scene,
           SceneBg, Snowflake, EventUnlockNum, LeaderBoardId, SelfPlayAudio, DoMove)

    bool RedPoint = false; ///< a dot on its card; drawn anew with every start

    int Key() const { return SongId; }
    int GetUnlockNum(size_t i) const { return ArrayFieldParser::Price(UnlockNum, i); }
    std::string GetSceneBg() const;
    int SnowflakeNum() const; ///< drawn anew with each call

    bool IsUnLock() const;
    void SetUnLock(bool unlocked = true);

    static const char* PrizeIcon(int mode) { return mode == Endless ? "cup" : mode == Hard ? "crown" : "star"; }
};

/// What chooses the table of songs: two countries as two letters, and a language by its English name.
struct SongRegion {
    std::string sim;     ///< of the phone card, if there is one
    std::string address; ///< of the network
    std::string language = "English";
};

using SongList = std::vector<SongData*>;

/// The catalogue, and the player's own songs beside it.
class SongTable final : public DataTableBase<SongData, SongTable> {
public:
    static Value<SongRegion> Region;            ///< known before the songs are read
    static Stored<bool> UseReloadSongDataTable; ///< a developer's choice of the table
    static Stored<std::string> ReloadSongDataTableName;

    std::string TableName() const override;
    static std::string TableNameFor(const SongRegion& region);

    SongList Listed();            ///< what lists show
    SongList ListedAndFestival(); ///< and songs that only events give
    SongData* GetSongBySongId(int songId);
    SongData* OfAnyKind(int songId);
    SongData* GetSongBySortId(int sortId);
    SongData* GetSongByName(std::string_view name);
    SongList GetSongsByType(SongUnlockType type);
    SongList GetTabSongs(SongTab type);
    const std::map<int, SongList>& Groups() const { return mSongGroups; } ///< in the order of SortId

    int OpenCount();
    int GetCrownsNum();             ///< won on all songs
    SongData* FirstLockedByVideo(); ///< the first that a video opens
    SongData* FirstLockedButByLevel();
    SongList LockedButByLevel(size_t count);
    SongList OpenNeverPlayed(size_t MaxNum); ///< open and never played
    const SongList& GetNewSong();            ///< with each call the next one comes first

    static bool LockedFirst(const SongData* one, const SongData* other);
    static bool OpenFirst(const SongData* one, const SongData* other); ///< the other way round, last ones first

    SongData* CreateOneDIYData(const DIYSongRecord& record);
    SongData* GetOneDIYData(const std::string& notePath); ///< by the file of its chart

protected:
    void OnRowLoaded(SongData& song) override;
    void OnLoaded() override;

private:
    /// Songs that lists show, at most so many.
    template <class Fits>
    SongList Where(Fits fits, size_t most = -1);

    std::map<int, SongList> mSongGroups;
    std::map<int, SongData> ownSongs;
    SongList newSongs;
    bool newSongsServed = false;
};

/// The hot songs of each table of songs.
struct SongConfig {
    std::string Region; ///< the name of that table
    std::string HotList;
    FIELDS(Region, HotList)

    int Key() const { return 0; }
};

class SongConfigTable final : public DataTableBase<SongConfig, SongConfigTable> {
public:
    std::string TableName() const override { return "song-lists"; }
    SongConfig* GetItem(std::string_view region); ///< the first one serves all others
};
