#pragma once
#include "engine/base/Fields.h"

#include <filesystem>
#include <string>

/// Turns parts of the game on and off, and holds its web addresses. The workshop can change these defaults, and so can
/// the file remote.json in the player's folder. There, a number above 0 also turns a switch on.
struct Switches {
    bool prizeCardFeature = false;      ///< landings fill a card that holds songs, balls or diamonds
    bool ISCopyTableChannel = true;     ///< false: new players choose their music, and learn to keep a finger down
    bool needInsertCard = false;        ///< shows a ball among the songs of the first group
    bool ratingFeature = false;         ///< home and the settings ask for a rating; needs addressShop
    bool DailyPush = false;             ///< shows two reminders a day
    bool returningPlayerFeature = true; ///< greets players who come back after a week
    bool diyFeature = true;             ///< players can add their own music
    bool shopFeature = true;
    bool StarTaskFeature = true;
    bool endlessFeature = true;
    bool DiscoverBall = true;  ///< players can find balls on the road
    bool SongDataTable = true; ///< regions have their own tables of songs
    bool LeaderboardFeature = true;
    bool EventLog = true;          ///< writes events.log, which stays on this computer
    bool LimitFrameSwitch = false; ///< draws only every second frame on computers with less than 4 GB of memory
    bool VersionCheck = false;     ///< asks the content server for a newer version of the game; needs addressShop
    bool hasUnlockAllSongs = false;
    bool hasUnlockAllItems = false; ///< unlocks everything in the shop

    // ads for the game's own songs and balls, unless a network is plugged in (services/AdsManager.h)
    bool HasInGameADS = false;      ///< a card on the loading screen
    bool BannerAdShow = false;      ///< a banner below the pause window
    bool Ad_Show_BackMain = false;  ///< an interstitial between a result and home
    bool Ad_Show_SwitchTab = false; ///< an interstitial before the shop and the settings
    bool OffOpenAD = true;          ///< false: an interstitial when players start the game or come back to it

    std::string Xmas_Over_Time;    ///< when the festival ends, such as 2026_12_26_23_59_59; empty: after 26 December
    int Xmas_Triple_Snowflake = 0; ///< 1: players get three times as many snowflakes for a run

    // web pages; buttons without an address are hidden
    std::string addressShop, addressPrivacy, addressTerms, addressConsent;

    // servers; the game only contacts those that have an address
    std::string addressContent; ///< newer tables, songs and covers (docs/serving-songs.md)
    std::string addressCountry; ///< returns the player's country, which decides their songs: {"country": "TW"}
    FIELDS(prizeCardFeature, ISCopyTableChannel, needInsertCard, ratingFeature, DailyPush, returningPlayerFeature,
           diyFeature, shopFeature, StarTaskFeature, endlessFeature, DiscoverBall, SongDataTable, LeaderboardFeature,
           EventLog, LimitFrameSwitch, VersionCheck, hasUnlockAllSongs, hasUnlockAllItems, HasInGameADS, BannerAdShow,
           Ad_Show_BackMain, Ad_Show_SwitchTab, OffOpenAD, Xmas_Over_Time, Xmas_Triple_Snowflake, addressShop,
           addressPrivacy, addressTerms, addressConsent, addressContent, addressCountry)

    static Switches& Now();
    /// Reads switches from the content server. It can only change the festival, and the player's own file takes
    /// precedence.
    static void ReadServed(const std::filesystem::path& served);
};
