/*
 * Keeps the counters for diamonds, stars and level in step with the player account. `OnFrame`
 * compares account and counters, and a difference starts a count. `Await` holds back amounts that
 * are still on their way: with 250 diamonds, 50 of them new, the counter shows 200 until
 * `Messages::UpdateResource` clears the held amounts, and then counts up to 250. The level doesn't
 * follow the account by itself, but is redrawn by `Refresh`, by messages and after a language
 * change.
 */
#include "ui/UIResourceBar.h"

#include "content/Languages.h"
#include "content/Localize.h"
#include "content/StarTask.h"
#include "core/Messages.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/Reward.h"
#include "engine/object/Register.h"
#include "ui/Bump.h"
#include "ui/FlyingIcons.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(ResourceCounter)
REGISTER(LevelCounter)
REGISTER(UIResourceBar)

namespace {

constexpr float countSeconds = 0.8f;

/// Shortens numbers of more than six digits, which don't fit.
std::string ShortText(long number) { return number < 1'000'000 ? Format("{0:#,0}", number) : Numbers::Short(number); }

} // namespace

void ResourceCounter::OnCreate() {
    btnAdd->onClick = [this] {
        onAddClick();
        Bounce();
    };
}

void ResourceCounter::Put(int value) {
    // A count that is still running would overwrite the new text in the next frame.
    counting->Kill();
    shownValue = value;
    count->text = ShortText(value);
}

void ResourceCounter::Show(int value) {
    if (value == shownValue) return;
    // The first number appears at once, instead of counting up from -1.
    if (shownValue < 0) return Put(value);
    // `shownValue` holds the target from the start, so the calls in the following frames return
    // early and let the count run. A change in mid-count starts from the old target, not from the
    // number on the screen.
    const int before = std::exchange(shownValue, value);
    const auto write = [this](float now) { count->text = ShortText(std::lround(now)); };
    counting->Kill();
    counting = Tween::Value<float>(float(before), float(value), countSeconds, write, this);
    // A count that starts from 0 runs without a bounce.
    if (before > 0) Bounce();
}

void ResourceCounter::Bounce() {
    const Motion gain = "gain";
    Bump(icon->object());
    // Ends the colour change of an earlier bounce, so that two of them don't write the same
    // colour.
    Tween::KillAll(*count);
    count->colour = gain.colour.front();
    Tween::To(*count, count->colour, gain.colour.back(), gain.time.at(0))->Use(gain.ease);
}

void LevelCounter::Show() {
    level->text = Localize::Text("level", *PlayerAccount::level);
    const int before = std::exchange(shownLevel, *PlayerAccount::level);
    // The level bumps only when it rises while the counter already shows one, so neither the first
    // call nor a change of language sets it off.
    if (before > 0 && shownLevel > before) Bump(level->object());
    const int needed = PlayerAccount::experienceNeeded;
    // For example, 150 of 600 needed gives 0.25. More than needed stays at 1, and a need of 0
    // gives an empty bar instead of a division by zero.
    const float fraction = needed > 0 ? std::min(PlayerAccount::experience / float(needed), 1.0f) : 0;
    const Motion fill = "fill";
    Tween::KillAll(*experience);
    Tween::To(*experience, experience->value, fraction, fill.time.at(0))->Use(fill.ease);
}

void LevelCounter::ShowGain() {
    // A hidden bar returns before the gain is reset, so the gain is kept for a later call.
    if (!object().isShown() || PlayerAccount::experienceGained == 0) return;
    gained->object().Get<Text>()->text = fmt::format("+{}", std::lround(PlayerAccount::experienceGained));
    gained->Play();
    PlayerAccount::experienceGained = 0;
}

void UIResourceBar::OnCreate() {
    level->btnProfile->onClick = [] { Windows::ProfileWnd.Open(); };
    gems->icon->object().GetOrAdd<FlightTarget>();
    gems->onAddClick = [] { Windows::ShopWnd.Open({Reward::Diamonds}); };
    stars->onAddClick = [] { StarTask::ShowNext(); };
    Messages::UpdateResource.Add(*this, [this] {
        diamondsToCome = starsToCome = 0;
        Refresh();
    });
    Messages::ShowExpText.Add(*this, [this] {
        level->Show();
        level->ShowGain();
    });
    Languages::Changed().Add(*this, [this] {
        level->Show();
        // `Show` skips a number that hasn't changed, so `Await` is used to write the texts again
        // through `Put`. This also drops any amounts held back.
        Await(0, 0);
    });
    Await(0, 0);
}

void UIResourceBar::Await(int newDiamonds, int newStars) {
    diamondsToCome = newDiamonds;
    starsToCome = newStars;
    gems->Put(PlayerAccount::diamonds - diamondsToCome);
    stars->Put(PlayerAccount::stars - starsToCome);
}

/// Compares the counters with the account in every frame. The bar only needs `Messages::UpdateResource` after `Await`,
/// and for the level and the buttons.
void UIResourceBar::OnFrame() {
    // The diamond counter stands still while diamond icons are flying. Stars have no such check.
    if (!FlyingIcons::IsFlying(Reward::Diamonds)) gems->Show(PlayerAccount::diamonds - diamondsToCome);
    stars->Show(PlayerAccount::stars - starsToCome);
}

void UIResourceBar::Refresh() {
    level->Show();
    for (auto* button : {"plus", "btnAdd"}) {
        gems->object().Find(button)->SetActive(Switches::Now().shopFeature);
        stars->object().Find(button)->SetActive(StarTask::HasRewards());
    }
}
