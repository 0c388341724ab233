#include "home/SearchWnd.h"

#include "core/GameNames.h"
#include "data/PlayerAccount.h"
#include "engine/ui/Touch.h"
#include "home/ListRows.h"
#include "home/SongSearch.h"
#include "home/UISongItem.h"
#include "music/Sounds.h"

REGISTER(SearchNothing)
REGISTER(SearchWnd)

void SearchNothing::Show(std::string_view icon, const std::string& title, const std::string& info,
                         Function<void()> press) {
    mIcon->icon = icon;
    mTitle->text = title;
    mInfo->text = info;
    object().GetOrAdd<Touch>().onClick = [press = std::move(press)](const Pointer&) mutable {
        if (press) press();
    };
}

void SearchWnd::OnOpen() {
    mBtnClose->onClick = [this] { Close(); };
    mClearButton->onClick = [this] {
        mInputField->Set("");
        mInputField->Focus();
    };
    mInputField->onChanged = [this](const std::string& query) {
        Sounds::Play(GameConfigConstants::Sound_Click);
        Search(query);
    };
    Search("");
    mInputField->Focus();
}

void SearchWnd::Search(const std::string& query) {
    mClearButton->SetActive(!query.empty());
    scroll->Clear();
    scroll->scroll().offset = 0;
    const SongList found = SongSearch::Matching(query);
    UISongItem::AddTo(*scroll, found);
    if (found.empty() && query.find_first_not_of(' ') != query.npos)
        scroll->Add<SearchNothing>([](SearchNothing& row) { row.Show(); });
    scroll->Add<UISongGroup>([](UISongGroup& row) { row.Show("@hot_songs"); });
    UISongItem::AddTo(*scroll, SongSearch::Popular());
}

void SearchWnd::ShowSample() {
    PlayerAccount::Level = 12;
    PlayerAccount::Gem = 1240;
    mInputField->Set(SampleState() == "nothing" ? "xyz" : "lant");
    mInputField->Focus();
}
