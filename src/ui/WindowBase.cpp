/*
 * Carries windows through showing, hiding and closing. `Close` asks `OnClose` first, which may
 * call `StayOpen`, and only then does `Destroy` bring back the windows in `returnsTo` and remove
 * this one. `FadeClose` and `Rise` put a blocker over the window while they run. Changes to what
 * is shown end with `WindowRegistry::Update`.
 */
#include "ui/WindowBase.h"

#include "engine/ui/Panel.h"
#include "engine/ui/Touch.h"

/// Lets the veil of a window fade out, even though the window itself is about to be destroyed.
static void LiftVeil(const Window& window, float alpha) {
    auto veil = window.object().Find("Veil")->Get<Panel>();
    if (!veil) return;
    // Outside the window, the veil outlives it, but no longer fades with its group. It therefore
    // takes over the group's alpha below: a veil of 0.6 in a window at 0.5 goes on from 0.3.
    veil->object().SetParent(window.object().parent(), false);
    veil->rect().blocks = false;
    veil->object().Get<Touch>()->onClick = nullptr;
    veil->alpha *= alpha;
    Tween::To(*veil, veil->alpha, 0, Motion("rise").time.at(0))->OnComplete([veil] { veil->object().Destroy(); });
}

Window::Window(WindowKind ofKind) : kind(ofKind) {
    // The rows follow the order of `WindowKind`, which is used as the index.
    constexpr struct {
        UILayer layer;
        int bars;
    } kinds[] = {{UILayer::SubWindow, HideResources},
                 {UILayer::Common, HideResources},
                 {UILayer::MessageBox, KeepOriginal},
                 {UILayer::Guide, KeepOriginal}};
    layer = kinds[size_t(kind)].layer;
    sharedBars = kinds[size_t(kind)].bars;
    takesBackKey = kind != WindowKind::Hint;
}

void Window::Show() {
    Guard(*this, "OnShow", [this] { OnShow(); });
    // `OnShow` may have closed the window.
    if (!isAlive()) return;
    if (touchBlocker) { // the window may still be fading
        touchBlocker->Destroy();
        // Stops a running `FadeClose`, whose end would close the window that has just been shown
        // again.
        Tween::KillAll(group());
        group().alpha = 1;
    }
    object().SetActive(true);
    WindowRegistry::Update();
}

// `OnHide` runs once the window is out of sight, whereas `OnShow` runs before it appears.
void Window::Hide() {
    object().SetActive(false);
    WindowRegistry::Update();
    Guard(*this, "OnHide", [this] { OnHide(); });
}

void Window::Close() {
    // A second call does nothing, even one made from within `OnClose`. `StayOpen` resets the flag,
    // which is why it is checked again below.
    if (!isAlive() || std::exchange(isClosing, true)) return;
    Guard(*this, "OnClose", [this] { OnClose(); });
    if (isClosing) Destroy();
}

void Window::Destroy() {
    for (auto& previous : returnsTo)
        if (previous) previous->Show();
    WindowRegistry::Deactivate(*this);
    // This must come before the object is destroyed, while the veil can still be taken out of it.
    // A window that is hidden or hasn't finished opening has no veil to fade.
    if (isOpen && isShown()) LiftVeil(*this, group().alpha);
    object().Destroy();
    WindowRegistry::Update();
}

void Window::BringToFront() {
    object().ToLast();
    WindowRegistry::Update();
}

void Window::IgnoreTouches() {
    touchBlocker->Destroy();
    touchBlocker = SceneObject::New("touch blocker", &object());
    auto& everything = touchBlocker->Add<Rect>();
    everything.room = Rect::Screen;
    everything.blocks = true;
}

void Window::FadeClose(std::optional<float> seconds) {
    IgnoreTouches();
    group().covers = false; // shows the window below while this one fades
    Fade(0, seconds)->OnComplete([this] { Close(); });
}

// The move and the fade take equally long, so touches work again when the box has arrived.
void Window::Rise() {
    const Motion rise = "rise";
    auto box = object().Find("box");
    box->position.y = rise.up.at(0);
    box->MoveTo({0, rise.up.at(1), 0}, rise.time.at(0))->Use(rise.ease);
    group().alpha = rise.alpha.at(0);
    IgnoreTouches();
    Tween::To(group(), group().alpha, rise.alpha.at(1), rise.time.at(0))->Use(rise.ease)->OnComplete([this] {
        touchBlocker->Destroy();
    });
}
