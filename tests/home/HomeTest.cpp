/*
 * Plays through the home screen as a player would and checks what it shows, plays, sells and
 * remembers. ComeHome() starts the game without the tutorial, after an optional step that sets the
 * clock, the account or the records. The tests then tap, swipe or scroll, let frames pass with
 * Wait() or WaitUntil(), and read the windows and the account. Since clock, account and records
 * are shared by the whole game, a test can also change them while home is open and check that the
 * screen follows.
 */
#include "content/DailySongs.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/Messages.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "engine/base/Numbers.h"
#include "engine/input/Input.h"
#include "engine/object/Scenes.h"
#include "engine/sound/Sound.h"
#include "events/OriginalRewardWnd.h"
#include "flow/GameFlowManager.h"
#include "flow/SongPreview.h"
#include "flow/SongStarter.h"
#include "flow/UISongItem.h"
#include "home/DIYSearchWnd.h"
#include "home/DIYSongRows.h"
#include "home/GoldFillPopWnd.h"
#include "home/HardSongWnds.h"
#include "home/LevelUpWnd.h"
#include "home/ListRows.h"
#include "home/MainUIWnd.h"
#include "home/SearchWnd.h"
#include "home/SongMaker.h"
#include "home/UIInsertItem.h"
#include "home/UIMainMenu.h"
#include "level_ui/PrepareWnd.h"
#include "music/AudioManager.h"
#include "music/DIYSongImporter.h"
#include "music/HomeMusic.h"
#include "services/Video.h"
#include "shop/GemNotEnoughWnd.h"
#include "support/DrumSong.h"
#include "support/Play.h"
#include "ui/ComWeapon.h"
#include "ui/ThemeImage.h"
#include "ui/UIBackToTop.h"
#include "ui/UIResourceBar.h"

namespace {

struct Home : Play {
    // Looked up anew on each call, so that tests need not hold on to a window across a trip to a
    // level.
    static Ref<MainUIWnd> home() { return MainUIWnd::Instance(); }
    // Dereferences the result at once, so the id must belong to a listed song.
    static SongData& Song(int id) { return *SongTable::Instance().FindListed(id); }

    // `prepare` runs last inside Start, so it can override the defaults set here, and what it sets
    // is in place before a test touches the home screen.
    void ComeHome(const std::function<void()>& prepare = {}) {
        Start([&] {
            Tutorial::Skip();
            PrefsStore::SetInt("WelldoneOrNewbiesReward", 7); // the first gifts have been taken
            if (prepare) prepare();
        });
        ASSERT_TRUE(home());
        Wait(0.5f);
    }
    // Enters a level and leaves it again without starting or finishing a run, so song 1001 counts
    // as looked at, not as played. Both waits also require that no change of scene is under way,
    // because home or the level may already exist while the change is still going on.
    void PlayAndComeBack() {
        ASSERT_TRUE(GameFlowManager::EnterGame({.song = &Song(1001)}));
        ASSERT_TRUE(WaitUntil([] { return Scenes::IsLoaded("level") && !GameFlowManager::IsLeaving(); }, 10));
        ASSERT_TRUE(GameFlowManager::GoHome());
        ASSERT_TRUE(WaitUntil([] { return home() && !GameFlowManager::IsLeaving(); }, 10));
        Wait(0.5f);
    }
    /// Swipes from the middle of a control. `distance` is in pixels.
    static void Swipe(const Control& control, vec2 distance) {
        const vec2 place = Canvas::ToPixels(control.rect().inCanvas().middle());
        Input::Feed({.kind = InputEvent::Press, .finger = 1, .position = place});
        // Spreads the way over five frames, so the control sees a drag and not a jump: a distance
        // of -200 arrives as -40, -80, -120, -160 and -200 from the place of the press.
        for (int i = 1; i <= 5; ++i) {
            Step();
            Input::Feed({.kind = InputEvent::Move, .finger = 1, .position = place + distance * (float(i) / 5)});
        }
        Step();
        Input::Feed({.kind = InputEvent::Release, .finger = 1, .position = place + distance});
        Wait(1.5f);
    }
    // Finds the card of a song among those that are shown. The result is empty if the song is
    // scrolled out of view, so scroll to it first.
    static Ref<UISongItem> CardOf(int song) {
        for (auto& card : home()->allSongs->object().AllBelow<UISongItem>())
            if (card->song()->SongId == song && card->isShown()) return card;
        return {};
    }
};

TEST_F(Home, RemembersItsPlaceUntilADoubleTapScrollsUp) {
    ComeHome();
    // Position runs against the offset: 0 is the far end of the list, where a later group's
    // colours must be shown.
    home()->allSongs->scroll().SetPosition(0);
    Wait(0.2f);
    EXPECT_GT(ThemeImage::shownGroup, 0) << "home still has the colours of the first group";
    home()->allSongs->scroll().offset = 1800;
    PlayAndComeBack();
    EXPECT_FLOAT_EQ(1800, home()->allSongs->scroll().offset);

    auto& songs = *UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->toggles[0];
    Tap(songs);
    // After 0.6 seconds the second tap no longer makes a double tap with the first. The third
    // follows the second without a wait and completes one.
    Wait(0.6f);
    Tap(songs);
    EXPECT_FLOAT_EQ(1800, home()->allSongs->scroll().offset) << "the taps were too far apart";
    Tap(songs);
    Wait(1);
    EXPECT_NEAR(0, home()->allSongs->scroll().offset, 1);

    Tap(*home()->tabMenus->GetToggle(1));
    PlayAndComeBack();
    EXPECT_TRUE(home()->hotSongsPage->isActive());
    EXPECT_FALSE(home()->allSongsPage->isActive());
}

// At each of three scroll offsets the tabs are pressed in turn, ending with the one that was open
// at first. The lower edge of the tab bar may move by no more than one unit, whichever page is
// shown.
TEST_F(Home, KeepsItsTabsInPlaceWhenOneIsPressed) {
    ComeHome();
    const auto tabs = home()->tabMenus;
    const auto height = [&] { return tabs->rect().inCanvas().low.y; };
    for (const float offset : {1800.0f, 150.0f, 0.0f}) {
        home()->allSongs->scroll().offset = offset;
        Wait(0.2f);
        const float before = height();
        for (const int tab : {MainUIWnd::Hot, MainUIWnd::Favourites, MainUIWnd::All}) {
            Tap(*tabs->GetToggle(tab));
            Wait(1);
            EXPECT_NEAR(before, height(), 1) << "tab " << tab << " from " << offset;
        }
    }
}

TEST_F(Home, ScrollsWithTheWheelAnywhereOnThePage) {
    ComeHome();
    const ScrollRect& list = home()->allSongs->scroll();
    // Neither control is part of the list itself, yet turning the wheel over it has to scroll the
    // list.
    for (auto& control : std::vector<Ref<Control>>{home()->songCard, home()->btnSearch}) {
        const float before = list.offset;
        TurnWheelOn(*control);
        EXPECT_GT(list.offset, before) << control->object().name;
    }
}

TEST_F(Home, IgnoresPressesWhileAGiftOpens) {
    ComeHome();
    // Takes back the mark that ComeHome() set, so the gift is due again. The higher songsPlayed
    // lets another greeting open, and the new level waits behind the gift.
    PrefsStore::SetInt("WelldoneOrNewbiesReward", 0);
    Counters::resultsShown = 1;
    ++songsPlayed;
    PlayerAccount::hasNewLevel = true;
    ASSERT_TRUE(GameFlowManager::GoHome());
    Wait(0.5f);
    Tap(*home()->btnPlay);
    EXPECT_FALSE(GameFlowManager::IsLeaving()) << "left home just before the gift opened";
    const auto gift = [] { return OriginalRewardWnd::Instance(); };
    ASSERT_TRUE(WaitUntil([&] { return bool(gift()); }, 3));
    // The gift takes two choices. After the first its close button is still hidden, and only after
    // the second can the window be closed.
    const auto choose = [&] { Tap(*gift()->icon[0]->Below<RewardIconItem>()->btnTake); };
    Wait(0.5f);
    choose();
    EXPECT_FALSE(gift()->btnClose->isShown());
    Wait(0.5f);
    choose();
    EXPECT_TRUE(gift()->btnClose->isShown());
    EXPECT_TRUE(PlayerAccount::hasNewLevel);
    Wait(0.5f);
    Tap(*gift()->btnClose);
    EXPECT_FALSE(PlayerAccount::hasNewLevel) << "home announces the level after the gift";
}

TEST_F(Home, UpdatesTheDiamondCounter) {
    ComeHome();
    const auto shownDiamonds = [] { return UIRoot::Instance().ResourceBar()->Get<UIResourceBar>()->gems->count->text; };
    PlayAndComeBack();
    // Changed on the account without sending Messages::UpdateResource, so the counter has to
    // notice the new value by itself, and still do so after a trip to a level.
    PlayerAccount::diamonds += 45;
    Wait(1);
    EXPECT_EQ(Numbers::Text(*PlayerAccount::diamonds), shownDiamonds());
}

// Two greetings are due at once. The one for the new level opens first, and the offer stays away
// after it is closed and also after a trip to a level. It opens once songsPlayed has gone up and
// the player comes home again.
TEST_F(Home, OpensOneGreetingAndPlaysTheUnlockedSong) {
    ComeHome([] {
        PlayerAccount::level = 2;
        PlayerAccount::diamonds = 5000; // an offer is due as well
    });
    ASSERT_TRUE(WaitUntil([] { return bool(LevelUpWnd::Instance()); }, 3));
    Wait(2);
    EXPECT_EQ(SongPreview::State::Playing, SongPreview::Instance().StateOf(Song(1013)));
    EXPECT_FALSE(WindowRegistry::Find("GoldFillPopWnd"));
    Tap(*LevelUpWnd::Instance()->btnClose);
    Wait(4);
    EXPECT_EQ(-1, AudioManager::Instance().previewId) << "the preview ends with its window";
    EXPECT_FALSE(WindowRegistry::Find("GoldFillPopWnd")) << "only one greeting opens at a time";
    PlayAndComeBack();
    Wait(2);
    EXPECT_FALSE(WindowRegistry::Find("GoldFillPopWnd")) << "no song has been finished since";
    ++songsPlayed;
    PlayAndComeBack();
    EXPECT_TRUE(WaitUntil([] { return bool(WindowRegistry::Find("GoldFillPopWnd")); }, 3));
}

TEST_F(Home, SongsThatAreTooExpensiveHaveNoDot) {
    ComeHome();
    SongData& song = Song(1005); // costs 1,800 diamonds
    song.hasDot = true;
    // Serves as a visible card for the check; Show() puts song 1005 on it.
    auto card = CardOf(1007);
    // 568 is too little and 1,800 is exactly the price, so a balance equal to the price has to
    // count as enough. hasDot stays true throughout, which leaves the balance to decide.
    for (const int diamonds : {568, 1800}) {
        PlayerAccount::diamonds = diamonds;
        card->Show(song);
        EXPECT_EQ(diamonds == 1800, card->dot->isActive()) << diamonds;
    }
}

TEST_F(Home, EndsAPreviewWhenItsCardScrollsAway) {
    ComeHome();
    auto card = CardOf(1007);
    ASSERT_TRUE(card);
    Tap(*card->btnPreview);
    ASSERT_TRUE(WaitUntil([] { return AudioManager::Instance().previewId == 1007; }, 5));
    // Far enough to take the card out of view. A previewId of -1 means that no preview is playing.
    home()->allSongs->scroll().offset = 1500;
    Wait(1);
    EXPECT_EQ(-1, AudioManager::Instance().previewId);
}

TEST_F(Home, ContinuesItsMusicAfterAVideo) {
    ComeHome();
    Tap(*CardOf(1007)->btnPreview);
    ASSERT_TRUE(WaitUntil([] { return AudioManager::Instance().previewId == 1007; }, 5));
    // The video is asked for while a preview plays. Afterwards the preview must be over and home's
    // own music back. The sound output is measured as well, because isOn alone would not show that
    // anything can be heard.
    Video::Ask(*home(), RewardAdType::FreeDiamonds, "test", {.pay = [] {}});
    Wait(8);
    EXPECT_FALSE(WindowRegistry::Find("RewardBreakWnd"));
    EXPECT_TRUE(HomeMusic::isOn);
    EXPECT_EQ(-1, AudioManager::Instance().previewId);
    EXPECT_GT(std::ranges::max(Sound::LastOutput()), 0.001f) << "silence";
}

TEST_F(Home, SellsASongThatItAlsoLends) {
    ComeHome();
    Wait(1);
    PlayerAccount::diamonds = 3000;
    Messages::UpdateResource();
    Ref<UISongItem> card;
    // Looks for the song in steps of 600, since CardOf() finds a card only while it is shown.
    for (float place = 0; !card && place < 6000; place += 600) {
        home()->allSongs->scroll().offset = place;
        Wait(0.1f);
        card = CardOf(1015);
    }
    ASSERT_TRUE(card);
    EXPECT_TRUE(card->btnBorrow->isShown() && card->btnUnlock->isShown());
    Tap(*card->title);
    const auto details = GemNotEnoughWnd::Instance();
    ASSERT_TRUE(details) << "a tap next to the price must show the offer";
    EXPECT_EQ("2,700", details->btnBuy->text);
    Wait(1);
    Tap(*details->btnCancel);
    EXPECT_EQ(3000, PlayerAccount::diamonds);
    Wait(1);
    // The price button buys without asking again: 3,000 - 2,700 leaves 300, the song is unlocked
    // and the game sets off from home. Cancelling the offer before cost nothing.
    Tap(*card->btnUnlock);
    EXPECT_EQ(300, PlayerAccount::diamonds);
    EXPECT_TRUE(Song(1015).IsUnlocked());
    EXPECT_TRUE(GameFlowManager::IsLeaving());
}

TEST_F(Home, ShowsAVideoOnlyIfItsButtonIsTapped) {
    ComeHome();
    auto search = SearchWnd::Open();
    search->input->Set("shadow");
    Wait(1);
    const auto card = search->object().Below<UISongItem>();
    ASSERT_TRUE(card && card->song()->SongId == 1020);
    // A tap on the title starts the preview and requests no video; that is left to the unlock
    // button.
    Tap(*card->title);
    EXPECT_EQ(0, PlayerAccount::videosRequested);
    EXPECT_EQ(1020, AudioManager::Instance().previewId);
    Tap(*card->btnUnlock);
    EXPECT_EQ(1, PlayerAccount::videosRequested);
}

TEST_F(Home, SellsASongOnlyIfThePriceIsTapped) {
    ComeHome([] { PlayerAccount::diamonds = 1300; });
    auto offer = GoldFillPopWnd::Open();
    Wait(1);
    auto card = offer->list->object().Below<UISongItem>();
    ASSERT_TRUE(card);
    Tap(*card->title);
    auto details = GemNotEnoughWnd::Instance();
    ASSERT_TRUE(details) << "a tap next to the price must show the offer";
    EXPECT_EQ(1300, PlayerAccount::diamonds);
    Wait(1);
    Tap(*details->btnCancel);
    Wait(1);
    // Only this tap pays: 1,300 falls to 100, so the song costs 1,200. The tap on the title before
    // it opened the details and left the balance alone.
    Tap(*card->btnUnlock);
    EXPECT_EQ(100, PlayerAccount::diamonds);
}

TEST_F(Home, OffersTwoNewFreeSongsEachDay) {
    ComeHome([] { Calendar::Set(Calendar::At(2027, 3, 1, 20)); });
    // Holds the pair of the day before. It starts empty, so the first day is compared with
    // nothing, and a song may return after a day's pause.
    SongList before;
    for (int day = 2; day <= 11; ++day) {
        Calendar::Set(Calendar::At(2027, 3, day, 22, 0, 1)); // the day changes while the home screen is open
        Wait(0.2f);
        const SongList free = DailySongs::Today();
        ASSERT_EQ(2u, free.size()) << day;
        for (auto* song : free) EXPECT_EQ(0, std::ranges::count(before, song)) << day << song->Name;
        home()->allSongs->scroll().offset = 500;
        Wait(0.1f);
        auto card = CardOf(free[0]->SongId);
        ASSERT_TRUE(card) << day;
        // The clock stands at 22:00:01, which leaves 1:59:59 until midnight, when the next pair
        // takes over.
        EXPECT_THAT(card->missing->text, testing::HasSubstr(" 1:59:59")) << day;
        before = free;
    }
}

TEST_F(Home, HasABackToTopButtonDuringTheFestival) {
    // November shows no button and December does. Each month starts the game anew, as the clock is
    // set before home opens.
    for (const int month : {11, 12}) {
        ComeHome([=] { Calendar::Set(Calendar::At(2026, month, 10, 12)); });
        Wait(1);
        WindowRegistry::CloseAll({"MainUIWnd"}); // closes the festival's invitation
        home()->allSongs->scroll().offset = 2500;
        Wait(0.2f);
        const auto back = home()->backToTop->Get<UIBackToTop>()->btnToTop;
        EXPECT_EQ(month == 12, back->isShown());
        if (month == 12) Tap(*back);
    }
    // The loop ended with December, so this checks the scroll that its tap on the button began at
    // 2,500.
    Wait(1);
    EXPECT_NEAR(0, home()->allSongs->scroll().offset, 1);
}

TEST_F(Home, ListsTheNewSongOnce) {
    ComeHome();
    auto& list = *home()->allSongs;
    // The new song is expected on the first card; the badges collected in `marked` confirm that it
    // is this one.
    const int fresh = list.object().Below<UISongItem>()->song()->SongId;
    // The same card is met in several steps, but its top within the list stays the same. A second
    // value in the set would mean that the song is listed twice.
    std::set<float> places;
    std::set<int> marked;
    for (float place = 0; place < 6500; place += 300) {
        list.scroll().offset = place;
        Step();
        if (auto card = CardOf(fresh)) places.insert(card->rect().top);
        for (auto& card : list.object().AllBelow<UISongItem>())
            if (card->badge->isActive() && card->badge->Below<Text>()->text == "@new")
                marked.insert(card->song()->SongId);
    }
    EXPECT_EQ(1u, places.size());
    EXPECT_EQ(std::set{fresh}, marked) << "the player can't play the other new songs yet";
}

TEST_F(Home, ShowsTheBestScoreOfAnyRoad) {
    for (const auto mode : {SongData::Normal, SongData::Endless}) {
        // Adding the mode gives each road a different score, so the text shows which of them was
        // taken.
        ComeHome([=] { RecordOf(Song(1007)).best(mode) = 900 + mode; });
        EXPECT_EQ(Numbers::Text(900 + mode), home()->bestScore->text);
        EXPECT_EQ(mode == SongData::Endless, home()->bestMode->isShown());
    }
}

TEST_F(Home, ShowsTheSongThatWasReallyPlayedLast) {
    ComeHome();
    PlayAndComeBack();
    EXPECT_EQ(Song(1007).Name, home()->songName->text) << "the player only looked at the other song";
    GameFlowManager::EnterGame({.song = &Song(1001)});
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 20));
    // This message makes the song count as played. Entering the level is not enough, as the visit
    // to song 1001 above has shown.
    Messages::LevelStart();
    EXPECT_EQ(1001, Songs::lastPlayed);
}

TEST_F(Home, ListsFreeSongsFourthAndSeventh) {
    ComeHome([] { Calendar::Set(Calendar::At(2027, 3, 1, 20)); });
    // Starts a second time on the following day, so the list is checked after a change of the free
    // songs.
    Start([] { Calendar::Set(Calendar::At(2027, 3, 2, 20)); });
    // Keyed by the top of the card, which puts the songs in the order of the list and merges cards
    // met in more than one step. The fourth and seventh entries are then 3 and 6 steps from the
    // first.
    std::map<float, const SongData*> listed;
    for (float place = 0; place < 2400; place += 300) {
        home()->allSongs->scroll().offset = place;
        Step();
        for (auto& card : home()->allSongs->object().AllBelow<UISongItem>())
            if (card->isShown()) listed[card->rect().top] = card->song();
    }
    ASSERT_GE(listed.size(), 7u);
    const SongList free = DailySongs::Today();
    EXPECT_EQ(free[0], std::next(listed.begin(), 3)->second);
    EXPECT_EQ(free[1], std::next(listed.begin(), 6)->second);
}

TEST_F(Home, ExplainsStarsUntilAllBallsAreUnlocked) {
    ComeHome();
    const auto plus = [] { return UIRoot::Instance().ResourceBar()->Get<UIResourceBar>()->stars->btnAdd; };
    PlayerAccount::starTasksDone = 3;
    Tap(*plus());
    ASSERT_TRUE(WindowRegistry::Find("HintBoxWnd"));
    // The button goes away once every ball in the table is unlocked; the message makes the bar
    // look at the balls again.
    for (auto& ball : WeaponTable::Instance().Rows()) ball.SetUnlocked();
    Messages::UpdateResource();
    EXPECT_FALSE(plus()->isShown());
}

TEST_F(Home, ALockedSongSaysWhatIsStillMissing) {
    ComeHome();
    SongData& song = Song(1012); // needs a player level and nine crowns
    // Without crowns the window for hard songs explains what is needed. With three crowns on each
    // of three songs the sum is 3 * 3 = 9, which is enough, so only the level is left and a plain
    // hint appears.
    for (const int crowns : {0, 3}) {
        for (int id : {1001, 1002, 1007}) RecordOf(Song(id)).crowns = crowns;
        SongStarter::Play(*home(), song, OfferOf(song));
        EXPECT_EQ(crowns == 0, bool(HardSongDescWnd::Instance())) << crowns;
        // Closed here so that the second pass can tell whether the window was opened again.
        if (crowns == 0) HardSongDescWnd::Instance()->Close();
    }
    EXPECT_TRUE(WindowRegistry::Find("HintBoxWnd")) << "only the level is missing";
}

TEST_F(Home, FlashesACardOnceWhenItsSongIsUnlocked) {
    ComeHome();
    home()->tabMenus->ChangeTab(1);
    Wait(0.2f);
    Ref<UISongItem> locked;
    for (auto& card : home()->hotSongs->object().AllBelow<UISongItem>())
        if (!card->song()->IsUnlocked()) locked = card;
    ASSERT_TRUE(locked);
    locked->song()->SetUnlocked();
    // The song is already unlocked, so the first message starts the effect and the second must not
    // repeat it. The two seconds between them let the first flash end; otherwise it would still be
    // active and look like a second one.
    for (const bool isFirst : {true, false}) {
        Messages::UnlockSongUI();
        EXPECT_EQ(isFirst, locked->unlockEffect->isActive());
        Wait(2);
    }
}

TEST_F(Home, ForgetsYesterdaysFreeSong) {
    ComeHome([] { Calendar::Set(Calendar::At(2027, 3, 1, 20)); });
    // Moves the clock only to learn which song is free on 2 March, then records it as the last one
    // played.
    Calendar::Set(Calendar::At(2027, 3, 2, 20));
    const int free = DailySongs::Today().front()->SongId;
    Songs::lastPlayed = free;
    // On 2 March the song is still free and home shows it. On 3 March it is not, and home falls
    // back to song 1001.
    for (const int day : {2, 3}) {
        Start([=] { Calendar::Set(Calendar::At(2027, 3, day, 20)); });
        Wait(0.5f);
        EXPECT_EQ(Song(day == 2 ? free : 1001).Name, home()->songName->text);
    }
}

TEST_F(Home, KeepsNoStarsIfASongStopsBeingFreeMidRun) {
    ComeHome([] { Calendar::Set(Calendar::At(2027, 3, 1, 20)); });
    // The run starts a minute before midnight and ends a minute after it, when the song is no
    // longer free. The result still shows the three stars that were earned, but the song's record
    // keeps none.
    Calendar::Set(Calendar::At(2027, 3, 2, 23, 59));
    auto& free = *DailySongs::Today().front();
    GameFlowManager::EnterGame({.song = &free});
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 20));
    Messages::LevelStart();
    game()->run.score.stars = 3;
    Calendar::Set(Calendar::At(2027, 3, 3, 0, 1));
    Wait(0.1f);
    game()->EndRun();
    EXPECT_EQ(3, game()->result.stars);
    EXPECT_EQ(0, RecordOf(free).stars);
}

TEST_F(Home, SuggestsNoOwnSongWhoseFileIsMissing) {
    ComeHome([] {
        const DIYSongRecord lost{.songName = "Lost",
                                 .songId = DIYSongRecord::IdOf("Lost"),
                                 .audioPath = "/Lost.wav",
                                 .noteName = "Lost",
                                 .videoId = {}};
        lost.Save();
        // The record and its text file exist, but nothing is written to /Lost.wav. The song
        // therefore stays in the list, while the card for the next song falls back to one of the
        // game's own.
        Files::Write(DIYSongImporter::Folder() / "Lost.txt", "");
        Songs::lastPlayed = lost.songId;
    });
    EXPECT_EQ("Lost", home()->allSongs->object().Below<DIYSongItem>()->songName->text);
    EXPECT_EQ(Song(Songs::LastGameSong()).Name, home()->songName->text);
}

TEST_F(Home, OffersAnotherOwnSongAfterARemoval) {
    ComeHome([this] {
        for (const char* name : {"Kept", "Lost"}) {
            const auto sound = folder.path / fmt::format("{}.wav", name);
            const DIYSongRecord record{.songName = name,
                                       .songId = DIYSongRecord::IdOf(name),
                                       .audioPath = sound,
                                       .noteName = name,
                                       .videoId = {}};
            record.Save();
            Files::Write(DIYSongImporter::Folder() / fmt::format("{}.txt", name), "");
            if (record.songName == "Kept") Files::Write(sound, DrumSong());
        }
        // No record has this name, so home must choose another of the player's songs. Lost has no
        // sound file, which leaves Kept.
        Songs::lastPlayed = DIYSongRecord::IdOf("Removed");
    });
    EXPECT_EQ("Kept", home()->songName->text);
    EXPECT_EQ(DIYSongRecord::IdOf("Kept"), HomeMusic::songId) << "home plays the song on its card";
}

TEST_F(Home, ShowsTheTitleOfAnOwnSongAsItIs) {
    ComeHome();
    SongMaker::Instance().PlayFile(folder.path / "@play.wav");
    // Texts such as @play are also keys for translation, so a title that begins this way must come
    // through Translated() unchanged.
    EXPECT_THAT(Text::Translated(SongMaker::Instance().songTitle()), testing::HasSubstr("@play"));
    Wait(1);
    EXPECT_TRUE(WasLogged("@play.wav"));
}

TEST_F(Home, ScrollsOwnSongsSidewaysAndListsUpAndDown) {
    ComeHome();
    std::array<SongData, 9> own;
    SongList all;
    for (auto& song : own) all.push_back(&song);
    home()->tabMenus->ChangeTab(2);
    auto& list = *home()->favouriteSongs;
    list.Clear();
    list.Add<DIYSongShelf>([&](DIYSongShelf& shelf) { shelf.Show(all); });
    // Gives the list enough rows below the shelf to scroll by more than 100.
    for (int i = 0; i < 9; ++i) list.Add<UISongStayUp>([](auto&) {});
    Wait(0.5f);
    auto shelf = list.object().Below<DIYSongShelf>();
    // Both swipes begin on the shelf, and their direction decides who takes them: sideways moves
    // the shelf and leaves the list at 0, up moves the list and leaves the shelf where it was.
    Swipe(*shelf, {-200, 0});
    EXPECT_GT(shelf->carousel->scroll().offset, 200);
    EXPECT_EQ(0, list.scroll().offset);
    Wait(3); // until the shelf stops moving
    const float before = shelf->carousel->scroll().offset;
    Swipe(*shelf, {0, 100});
    EXPECT_GT(list.scroll().offset, 100);
    EXPECT_EQ(before, shelf->carousel->scroll().offset);
}

TEST_F(Home, ChangesTheBallWithASwipe) {
    ComeHome([] {
        for (int id : {4005, 4009}) WeaponTable::Instance().Find(id)->SetUnlocked();
    });
    const auto swipe = [&](float distance) { Swipe(*home()->btnBall, {distance, 0}); };
    // The player has 4001, 4005 and 4009, in this order. Three swipes to the left lead to 4005,
    // 4009 and around to 4001; one to the right goes back around to 4009.
    for (auto [distance, ball] : {std::pair(-60.0f, 4005), {-60.0f, 4009}, {-60.0f, 4001}, {60.0f, 4009}}) {
        swipe(distance);
        EXPECT_EQ(ball, PlayerAccount::ballInUse) << distance;
    }
}

TEST_F(Home, AFingerThatRestsDoesNotChangeTheBall) {
    ComeHome([] { WeaponTable::Instance().Find(4005)->SetUnlocked(); });
    auto& balls = *home()->ballCarousel;
    balls.Take({.kind = Pointer::DragBegin});
    // Six moves of -6 add up to -36, and then the finger rests for a second before it is lifted.
    // Neither that short way nor the speed from before the rest may change the ball.
    for (int frame = 0; frame < 6; ++frame) {
        balls.Take({.kind = Pointer::Drag, .moved = {-6, 0}});
        Step();
    }
    Wait(1);
    balls.Take({.kind = Pointer::DragEnd});
    Wait(1);
    EXPECT_EQ(4001, PlayerAccount::ballInUse);
}

TEST_F(Home, TheLastBallIsNextToTheFirst) {
    ComeHome([] {
        for (int id : {4005, 4009}) WeaponTable::Instance().Find(id)->SetUnlocked();
    });
    // Dragging right from the first ball, 4001, has to bring the last one, 4009, into view beside
    // it. The models are gathered in a set, since several cells may show the same ball.
    home()->ballCarousel->Take({.kind = Pointer::Drag, .moved = {40, 0}}); // the finger is still down
    std::set<std::string> shown;
    for (auto& cell : home()->ballCarousel->object().AllBelow<ComWeapon>()) shown.insert(cell->ballModel->ball);
    auto& balls = WeaponTable::Instance();
    EXPECT_EQ((std::set{balls.Find(4001)->Model(), balls.Find(4009)->Model()}), shown);
}

TEST_F(Home, OffersTheBallAmongItsSongsFromLevelFive) {
    ComeHome([] { Switches::Now().needInsertCard = true; });
    home()->allSongs->scroll().offset = 1300;
    Wait(0.1f);
    const auto card = home()->allSongs->object().Below<UIInsertItem>();
    ASSERT_TRUE(card);
    EXPECT_FALSE(card->btnGet->isShown());
    // The card is there before level five, but without its button. Raising the level on the
    // account is enough to make the button appear while home stays open.
    PlayerAccount::level = 5;
    Wait(0.1f);
    Tap(*card->btnGet);
    EXPECT_EQ(4004, PlayerAccount::ballInUse);
}

TEST_F(Home, StartsTheHardRoadThatItSuggests) {
    ComeHome();
    RecordOf(Song(1007)).hasFullCombo = true;
    Counters::prepareWindowsShown = 1; // skips the guide
    auto tip = HardSongTipWnd::Open();
    Wait(0.5f);
    Tap(*tip->btnPlay);
    ASSERT_TRUE(WaitUntil([] { return bool(PrepareWnd::Instance()); }, 10)) << log;
    EXPECT_EQ(1007, game()->level.song->SongId);
    // Checks both the mode of the round and the switch in the window, since either could be right
    // without the other.
    EXPECT_EQ(SongData::Hard, game()->run.round.mode);
    EXPECT_TRUE(PrepareWnd::Instance()->mode[SongData::Hard]->on);
}

TEST_F(Home, FindsSongsWhileThePlayerTypes) {
    ComeHome();
    Tap(*home()->btnSearch);
    auto search = SearchWnd::Instance();
    ASSERT_TRUE(search);
    EXPECT_TRUE(search->input->hasFocus());
    // Without a query there are 1 + 8 rows, and a query adds 2. A single space counts as no query.
    // The search for xyz has as many rows as the one for lant, so the row that says nothing was
    // found is what tells them apart.
    for (auto [typed, rows, findsNothing] :
         {std::tuple("lant", 2 + 1 + 8, false), {"xyz", 2 + 1 + 8, true}, {" ", 1 + 8, false}, {"", 1 + 8, false}}) {
        search->input->Set(typed);
        Wait(0.1f);
        EXPECT_EQ(size_t(rows), search->scroll->count()) << typed;
        EXPECT_EQ(findsNothing, !search->scroll->object().AllBelow<SearchNothing>().empty()) << typed;
    }
}

} // namespace
