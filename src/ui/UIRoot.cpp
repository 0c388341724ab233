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
        canvas->Add<Canvas>().order = int(i) * 100;
        layers[i] = SceneObject::New("safe", canvas);
        layers[i]->Add<Rect>().room = Rect::Safe;
    }
    mask = SceneObject::New("mask", SafeLayer(UILayer::Guide));
    mask->SetActive(false);
    auto& everything = mask->Add<Rect>();
    everything.room = Rect::Screen;
    everything.blocks = true;
    WindowRegistry::AnswerByName();
    Control::onUsed = [] { Sounds::Play(SoundNames::click); };
}

void UIRoot::OnFrame() {
    if (!mask->active()) Keyboard::HandleKeys(); // the keyboard is blocked together with touches
}

void UIRoot::BlockTouches(bool on) {
    maskEnds->Cancel();
    mask->SetActive(on);
    mask->ToLast();
    if (on) maskEnds = After(6, [this] { mask->SetActive(false); });
}

Ref<UIBadgeTip> UIRoot::BadgeTip() {
    if (!badgeTip) badgeTip = UIItemBase::Create<UIBadgeTip>(SafeLayer(UILayer::Guide));
    return badgeTip;
}

Ref<SceneObject> UIRoot::Shared(Ref<SceneObject>& bar, std::string_view name) {
    if (!bar) bar = Instantiate(name, SafeLayer(UILayer::SubWindow));
    return bar;
}
