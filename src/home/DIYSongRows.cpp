#include "home/DIYSongRows.h"

#include "content/Localize.h"
#include "data/SongRecord.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"
#include "home/DIYSearchWnd.h"
#include "home/MainUIWnd.h"
#include "home/SongMaker.h"
#include "music/DIYSongImporter.h"

#include <fmt/format.h>

REGISTER(DIYSongTipsItem)
REGISTER(DIYSongCell)
REGISTER(DIYSongShelf)

void DIYSongTipsItem::OnCreate() {
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) {
        if (!mBtnScan->isShown()) return;
        count > 1 ? MainUIWnd::Instance()->ShowOwnSongs() : mBtnScan->Click();
    };
}

void DIYSongTipsItem::Show(size_t songs, const std::string& query) {
    count = songs;
    ShowCount();
    mBtnScan->onClick = [query] {
        const auto list = DIYSearchWnd::Open();
        if (!query.empty()) list->mInput->Set(query);
    };
}

void DIYSongTipsItem::ShowCount() {
    mInfo->text = count > 1 ? Localize::Text("own_songs_all", count) : "@own_songs_info";
    mInfo->colour = Style::Colour(count > 1 ? "cyan" : "mist");
}

void DIYSongTipsItem::OnFrame() {
    const auto& maker = SongMaker::Instance();
    if (maker.isMaking()) return ShowProgress(maker.songTitle(), maker.progress());
    if (mBtnScan->object().isActive()) return;
    mBtnScan->SetActive(true);
    mMaking->SetActive(false);
    mTitle->text = "@own_songs";
    ShowCount();
}

void DIYSongTipsItem::ShowProgress(const std::string& song, float progress) {
    mBtnScan->SetActive(false);
    mMaking->SetActive(true);
    mMaking->value = progress;
    mMakingShare->text = fmt::format("{}%", int(100 * progress));
    mTitle->text = song;
    mInfo->text = "@own_song_prepare";
}

void DIYSongCell::Show(SongData& song) {
    mRecord->Show(song);
    mSongName->text = song.Name;
    const int best = RecordOf(song).best();
    mBest->text = Format("{0:#,0}", best);
    mBest->SetActive(best > 0);
    group().grey = !DIYSongImporter::FindSound(song);
    mBtnEnter->onClick = [&song] { SongMaker::Instance().Play(song); };
    mBtnRemove->onClick = [&song] { SongMaker::Instance().AskToRemove(song); };
}

void DIYSongShelf::OnCreate() {
    mBtnScan->onClick = [] { DIYSearchWnd::Open(); };
}

void DIYSongShelf::Show(const SongList& songs) {
    mDIYSongCarousel->Clear();
    for (auto* song : songs) mDIYSongCarousel->Add<DIYSongCell>([song](DIYSongCell& cell) { cell.Show(*song); });
}
