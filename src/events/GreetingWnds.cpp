/*
 * Chooses the greeting gifts, decides when they are due and hands them out. `BackWnd` gives its
 * song as soon as it opens, while the other three windows wait until the player accepts. In those,
 * `GiftWnd` calls `Settle` and then `Accept`, which passes the gift to `Give`. Saved flags and the
 * count of days away keep a gift from being offered again.
 */
#include "events/GreetingWnds.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "content/Rewards.h"
#include "content/SongOffer.h"
#include "core/Daily.h"
#include "core/SoundNames.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/SavedOf.h"
#include "engine/object/Register.h"
#include "flow/SongStarter.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "ui/OwnBall.h"

REGISTER(BackWnd)
REGISTER(WeaponPop)
REGISTER(BlockPopWnd)
REGISTER(HalloweenPop)

namespace {

constexpr int minDaysAway = 7, shell = 4017, octoberBlocks = 5005;

/// Returns a recommended song that otherwise costs diamonds or a video.
SongData* WelcomeSong() {
    for (auto* song : SongTable::Instance().Listed())
        if (const auto offer = OfferOf(*song);
            song->Recommend == 1 && (offer.costsDiamonds() || offer.way == Way::Watch))
            return song;
    return nullptr;
}

/// True if the player has been offered these blocks. They are offered only once, but stay available in the shop.
Stored<bool>& WasOffered(const BlockData& blocks) { return Saved<bool, "BlockPopShown">[blocks.Id]; }

// Returns the first block set in the table that can simply be taken and hasn't been offered yet,
// or nullptr if there is none.
const BlockData* NextBlocks() {
    return BlockTable::Instance().First([](const BlockData& blocks) {
        const auto piece = Collection::PieceOf({.kind = Reward::Blocks, .id = blocks.Id});
        return Collection::WayTo(piece) == Way::Take && !WasOffered(blocks);
    });
}

template <class Table>
bool IsLocked(int id) {
    // An id that isn't in the table counts as not locked, so nothing is offered for it.
    const auto* row = Table::Instance().Find(id);
    return row && !row->IsUnlocked();
}

/// Returns the ball that players get on their second day: the shell or, if they already have it, another one. Returns
/// nullptr if none is left.
const WeaponData* GiftBall() {
    auto& balls = WeaponTable::Instance();
    return IsLocked<WeaponTable>(shell) ? balls.Find(shell) : balls.FirstLocked("B");
}

void Give(const Reward& gift, std::string_view event = "btn_newbies_reward_success") {
    Collection::Take(gift);
    Sounds::Play(SoundNames::unlock);
    EventLog::Add(event);
}

} // namespace

bool BackWnd::IsDue() {
    return Switches::Now().returningPlayerFeature && Daily::daysAway >= minDaysAway && WelcomeSong();
}

void BackWnd::OnOpen() {
    btnClose->onClick = [this] { Close(); };
    btnPlay->onClick = [this] {
        // The offer is worked out at the click, after `OnOpen` has given the song. Without a gift,
        // the item may have no song, and the button does nothing.
        if (auto* song = songItem->song()) SongStarter::Play(*this, *song, OfferOf(*song));
    };
    auto* song = WelcomeSong();
    // The window can also be opened when it isn't due. It then gives nothing.
    if (!song || Daily::daysAway < minDaysAway) return;
    // Resetting the count makes `IsDue` false, so opening the window again doesn't give a second
    // song.
    Daily::daysAway = 0;
    Rewards::Give({.kind = Reward::Song, .id = song->SongId});
    EventLog::AddPlain("welcome_back", {{"song", song->SongId}});
    Show(*song);
}

void BackWnd::Show(SongData& song) {
    ShowOwnBall(*ball);
    songItem->Show(song);
    songItem->TogglePreview();
}

void BackWnd::ShowSample() {
    auto& song = *SongTable::Instance().Find(1004);
    song.SetUnlocked();
    Show(song);
}

bool WeaponPop::IsDue() {
    const auto now = Calendar::Now();
    // If the first start can't be read, `now` takes its place. No day has passed then, so the gift
    // isn't due.
    const auto first = Calendar::Read(*PlayerAccount::firstStart).value_or(now);
    return !PlayerAccount::hadBallGift && Daily::IsNewerDay(now, first) && GiftBall();
}

void WeaponPop::OnOpen() {
    EventLog::Add("show_newbies_reward");
    GiftWnd::OnOpen();
    // Kept for `Accept`, so that the player gets the very ball that was shown. If no ball is left,
    // it is nullptr and `Accept` gives nothing.
    shownBall = GiftBall();
    if (!shownBall) return;
    ballModel->ball = shownBall->Model();
    nameText->text = "@" + shownBall->Name;
    infoText->text = "@info_" + shownBall->Info;
}

void WeaponPop::Settle() { PlayerAccount::hadBallGift = true; }

void WeaponPop::Accept() {
    if (shownBall) Give({.kind = Reward::Ball, .id = shownBall->Id});
}

bool BlockPopWnd::IsDue() { return NextBlocks() != nullptr; }

void BlockPopWnd::OnOpen() {
    GiftWnd::OnOpen();
    if (const auto* blocks = NextBlocks()) {
        // Marked as soon as it is shown, not in `Settle`, so these blocks count as offered even if
        // the player neither takes nor refuses them.
        WasOffered(*blocks) = true;
        EventLog::Add("show_reward_cube");
        Show(*blocks);
    }
}

void BlockPopWnd::Show(const BlockData& blocks) {
    // `Accept` needs this pointer, because `NextBlocks` already skips a set that was offered.
    shownBlocks = &blocks;
    road->blocks = Blocks::SetNamed(blocks.Info);
    ShowOwnBall(*road);
    reason->text = Localize::Text("new_blocks_level", TermsOf(blocks).level);
    nameText->text = "@" + blocks.Name;
    infoText->text = fmt::format("@{}_info", blocks.Name);
}

void BlockPopWnd::Accept() {
    if (!shownBlocks) return;
    Give({.kind = Reward::Blocks, .id = shownBlocks->Id}, "btn_reward_cube");
}

void BlockPopWnd::ShowSample() {
    GiftWnd::ShowSample();
    Show(*BlockTable::Instance().Find(5002));
}

bool HalloweenPop::IsDue() {
    using namespace std::chrono;
    const year_month_day today(Calendar::Day(Calendar::Now()));
    // Due from 25 to 31 October: the day is only compared within the month, so 1 November is too
    // late.
    return !PlayerAccount::hadAutumnGift && today.month() == October && today.day() >= day(25) &&
           IsLocked<BlockTable>(octoberBlocks);
}

void HalloweenPop::OnOpen() {
    EventLog::Add("show_newbies_reward");
    GiftWnd::OnOpen();
}

void HalloweenPop::Settle() { PlayerAccount::hadAutumnGift = true; }

void HalloweenPop::Accept() { Give({.kind = Reward::Blocks, .id = octoberBlocks}); }
