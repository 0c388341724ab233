/*
 * Shows the diamonds caught, offers to triple them for a video, and leaves with a flight of icons
 * to their counter. OnValue and a watched video both go through Show, so the number, the button to
 * take it and the resource bar stay in step. The decline button and OnBack both end in Leave.
 */
#include "side/ThreeGemWnd.h"

#include "content/Localize.h"
#include "content/Rewards.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "engine/object/Register.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "side/DiamondRain.h"
#include "side/SideRoads.h"
#include "ui/FlyingIcons.h"
#include "ui/UIResourceBar.h"

REGISTER(ThreeGemWnd)

namespace {

constexpr float countSeconds = 0.6f;
constexpr int flyingIcons = 4;

} // namespace

void ThreeGemWnd::OnOpen() {
    layer = UILayer::Popup;
    sharedBars = ShowResources;
    closesOnOutsideTouch = false;
    btnTriple->onClick = [this] { Triple(); };
    btnDecline->onClick = [this] { Leave("show_coinslevl_Lost"); };
}

void ThreeGemWnd::OnValue(int caught) {
    EventLog::Add("show_coinslevl_X3");
    Sounds::Play(SoundNames::cheer);
    Show(caught);
    btnTriple->text = Localize::Text("triple_to", DiamondRain::videoMultiplier * caught);
}

void ThreeGemWnd::Show(int count) {
    diamonds = count;
    Tween::To(*amount, amount->value, count, countSeconds);
    btnDecline->text = Localize::Text("take", count);
    UIRoot::Instance().ResourceBar()->Get<UIResourceBar>()->Await(count, 0);
}

void ThreeGemWnd::Triple() {
    EventLog::Add("btn_coinslevel_X3");
    // Only the difference is paid, as the caught diamonds are already the player's: 50 tripled
    // shows 150 and gives 100.
    const int all = DiamondRain::videoMultiplier * diamonds, more = all - diamonds;
    Video::Ask(*this, RewardAdType::FreeDiamonds, "diamond rain",
               {.pay =
                    [more] {
                        Rewards::Give({Reward::Diamonds, more});
                        EventLog::Add("btn_coinslevel_X3_success");
                    },
                .then =
                    [this, all] {
                        btnTriple->SetActive(false);
                        Show(all);
                    }});
}

/// Sends the diamonds flying to their counter, then goes back.
void ThreeGemWnd::Leave(std::string_view event) {
    // The button and OnBack can both get here again during the wait below; only the first call
    // counts, so the icons fly and the scene changes once.
    if (std::exchange(isLeaving, true)) return;
    EventLog::Add(event);
    // Keeps the player from asking for a video while the icons fly.
    btnTriple->SetActive(false);
    FlyingIcons::Instance().Fly(Reward::Diamonds, flyingIcons, from->object().worldPosition(),
                                [] { Messages::UpdateResource(); });
    After(1.2f, [] { SideRoads::GoBack(); });
}
