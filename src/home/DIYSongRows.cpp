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
        if (!btnFind->isShown()) return;
        count > 1 ? MainUIWnd::Instance()->ShowOwnSongs() : btnFind->Click();
    };
}

void DIYSongTipsItem::Show(size_t songs, const std::string& query) {
    count = songs;
    ShowCount();
    btnFind->onClick = [query] {
        const auto list = DIYSearchWnd::Open();
        if (!query.empty()) list->input->Set(query);
    };
}

void DIYSongTipsItem::ShowCount() {
    info->text = count > 1 ? Localize::Text("own_songs_all", count) : "@own_songs_info";
    info->colour = Style::Colour(count > 1 ? "cyan" : "mist");
}

void DIYSongTipsItem::OnFrame() {
    const auto& maker = SongMaker::Instance();
    if (maker.isMaking()) return ShowProgress(maker.songTitle(), maker.progress());
    if (btnFind->object().isActive()) return;
    btnFind->SetActive(true);
    making->SetActive(false);
    title->text = "@own_songs";
    ShowCount();
}

void DIYSongTipsItem::ShowProgress(const std::string& song, float progress) {
    btnFind->SetActive(false);
    making->SetActive(true);
    making->value = progress;
    makingPercent->text = fmt::format("{}%", int(100 * progress));
    title->text = song;
    info->text = "@own_song_prepare";
}

void DIYSongCell::Show(SongData& song) {
    record->Show(song);
    songName->text = song.Name;
    const int best = RecordOf(song).best();
    bestScore->text = Format("{0:#,0}", best);
    bestScore->SetActive(best > 0);
    group().grey = !DIYSongImporter::FindSound(song);
    btnEnter->onClick = [&song] { SongMaker::Instance().Play(song); };
    btnRemove->onClick = [&song] { SongMaker::Instance().AskToRemove(song); };
}

void DIYSongShelf::OnCreate() {
    btnFind->onClick = [] { DIYSearchWnd::Open(); };
}

void DIYSongShelf::Show(const SongList& songs) {
    carousel->Clear();
    for (auto* song : songs) carousel->Add<DIYSongCell>([song](DIYSongCell& cell) { cell.Show(*song); });
}
