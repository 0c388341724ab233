#include "ui/UIResourceBar.h"

#include "content/Localize.h"
#include "content/StarTask.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "ui/TrackMover.h"

REGISTER(ResourceCounter)
REGISTER(LevelCounter)
REGISTER(UIResourceBar)

namespace {

constexpr float countSeconds = 0.8f;

/// A chip has room for six digits.
std::string Short(long number) {
    if (number < 1'000'000) return Format("{0:#,0}", number);
    return fmt::format("{:.1f}M", double(number) / 1e6);
}

} // namespace

void ResourceCounter::OnCreate() {
    btnAdd->onClick = [this] {
        onAddClick();
        Bounce();
    };
}

void ResourceCounter::Show(int value) {
    if (value == mCurValue) return;
    const int before = std::exchange(mCurValue, value);
    const auto write = [this](float now) { count->text = Short(std::lround(now)); };
    counting->Kill();
    if (before < 0) return write(float(value));
    counting = Tween::Value<float>(float(before), float(value), countSeconds, write, this);
    if (before > 0) Bounce();
}

void ResourceCounter::Bounce() {
    const Motion bump = "bump", gain = "gain";
    auto& shape = icon->object();
    Tween::KillAll(shape);
    float wait = 0;
    for (size_t i = 0; i < bump.time.size(); wait += bump.time[i++])
        shape.ScaleTo(bump.scale.at(i + 1), bump.time[i])->Use(bump.ease)->Wait(wait);
    Tween::KillAll(*count);
    count->colour = gain.colour.front();
    Tween::To(*count, count->colour, gain.colour.back(), gain.time.at(0))->Use(gain.ease);
}

void LevelCounter::Show() {
    level->text = Localize::Name("level", *PlayerAccount::Level);
    const int needed = PlayerAccount::NeedUpExp;
    const float share = needed > 0 ? std::min(PlayerAccount::Exp / float(needed), 1.0f) : 0;
    const Motion fill = "fill";
    Tween::KillAll(*experience);
    Tween::To(*experience, experience->value, share, fill.time.at(0))->Use(fill.ease);
}

void LevelCounter::ShowGain() {
    if (!object().shown() || PlayerAccount::AddExp == 0) return;
    gained->object().Get<Text>()->text = fmt::format("+{}", std::lround(PlayerAccount::AddExp));
    gained->Play();
    PlayerAccount::AddExp = 0;
}

void UIResourceBar::OnCreate() {
    gems->icon->object().GetOrAdd<TrackTarget>();
    gems->onAddClick = [] { Windows::Open("ShopWnd"); };
    stars->onAddClick = [] { GameFlowManager::ShowStarTask(); };
    Messages::Listen(*this, GameEventNames::UpdateResource, [this] { Refresh(); });
    Messages::Listen(*this, GameEventNames::ShowExpText, [this] {
        level->Show();
        level->ShowGain();
    });
    LanguageManager::OnLanguageChange().Add(*this, [this] { level->Show(); });
    Refresh();
}

void UIResourceBar::Refresh() {
    level->Show();
    gems->Show(PlayerAccount::Gem);
    stars->Show(PlayerAccount::NewStar);
}
