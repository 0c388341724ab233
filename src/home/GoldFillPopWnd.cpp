/*
 * Shows the songs that the player can afford, and remembers the highest balance it has opened
 * with. IsDue compares prices with that stored mark, so it has to be asked before OnOpen raises
 * it.
 */
#include "home/GoldFillPopWnd.h"

#include "content/Songs.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "flow/Arrivals.h"
#include "flow/UISongItem.h"
#include "music/Sounds.h"
#include "services/EventLog.h"

REGISTER(GoldFillPopWnd)
const auto Windows::GoldFillPopWnd = ::GoldFillPopWnd::Name();

namespace {
/// The most diamonds that the player has ever had when this window opened.
STORED(int, mostDiamondsSeen, "GoldFillPopDiamonds", 0);
} // namespace

bool GoldFillPopWnd::IsDue() {
    // With a mark of 300 and a balance of 500, a song for 400 makes the window due. Opening raises
    // the mark to 500, and then only an affordable song above 500 counts.
    return std::ranges::any_of(Songs::Affordable(), [](auto* song) { return TermsOf(*song).price > mostDiamondsSeen; });
}

void GoldFillPopWnd::OnOpen() {
    layer = UILayer::Popup;
    // Goes through OnBack rather than Close, so that the button also hides the window for a week.
    btnClose->onClick = [this] { OnBack(); };
    PlayerAccount::diamonds.Follow(*this, [this](int now) { diamondText->text = Format("{0:#,0}", now); });
    Fill();
    if (mostDiamondsSeen < PlayerAccount::diamonds) mostDiamondsSeen = *PlayerAccount::diamonds;
    Sounds::Play(SoundNames::levelUp);
    Sounds::Play(SoundNames::unlock);
    EventLog::Add("show_coinsonglist");
}

void GoldFillPopWnd::Fill() {
    constexpr float rowHeight = 204, padding = 12, maxRows = 3;
    const SongList songs = Songs::Affordable();
    list->Clear();
    UISongItem::AddTo(*list, songs);
    // Two songs give 2 * 204 + 12 = 420 units. From three songs on the height stays at 624, and
    // the rest don't add to it.
    list->rect().height = std::min(float(songs.size()), maxRows) * rowHeight + padding;
}

void GoldFillPopWnd::OnBack() {
    Arrivals::HideForAWeek(Name());
    Close();
}

void GoldFillPopWnd::ShowSample() {
    const bool many = SampleState() == "many";
    PlayerAccount::diamonds = many ? 1234567 : 1240;
    Fill();
}
