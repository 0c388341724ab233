/*
 * Builds the layers that windows are placed in, and the blocker that stops input in front of them.
 * `Init` has to make the layers first, because the blocker, the shared bars and the badge tip are
 * all placed in one. The bars and the tip are made on first use and then kept.
 */
#include "ui/UIRoot.h"

#include "core/SoundNames.h"
#include "engine/object/Template.h"
#include "music/Sounds.h"
#include "ui/Keyboard.h"
#include "ui/UIBadgeTip.h"
#include "ui/WindowRegistry.h"

void UIRoot::Init() {
    object().name = "interface";
    for (size_t i = 0; i < layers.size(); ++i) {
        auto canvas = SceneObject::New(std::string(Names::Of(UILayer(i))), &object());
        // Layers are 100 apart: `Common`, at index 3, gets order 300. A new `UILayer` also needs a
        // larger `layers` array.
        canvas->Add<Canvas>().order = int(i) * 100;
        layers[i] = SceneObject::New("safe", canvas);
        layers[i]->Add<Rect>().room = Rect::Safe;
    }
    touchBlocker = SceneObject::New("touch blocker", SafeLayer(UILayer::Guide));
    touchBlocker->SetActive(false);
    auto& everything = touchBlocker->Add<Rect>();
    everything.room = Rect::Screen;
    everything.blocks = true;
    WindowRegistry::OpenWindowsByName();
    Control::onUsed = [] { Sounds::Play(SoundNames::click); };
}

void UIRoot::OnFrame() {
    if (!touchBlocker->isActive()) Keyboard::HandleKeys(); // the keyboard is blocked together with touches
}

void UIRoot::BlockTouches(bool isBlocked) {
    // Each call cancels the earlier timer, which could otherwise end a newer block too soon.
    blockEnd->Cancel();
    touchBlocker->SetActive(isBlocked);
    // Objects added to the guide layer since the last call would otherwise lie in front of the
    // blocker.
    touchBlocker->ToLast();
    if (isBlocked) blockEnd = After(6, [this] { touchBlocker->SetActive(false); });
}

Ref<UIBadgeTip> UIRoot::BadgeTip() {
    if (!badgeTip) badgeTip = UIItemBase::Create<UIBadgeTip>(SafeLayer(UILayer::Guide));
    return badgeTip;
}

Ref<SceneObject> UIRoot::Shared(Ref<SceneObject>& bar, std::string_view name) {
    if (!bar) bar = Instantiate(name, SafeLayer(UILayer::SubWindow));
    return bar;
}
