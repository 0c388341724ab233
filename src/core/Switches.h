#pragma once
#include "engine/base/Fields.h"

#include <filesystem>
#include <string>

/// What the game has, and what it leaves out. These hold, unless a file remote.json in the player's folder, or the
/// workshop, says otherwise.
struct Switches {
    bool prizeCardFeature = false;      ///< every run fills a card that gives songs, balls or diamonds
    bool ISCopyTableChannel = true;     ///< without it three questions about taste come before the first song
    bool needInsertCard = false;        ///< a ball stands among the songs of the first group
    bool ratingFeature = false;         ///< home asks for a rating; needs an address
    bool DailyPush = false;             ///< two reminders a day
    bool returningPlayerFeature = true; ///< who comes back after a week is greeted
    bool diyFeature = true;             ///< the player's own music
    bool shopFeature = true;
    bool StarTaskFeature = true;
    bool endlessFeature = true;
    bool DiscoverBall = true;  ///< balls that are found on the road
    bool SongDataTable = true; ///< regions have tables of their own
    bool LeaderboardFeature = true;
    bool EventLog = true;           ///< what happens is written down in events.log, which stays on this computer
    bool LimitFrameSwitch = false;  ///< weak computers draw 30 pictures a second
    bool VersionCheck = false;      ///< asks the content server for a newer version of the game; needs addressShop
    bool hasUnlockAllSongs = false; ///< every song is open
    bool hasUnlockAllItems = false; ///< everything in the shop is the player's

    // ads for the game's own songs and balls, unless a network is plugged in (services/AdsManager.h)
    bool HasInGameADS = false;      ///< a card while a level loads
    bool BannerAdShow = false;      ///< a banner below the pause window
    bool Ad_Show_BackMain = false;  ///< an interstitial between a result and home
    bool Ad_Show_SwitchTab = false; ///< an interstitial before the shop and the settings
    bool OffOpenAD = true;          ///< false: an interstitial when players come back to the game

    std::string Xmas_Over_Time; ///< 2026_12_26_23_59_59: the festival's last moment, if not that of every year
    int Xmas_Triple_Snowflake = 0;

    // pages on the web; without one there is no way there
    std::string addressShop, addressPrivacy, addressTerms, addressConsent;

    // what the game asks by itself when it starts; without one it opens no connection
    std::string addressContent; ///< newer tables, songs and covers (docs/serving-songs.md)
    std::string addressCountry; ///< {"country": "TW"}: where the player is, for songs of his region
    FIELDS(prizeCardFeature, ISCopyTableChannel, needInsertCard, ratingFeature, DailyPush, returningPlayerFeature,
           diyFeature, shopFeature, StarTaskFeature, endlessFeature, DiscoverBall, SongDataTable, LeaderboardFeature,
           EventLog, LimitFrameSwitch, VersionCheck, hasUnlockAllSongs, hasUnlockAllItems, HasInGameADS, BannerAdShow,
           Ad_Show_BackMain, Ad_Show_SwitchTab, OffOpenAD, Xmas_Over_Time, Xmas_Triple_Snowflake, addressShop,
           addressPrivacy, addressTerms, addressConsent, addressContent, addressCountry)

    static Switches& Now();
    /// A content server has a say in the festival alone, and where the player's own file is silent.
    static void Hear(const std::filesystem::path& served);
};
