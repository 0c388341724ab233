#include "home/MainUIWnd.h"

#include "content/BestRuns.h"
#include "content/Collection.h"
#include "content/ContentServer.h"
#include "content/DailySongs.h"
#include "content/Festival.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/PrizeCards.h"
#include "content/Songs.h"
#include "content/StarTask.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "flow/Arrivals.h"
#include "flow/GameFlowManager.h"
#include "flow/SongPreview.h"
#include "flow/UISongItem.h"
#include "home/DIYSongRows.h"
#include "home/ListRows.h"
#include "home/SearchWnd.h"
#include "home/SongMaker.h"
#include "home/UIInsertItem.h"
#include "home/UIMainMenu.h"
#include "music/DIYSongImporter.h"
#include "music/HomeMusic.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "ui/ComWeapon.h"
#include "ui/HintBoxWnd.h"
#include "ui/Keyboard.h"
#include "ui/ThemeImage.h"
#include "ui/UIBackToTop.h"
#include "world/CameraShake.h"

REGISTER(MainUIWnd)

namespace {

constexpr float headerHeight = 404; ///< units; once the list has scrolled this far, only the tabs are left

// The tab that was open on the last visit, and how far its list was scrolled. With -1, the next visit starts at the top
// of all songs.
Value<int> lastTab{-1};
Value<float> lastOffset{0};

/// Adds the title of a group, with the stars that the player has won there.
void AddGroupTitle(InfiniteScroll& list, int group) {
    const auto& songs = SongTable::Instance().Groups().at(group);
    int won = 0;
    for (auto* song : songs) won += RecordOf(*song).stars;
    list.Add<UISongGroup>([=, most = 3 * songs.size()](UISongGroup& row) {
        row.Show(fmt::format("@song_group_{}", group), fmt::format("{}/{}", won, most));
    });
}

/// Adds the card of a ball, if this version of the game shows balls between songs.
void AddBall(InfiniteScroll& list) {
    const auto* ball = Switches::Now().needInsertCard ? WeaponTable::Instance().NextForSongList() : nullptr;
    if (ball) list.Add<UIInsertItem>([ball](UIInsertItem& card) { card.Show(*ball); });
}

} // namespace

void MainUIWnd::OnOpen() {
    layer = UILayer::Main;
    sharedBars = ShowResources | MainMenu;
    tabMenus->onToggleChange = [this](int tab) { ShowPage(tab); };
    btnSearch->onClick = [] { SearchWnd::Open(); };
    if (Switches::Now().shopFeature)
        btnBall->onClick = [] {
            EventLog::Add("btn_main_weapon");
            Windows::ShopWnd.Open({.kind = Reward::Ball});
        };
    songCard->onClick = [this](const Pointer&) { btnPlay->Click(); };
    object().GetOrAdd<Touch>().onWheel = [this](const Pointer& wheel) { list->scroll().Take(wheel); };
    backToTop->Get<UIBackToTop>()->headerHeight = headerHeight;
    prizeCard->SetActive(Switches::Now().prizeCardFeature);
    btnOpenCard->onClick = [] {
        if (PrizeCards::IsFull()) Windows::CardRewardWnd.Open();
    };
    PrizeCards::landings.Follow(*this, [this](int count) {
        cardFill->value = float(count) / PrizeCards::landingsPerCard;
        cardCount->Below<Text>(true)->text = fmt::format("{}/{}", count, PrizeCards::landingsPerCard);
        cardDot->SetActive(PrizeCards::IsFull());
        prizeCard->Get<CameraShake>()->SetEnabled(PrizeCards::IsFull());
    });
    allSongs->scroll().onMoved += [this](float) { UseGroupColours(); };
    ballCarousel->onCentred = [this](size_t i) {
        if (balls[i]->Id == PlayerAccount::ballInUse) return;
        Sounds::Play(SoundNames::click);
        Collection::Use({.kind = Reward::Ball, .id = balls[i]->Id});
    };
    ShowPage(All);
    StarTask::GiveEarned(); // the tasks may have changed since the last run
    Fill();
    if (lastTab > All && tabMenus->GetToggle(lastTab)->object().isActive()) tabMenus->ChangeTab(lastTab);
    if (lastTab == currentTab) {
        list->scroll().offset = lastOffset;
        Keyboard::ReturnToPage(*this);
    }
    HomeMusic::Play();

    SongMaker::Instance().onRemoved.Add(*this, [this] { Fill(); });
    Messages::UpdateShop.Add(*this, [this] { ShowBalls(); });
    Daily::NewDay.Add(*this, [this] { Fill(); });
    ContentServer::FileArrived.Add(*this, [this] {
        if (lastSong) songCover->Show(*lastSong);
    });
    Languages::Changed().Add(*this, [this] { Fill(); });
    greeting = After(0, [this] { OpenGreeting(); });
    EventLog::AddPlain("home", {{"songs", SongTable::Instance().TableName()}});
}

void MainUIWnd::OnActive() {
    UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->Highlight(UIMainMenu::Songs);
    if (hasGreeted) AnnounceLevel();
}

/// Stops a preview when another page opens.
void MainUIWnd::OnInactive() {
    const auto now = WindowRegistry::ActiveWindow();
    if (now && now->kind == WindowKind::Page) SongPreview::Instance().End();
}

/// Shakes the buttons that have a gift for the player, every few seconds.
Routine MainUIWnd::ShakeGifts() {
    constexpr float secondsBetween = 2;
    for (;;) {
        co_await Seconds(secondsBetween);
        Messages::Shake(1);
    }
}

void MainUIWnd::ForgetPlace() { lastTab = -1; }

void MainUIWnd::OnClose() {
    lastTab = currentTab;
    lastOffset = list->scroll().offset;
    Keyboard::LeavePage(*this);
}

/// Opens a greeting, if one is due, a second after the player comes home. Until then the screen is dim and ignores
/// presses, because players might press a button just as the greeting covers it.
void MainUIWnd::OpenGreeting() {
    constexpr float warningSeconds = 1;
    const bool hasGreeting = Arrivals::Next(Arrivals::HomeGreetings());
    if (hasGreeting) Windows::InterstitialWaitingWnd.Close(); // greetings only open if no other window is open
    if (hasGreeting && CanGreet()) Arrivals::DimScreen(warningSeconds);
    greeting = After(warningSeconds, [this] {
        if (!CanGreet()) return;
        hasGreeted = true;
        if (!Arrivals::Greet(Arrivals::HomeGreetings())) AnnounceLevel();
    });
}

/// Returns true if no window covers the home screen, and the game isn't making a song or changing to another screen.
bool MainUIWnd::CanGreet() const {
    return !SongMaker::Instance().isMaking() && !GameFlowManager::IsLeaving() && IsOnTop();
}

/// Announces a new player level in one line, unless LevelUpWnd has already done so because the level has unlocked a
/// song.
void MainUIWnd::AnnounceLevel() {
    if (!PlayerAccount::hasNewLevel) return;
    PlayerAccount::hasNewLevel = false;
    Sounds::Play(SoundNames::levelUp);
    HintBoxWnd::Show(Localize::Text("level_up", *PlayerAccount::level));
}

bool MainUIWnd::IsOnTop() const {
    const Window* top = nullptr;
    for (auto& window : WindowRegistry::AllWindows())
        if (window->isShown() && window->kind != WindowKind::Hint) top = window.get();
    return top == this;
}

void MainUIWnd::Fill() {
    const SongList own = DIYSongImporter::Songs();
    starTask->Refresh();
    ShowBalls();
    ShowLastSong();
    for (auto& page : {allSongs, hotSongs, favouriteSongs, festivalSongs}) page->Clear();
    FillAll(own);
    UISongItem::AddTo(*hotSongs, DailySongs::HotSongs());
    FillFavourites(own);
    FillFestival();
}

void MainUIWnd::FillAll(const SongList& own) {
    if (Switches::Now().diyFeature) {
        allSongs->Add<DIYSongTipsItem>([count = own.size()](DIYSongTipsItem& card) { card.Show(count); });
        if (!own.empty()) allSongs->Add<DIYSongItem>([song = own.front()](DIYSongItem& row) { row.Show(*song); });
    }
    SongList songs = SongTable::Instance().Listed();
    const SongList freeSongs = DailySongs::Today(); // listed outside their own group, so they mustn't start a new one
    const SongList& newSongs = SongTable::Instance().RotateNewSongs();
    const auto locked = std::ranges::find_if(newSongs, [](auto* song) { return !Songs::IsOpen(*song); });
    SongData* newSong = locked != newSongs.end() ? *locked : nullptr;
    if (newSong) { // it has to be first for `MoveInto`, which counts places from the top of the list
        std::erase(songs, newSong);
        songs.insert(songs.begin(), newSong);
    }
    DailySongs::MoveInto(songs);
    if (newSong) {
        allSongs->Add<UISongItem>([newSong](UISongItem& card) { card.Show(*newSong, true); });
        std::erase(songs, newSong);
    }
    constexpr int songsBeforeBall = 6; // the first group has this many songs above the card of a ball
    int group = 0, songsInFirstGroup = 0;
    for (auto* song : songs) {
        if (song->Level != group && std::ranges::count(freeSongs, song) == 0) {
            group = song->Level;
            AddGroupTitle(*allSongs, group);
        }
        if (group == 1 && songsInFirstGroup++ == songsBeforeBall) AddBall(*allSongs);
        allSongs->Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
    }
    allSongs->Add<SideRoadsItem>([](auto&) {});
}

void MainUIWnd::FillFavourites(const SongList& own) {
    if (!own.empty())
        favouriteSongs->Add<DIYSongShelf>([own](DIYSongShelf& shelf) { shelf.Show(own); });
    else if (Switches::Now().diyFeature)
        favouriteSongs->Add<DIYSongTipsItem>([](DIYSongTipsItem& card) { card.Show(0); });
    SongList marked = SongTable::Instance().OfTab(SongTab::Favourites);
    std::ranges::sort(marked, {}, [](auto* song) { // most recently marked first
        return std::pair(-RecordOf(*song).favouriteSince->time_since_epoch(), song->SortId);
    });
    if (!marked.empty()) favouriteSongs->Add<UISongGroup>([](UISongGroup& row) { row.Show("@favourites_marked"); });
    UISongItem::AddTo(*favouriteSongs, marked);
    // after one of the player's own songs there is no bookmark, because those are always on this page
    if (Songs::lastPlayed >= 0) favouriteSongs->Add<UISongStayUp>([](auto&) {});
}

void MainUIWnd::FillFestival() {
    tabMenus->GetToggle(Festivals)->SetActive(Festival::IsCelebrated());
    if (currentTab == Festivals && !Festival::IsCelebrated()) tabMenus->ChangeTab(All);
    backToTop->SetActive(Festival::IsOn());
    if (Festival::ShowsHeader()) festivalSongs->Add("UIChristmasTimeLeft");
    UISongItem::AddTo(*festivalSongs, SongTable::Instance().OfTab(SongTab::Festival));
    festivalSongs->Add<SideRoadsItem>([](auto&) {});
}

/// Shows the balls that the player owns or has on loan. A swipe changes the ball in use.
void MainUIWnd::ShowBalls() {
    balls = WeaponTable::Instance().All([](auto& ball) { return ball.IsUnlocked() || ball.IsOnLoan(); });
    const auto used = std::ranges::find(balls, *PlayerAccount::ballInUse, &WeaponData::Id);
    ballCarousel->Show<ComWeapon>(balls.size(), used == balls.end() ? 0 : size_t(used - balls.begin()),
                                  [this](ComWeapon& cell, size_t i) { cell.Show(*balls[i]); });
}

/// Shows the last song played, or the game's first song if the last one is locked again.
void MainUIWnd::ShowLastSong() {
    auto* last = HomeMusic::Song();
    if (last && !Songs::IsOpen(*last)) {
        last = SongTable::Instance().FindBySortId(1);
        if (last) Songs::lastPlayed = last->SongId;
    }
    lastSong = last;
    songCard->SetActive(last != nullptr);
    if (!last) return;
    SongData& song = *last;
    songCardTint->fill = UISongItem::LightOf(song);
    songCover->Show(song);
    songName->text = song.Name;
    artist->text = song.Author;
    const auto best = BestRuns::Of(song);
    if (best) bestScore->text = Format("{0:#,0}", best->score);
    bestMode->SetActive(best && best->mode != SongData::Normal); // the stars and the button belong to the normal road
    bestMode->icon = best && best->mode == SongData::Hard ? "crown" : "endless";
    bestLine->SetActive(best.has_value());
    stars->Show(RecordOf(song).stars);
    UISongItem::ShowMedal(*medal, song);
    btnPlay->onClick = [&song] {
        if (song.SongId < 0) return SongMaker::Instance().Play(song);
        GameFlowManager::EnterGame({.song = &song, .from = "last song"});
    };
}

void MainUIWnd::ShowPage(int tab) {
    const Ref<SceneObject> pages[] = {allSongsPage, hotSongsPage, favouritesPage, festivalPage};
    const Ref<InfiniteScroll> lists[] = {allSongs, hotSongs, favouriteSongs, festivalSongs};
    for (int i = 0; i < 4; ++i) pages[i]->SetActive(i == tab);
    currentTab = tab;
    const float shift = list ? headerShift() : 0;
    list = lists[tab];
    list->scroll().minRoom = headerHeight;
    if (headerShift() != shift) list->scroll().offset = shift; // otherwise the tabs would move away from the mouse
}

void MainUIWnd::ScrollToTop() { list->MoveTo(0); }

void MainUIWnd::ShowOwnSongs() {
    tabMenus->ChangeTab(Favourites);
    ScrollToTop();
    if (const SongList own = DIYSongImporter::Songs(); !own.empty()) Keyboard::ChooseRow(*this, own.front()->Name);
}

void MainUIWnd::ShowAllSongs() {
    tabMenus->ChangeTab(All);
    ScrollToTop();
}

/// Gives the page the colours of the group at the top of the list.
void MainUIWnd::UseGroupColours() {
    constexpr float maxCutOff = 100; // a card still counts as the top one with up to this many units out of view
    const UISongItem* first = nullptr;
    for (auto& row : allSongs->scroll().content->children()) {
        const auto card = row->isActive() ? row->Get<UISongItem>() : nullptr;
        if (!card || !card->isInOwnGroup() || card->rect().top + maxCutOff < allSongs->scroll().offset) continue;
        if (!first || card->rect().top < first->rect().top) first = card.get();
    }
    if (!first) return;
    const auto& groups = SongTable::Instance().Groups();
    const int group = int(std::distance(groups.begin(), groups.find(first->song()->Level)));
    if (ThemeImage::shownGroup != group) ThemeImage::shownGroup = group;
}

void MainUIWnd::OnFrame() { MoveHeader(); }

/// Returns how far the open list has scrolled the header away, in units.
float MainUIWnd::headerShift() const { return glm::clamp(list->scroll().offset, 0.0f, headerHeight); }

/// Scrolls the header away until only the tabs are left, and fades from the bay to the night sky.
void MainUIWnd::MoveHeader() {
    constexpr float fadeLength = 120;
    const float up = headerShift();
    header->position.y = up;
    head->alpha = std::max(1 - up / fadeLength, 0.0f);
    head->SetActive(up < fadeLength);
    night->alpha = up / headerHeight;
}
