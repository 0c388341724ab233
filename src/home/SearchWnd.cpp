/*
 * Rebuilds the whole list of results each time the text changes. `Search` adds the game's songs,
 * then the player's own, then popular ones under a heading. It keeps the first two groups in
 * `gameSongs` and `ownSongs`, so that finishing the input can act on their number: a single match
 * is started, several move the choice to the first row, and none does nothing.
 */
#include "home/SearchWnd.h"

#include "core/SoundNames.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"
#include "flow/UISongItem.h"
#include "home/DIYSongRows.h"
#include "home/ListRows.h"
#include "home/SongMaker.h"
#include "home/SongSearch.h"
#include "music/DIYSongImporter.h"
#include "music/Sounds.h"
#include "ui/Keyboard.h"

REGISTER(SearchNothing)
REGISTER(SearchWnd)

void SearchWnd::OnOpen() {
    btnClose->onClick = [this] { Close(); };
    btnClear->onClick = [this] {
        input->Set("");
        input->Focus();
    };
    input->onChanged = [this](const std::string& query) {
        Sounds::Play(SoundNames::click);
        Search(query);
        scroll->scroll().offset = 0;
    };
    input->onDone = [this] {
        const size_t found = gameSongs.size() + ownSongs.size();
        if (found == 1) PlayOnlyMatch();
        if (found > 1) Keyboard::ChooseFirstRow(scroll->scroll());
    };
    // `ownSongs` holds pointers, so the search is repeated to drop the song that was removed.
    SongMaker::Instance().onRemoved.Add(*this, [this] { Search(input->text); });
    // An empty query matches nothing, so the window opens with just the popular songs.
    Search("");
    input->Focus();
}

void SearchWnd::Search(const std::string& query) {
    btnClear->SetActive(!query.empty());
    scroll->Clear();
    gameSongs = SongSearch::FindInGame(query);
    ownSongs = SongSearch::FindIn(DIYSongImporter::KnownSongs(), query);
    UISongItem::AddTo(*scroll, gameSongs);
    for (auto* song : ownSongs) scroll->Add<DIYSongItem>([song](DIYSongItem& row) { row.Show(*song); });
    // Text made only of spaces has no words and adds neither row. The tips row also appears if
    // only game songs match.
    if (ownSongs.empty() && !SongSearch::Query(query).empty()) {
        if (gameSongs.empty()) scroll->Add<SearchNothing>([](auto&) {});
        // the player may have meant a sound file that has no road yet
        if (Switches::Now().diyFeature)
            scroll->Add<DIYSongTipsItem>([query](DIYSongTipsItem& row) { row.Show(0, query); });
    }
    scroll->Add<UISongGroup>([](UISongGroup& row) { row.Show("@hot_songs"); });
    UISongItem::AddTo(*scroll, SongSearch::Popular());
}

/// Does the same as a tap on the card of the only song found.
void SearchWnd::PlayOnlyMatch() {
    // Exactly one song was found, so without a game song `ownSongs` can't be empty.
    if (gameSongs.empty()) return SongMaker::Instance().Play(*ownSongs.front());
    // The same song may be listed again among the popular ones. Returning at the first card starts
    // it only once.
    for (auto& card : scroll->object().AllBelow<UISongItem>())
        if (card->song() == gameSongs.front()) return card->object().Get<Touch>()->onClick({});
}

void SearchWnd::ShowSample() {
    PlayerAccount::level = 12;
    PlayerAccount::diamonds = 1240;
    input->Set(SampleState() == "nothing" ? "xyz" : "lant");
    input->Focus();
}
