/*
 * Fills the rows and cells for the player's own songs and connects their buttons to SongMaker, the
 * preview or the search window. Song rows hold on to the SongData they are given, so it must
 * outlive them. The tips row asks SongMaker in each frame whether to show progress or its usual
 * text.
 */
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

REGISTER(DIYSongItem)
REGISTER(DIYSongTipsItem)
REGISTER(DIYSongCell)
REGISTER(DIYSongShelf)

void DIYSongItem::OnCreate() {
    // Passes the press on to the button, so whoever fills the row only has to set btnEnter's
    // onClick.
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { btnEnter->Click(); };
    btnPreview->onClick = [this] { SongPreview::Instance().Press(previewSong); };
}

void DIYSongItem::Show(const std::string& name, const Files::Path& file, const std::string& details,
                       const std::string& problem) {
    previewSong.SongId = DIYSongRecord::IdOf(file.string());
    previewSong.File = file.string();
    heard->SetActive(problem.empty());
    btnPreview->SetActive(problem.empty());
    const auto* song = DIYSongImporter::Find(file);
    song ? record->Show(*song) : record->Show(name);
    record->group().grey = !problem.empty();
    songName->text = Text::Plain(name);
    // A problem is a text key, marked by "@", while details are shown as they are.
    stateText->text = problem.empty() ? Text::Plain(details) : "@" + problem;
    stateText->SetActive(!stateText->text.empty());
    stateText->colour = Style::Colour(problem.empty() ? "mist" : "rose");
    ShowRemoveButton(false);
}

void DIYSongItem::ShowRemoveButton(bool isShown) {
    btnRemove->SetActive(isShown);
    // The words end left of the enter button, and further left if the remove button needs room:
    // with a button 100 wide and 20 from the edge, at 216 instead of 144.
    Rect::Of(*words)->right = btnEnter->rect().right + btnEnter->rect().size().x + (isShown ? 96.0f : 24.0f);
}

void DIYSongItem::Show(SongData& song) {
    // Has to come first, because it hides the remove button and sets the record from the file.
    Show(song.Name, song.File, song.Author, DIYSongImporter::FindSound(song) ? "" : "own_song_missing");
    record->Show(song);
    btnEnter->onClick = [&song] { SongMaker::Instance().Play(song); };
    ShowRemoveButton(true);
    btnRemove->onClick = [&song] { SongMaker::Instance().AskToRemove(song); };
}

void DIYSongTipsItem::OnCreate() {
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) {
        // While progress is shown the button is hidden, and a press on the row does nothing.
        if (!btnFind->isShown()) return;
        count > 1 ? MainUIWnd::Instance()->ShowOwnSongs() : btnFind->Click();
    };
}

void DIYSongTipsItem::Show(size_t songs, const std::string& query) {
    // Kept because ShowCount needs it again once progress has replaced the text.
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
    // The visible button tells that no progress has been shown since the last reset, so the lines
    // below run just once after the making ends.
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
    // Cuts off decimals: 0.456 shows 45%, and 100% appears only at the very end.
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
    // A missing sound only greys the cell; its buttons still work.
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
