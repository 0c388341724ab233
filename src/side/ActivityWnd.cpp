/*
 * Lists three side roads as cards, each with its best result or a sign that it is over. Each card
 * is added with a function that reads the current values and calls Show, so refreshing the list is
 * enough to update it.
 */
#include "side/ActivityWnd.h"

#include "content/Localize.h"
#include "core/Daily.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"
#include "side/DiamondRain.h"
#include "side/SideRoads.h"
#include "ui/Keyboard.h"

REGISTER(ActivityCard)
REGISTER(ActivityWnd)
const auto Windows::ActivityWnd = ::ActivityWnd::Name();

void ActivityCard::OnCreate() {
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) {
        // A road that is over hides its button, so tapping the card does nothing.
        if (btnPlay->isShown()) btnPlay->Click();
    };
}

void ActivityCard::Show(std::string_view road, const std::string& result, bool isOver) {
    picture->sprite = Texture::Named(fmt::format("backdrops/side-{}", road));
    picture->object().Get<Group>()->alpha = isOver ? 0.5f : 1;
    title->text = fmt::format("@side_{}", road);
    info->text = fmt::format("@side_{}_info", road);
    best->SetActive(!result.empty());
    bestText->text = result;
    over->SetActive(isOver);
    btnPlay->SetActive(!isOver);
    // Keeps a view and not a copy of the name, so the characters must outlive the card.
    btnPlay->onClick = [road] { SideRoads::Enter(road); };
}

void ActivityWnd::OnOpen() {
    sharedBars |= Return;
    cards->Add<ActivityCard>([](ActivityCard& card) {
        const int blocks = SideRoads::bestBlocks;
        // A best of 0 gives an empty text, which makes Show hide the result.
        card.Show(SideRoads::Night, blocks ? Localize::Text("side_way", blocks) : "");
    });
    cards->Add<ActivityCard>([](ActivityCard& card) {
        const int points = SideRoads::bestScore;
        card.Show(SideRoads::Lanterns, points ? Format("{0:#,0}", points) : "");
    });
    cards->Add<ActivityCard>([](ActivityCard& card) { card.Show(SideRoads::Rain, "", DiamondRain::IsOver()); });
    // Runs the functions again, so that the rain's card asks anew whether it is over.
    Daily::NewDay.Add(*this, [this] { cards->Refresh(); });
    Keyboard::ReturnToPage(*this);
}

void ActivityWnd::OnClose() { Keyboard::LeavePage(*this); }

void ActivityWnd::ShowSample() {
    SideRoads::bestBlocks = 304;
    SideRoads::bestScore = 104052940;
    // The cards were filled before these values were set, so they have to be read again.
    cards->Refresh();
}
