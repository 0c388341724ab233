#pragma once
#include "core/Singletons.h"
#include "engine/ui/Canvas.h"

/// The six canvases of the game, the lowest first. On `Common` stands what covers whole pages: boxes lie over it.
enum class UILayer { Main, SubWindow, Popup, Common, MessageBox, Guide };

class UIBadgeTip;

/// What the whole interface hangs on, from the first window to the end of the game.
class UIRoot final : public ComponentSingleton<UIRoot> {
public:
    /// Where that canvas keeps its windows: the part of the screen without notch.
    Ref<SceneObject> SafeLayer(UILayer layer) const { return layers[size_t(layer)]; }

    // What windows share, made when the first one asks for them.
    Ref<SceneObject> ResourceBar() { return Shared(resourceBar, "UIResourceBar"); }
    Ref<SceneObject> MainMenu() { return Shared(mainMenu, "UIMainMenu"); }
    Ref<SceneObject> CommonReturn() { return Shared(commonReturn, "UICommonReturn"); }

    Ref<UIBadgeTip> BadgeTip();

    /// Takes all touches while the game waits for an answer from outside, but never for longer than 6 seconds.
    void EnableMask(bool on);

protected:
    void Init() override;
    void OnFrame() override;

private:
    friend class WindowRegistry;
    Ref<SceneObject> Shared(Ref<SceneObject>& bar, std::string_view name);

    std::array<Ref<SceneObject>, 6> layers;
    Ref<SceneObject> resourceBar, mainMenu, commonReturn, mask;
    Ref<UIBadgeTip> badgeTip;
    Ref<Delay> maskEnds;
};
