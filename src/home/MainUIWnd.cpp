#include "home/MainUIWnd.h"

#include "content/DailySongs.h"
#include "content/Songs.h"
#include "content/SpriteManager.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "home/DIYSongRows.h"
#include "home/EmptyForLoadingWnd.h"
#include "home/GameFlowManager.h"
#include "home/ListRows.h"
#include "home/UISongItem.h"
#include "music/DIYSongImporter.h"
#include "music/HomeMusic.h"
#include "ui/HintBoxWnd.h"

REGISTER(MainUIWnd)

void MainUIWnd::OnOpen() {
    CanvasLayer = UILayer::Main;
    WinStyle = ShowResources | MainMenu;
    mTabMenus->onToggleChange = [this](int tab) { ShowPage(tab); };
    mBtnSearch->onClick = [] { Windows::Open("SearchWnd"); };
    mBtnWeapon->onClick = [] { Windows::Open("ShopWnd"); };
    mSongCard->onClick = [this](const Pointer&) { mBtnPlay->Click(); };
    Fill();
    HomeMusic::Play();
    Input::OnFile().Add(*this, [this](const std::string& path) { StartDIY(path); });
}

void MainUIWnd::Fill() {
    mStarTaskPlane->Refresh();
    if (auto* ball = WeaponTable::Instance().GetItem(PlayerAccount::SelectedWeaponId)) mSelectedCell->Show(*ball);
    if (auto* last = SongTable::Instance().GetSongBySongId(Songs::OfHome())) ShowLastSong(*last);
    for (auto& page : {songScroller, mHotSongList, mFavoriteSongList, mFestivalSongList}) page->Clear();
    FillAll();
    const auto add = [](const Ref<InfiniteScroll>& page, SongTabType tab) {
        for (auto* song : SongTable::Instance().GetTabSongs(tab))
            page->Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
    };
    add(mHotSongList, SongTabType::HOT);
    FillFavourites();
    add(mFestivalSongList, SongTabType::Festival);
    mFestivalSongList->Add<SideRoadsItem>([](auto&) {});
    ShowPage(0);
}

void MainUIWnd::FillAll() {
    songScroller->Add<DIYSongTipsItem>([](auto&) {});
    SongList songs = SongTable::Instance().Listed();
    auto locked = std::ranges::find_if(songs, [](auto* song) { return song->New == 1 && !Songs::IsOpen(*song); });
    if (locked != songs.end())
        songScroller->Add<UISongItem>([song = *locked](UISongItem& card) { card.Show(*song, true); });
    DailySongs::PlaceIn(songs);
    const SongList guests = DailySongs::Today(); // they stand in a group that is not theirs
    int group = 0;
    for (auto* song : songs) {
        if (song->Level != group && std::ranges::count(guests, song) == 0) {
            group = song->Level;
            int won = 0, most = 0;
            for (auto* one : SongTable::Instance().Groups().at(group)) won += one->StarNum(), most += 3;
            songScroller->Add<UISongGroup>([=](UISongGroup& row) {
                row.Show(fmt::format("@song_group_{}", group), fmt::format("{}/{}", won, most));
            });
        }
        songScroller->Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
    }
}

void MainUIWnd::FillFavourites() {
    if (const SongList own = DIYSongImporter::Songs(); !own.empty())
        mFavoriteSongList->Add<DIYSongShelf>([own](DIYSongShelf& shelf) { shelf.Show(own); });
    else
        mFavoriteSongList->Add<DIYSongTipsItem>([](auto&) {});
    const SongList marked = SongTable::Instance().GetTabSongs(SongTabType::FAVORITE);
    if (!marked.empty()) mFavoriteSongList->Add<UISongGroup>([](UISongGroup& row) { row.Show("@favourites_marked"); });
    for (auto* song : marked) mFavoriteSongList->Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
    mFavoriteSongList->Add<UISongStayUp>([](auto&) {});
}

void MainUIWnd::ShowLastSong(SongData& song) {
    constexpr const char* tints[] = {"calm", "drive", "rush"};
    mSongCardTint->fill = tints[glm::clamp(song.CardType, 0, 2)];
    mSongCover->sprite = SpriteManager::GetCover(song.Cover);
    mSongName->text = song.Name;
    mSongAuthor->text = song.Author;
    mSongBestScore->text = Format("{0:#,0}", *song.ScoreNum());
    mBest->SetActive(song.ScoreNum() > 0);
    mStarList->SetNum(song.StarNum());
    FullCombo->SetActive(song.SongIsFullCombo());
    mBtnPlay->onClick = [&song] { GameFlowManager::EnterGame(song, "last song"); };
}

void MainUIWnd::ShowPage(int tab) {
    const Ref<SceneObject> pages[] = {mAllSongPage, mHotSongPage, mFavoritePage, mFestivalPage};
    const Ref<InfiniteScroll> lists[] = {songScroller, mHotSongList, mFavoriteSongList, mFestivalSongList};
    for (int i = 0; i < 4; ++i) pages[i]->SetActive(i == tab);
    list = lists[tab];
}

void MainUIWnd::OnFrame() {
    FollowList();
    if (import->running()) EmptyForLoadingWnd::Instance()->Progress(int(import->progress() * 100));
}

/// The head goes up with the list until only the tabs are left of it, and the bay gives way to the night.
void MainUIWnd::FollowList() {
    constexpr float most = 404, headIsGone = 120;
    const float up = glm::clamp(list->scroll().offset, 0.0f, most);
    ModeRoot->position.y = up;
    head->alpha = std::max(1 - up / headIsGone, 0.0f);
    head->SetActive(up < headIsGone);
    night->alpha = up / most;
}

void MainUIWnd::StartDIY(const std::string& path) {
    if (import->running() || GameFlowManager::IsLeaving()) return;
    EmptyForLoadingWnd::Open();
    HintBoxWnd::Show("@own_song_prepare");
    import = Job::Start<DIYSong>(
        *this, [path](JobSide& side) { return DIYSongImporter::Import(path, side); },
        [this](const DIYSong& song) { Play(song); });
}

void MainUIWnd::Play(const DIYSong& song) {
    auto* row = song.problem.empty() ? DIYSongImporter::Keep(song) : nullptr;
    if (row && GameFlowManager::EnterGame(*row, "own song")) return;
    Log::Warning("{}: {}", song.file.string(), song.details);
    HintBoxWnd::Show("@" + (song.problem.empty() ? "own_song_failed" : song.problem));
    EmptyForLoadingWnd::Instance()->Close();
}

void MainUIWnd::ShowSample() {
    PlayerAccount::Level = 12;
    PlayerAccount::Gem = 1240;
    PlayerAccount::Exp = PlayerAccount::NeedUpExp * 0.72f;
    PlayerAccount::NewStar = 14;
    StarTask::current = 1;
    constexpr int stars[] = {3, 3, 2, 3, 0, 0, 0, 1};
    const SongList songs = SongTable::Instance().Listed();
    for (size_t i = 0; i < std::size(stars); ++i) {
        songs[i]->StarNum() = stars[i];
        songs[i]->PlayGameNum() = stars[i];
        songs[i]->GemNum() = 110 * stars[i];
    }
    for (auto* song : songs) song->RedPoint = false;
    songs[0]->ScoreNum() = 48210;
    songs[1]->SongIsFullCombo() = true;
    songs[3]->Favorite() = 1;
    DailySongs::drawnAt = Calendar::Now();
    DailySongs::first = 1006;

    const auto& state = SampleState();
    if (state == "long") {
        PlayerAccount::Gem = 1234567;
        PlayerAccount::Level = 128;
        songs[0]->Name = "The Very Long Way Home Along the Old Canal";
        songs[0]->Author = "The Quite Considerable Orchestra of Upper Saltmarsh";
        songs[0]->ScoreNum() = 1234567;
        songs[0]->SongIsFullCombo() = true;
    }
    Messages::UpdateResource();
    Fill();

    if (state == "making")
        After(0.1f, [this] { songScroller->object().Below<DIYSongTipsItem>()->ShowMaking("Late Train Home", 0.42f); });
    if (state == "favourites") {
        static std::array<SongData, 5> own;
        const char* names[] = {"Late Train Home", "Grandma's Radio", "Demo 4 (final)", "Kitchen Session",
                               "Rain on Tin"};
        SongList all;
        for (size_t i = 0; i < own.size(); ++i) {
            own[i].SongId = -int(i) - 1;
            own[i].Name = names[i];
            own[i].ScoreNum() = int(31960 / (i + 1));
            all.push_back(&own[i]);
        }
        mFavoriteSongList->Clear();
        mFavoriteSongList->Add<DIYSongShelf>([all](DIYSongShelf& shelf) { shelf.Show(all); });
        mFavoriteSongList->Add<UISongGroup>([](UISongGroup& row) { row.Show("@favourites_marked"); });
        for (size_t i : {3u, 1u}) mFavoriteSongList->Add<UISongItem>([=](UISongItem& card) { card.Show(*songs[i]); });
        mFavoriteSongList->Add<UISongStayUp>([](auto&) {});
    }
    if (state == "festival") {
        mFestivalSongList->Clear();
        mFestivalSongList->Add<UIChristmasTimeLeft>([](UIChristmasTimeLeft& row) {
            row.countText->text = "68";
            row.timeLeft->DeadLine = Calendar::Now() + std::chrono::hours(12 * 24 + 5);
            row.giftDot->SetActive(true);
        });
        mFestivalSongList->Add<UISongItem>([=](UISongItem& card) { card.Show(*songs[5]); });
        mFestivalSongList->Add<SideRoadsItem>([](auto&) {});
    }
    const char* tabs[] = {"", "hot", "favourites", "festival"};
    if (auto tab = std::ranges::find(tabs, state); tab != std::end(tabs)) mTabMenus->ChangeTab(int(tab - tabs));
    if (state == "scrolled") After(0.7f, [this] { list->scroll().offset = 1180; });
}
