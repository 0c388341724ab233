#pragma once
#include "core/Singletons.h"
#include "engine/ui/Canvas.h"

/// The six canvases of the game, the lowest first. `Common` is in front of pages, but behind boxes.
enum class UILayer { Main, SubWindow, Popup, Common, MessageBox, Guide };

class UIBadgeTip;

/// The root of the whole interface. It exists as long as the game runs.
class UIRoot final : public ComponentSingleton<UIRoot> {
public:
    /// Returns the part of a canvas that no notch covers. Windows are placed in it.
    Ref<SceneObject> SafeLayer(UILayer layer) const { return layers[size_t(layer)]; }

    // Shared by all windows, and made when first needed.
    Ref<SceneObject> ResourceBar() { return Shared(resourceBar, "UIResourceBar"); }
    Ref<SceneObject> MainMenu() { return Shared(mainMenu, "UIMainMenu"); }
    Ref<SceneObject> CommonReturn() { return Shared(commonReturn, "UICommonReturn"); }

    Ref<UIBadgeTip> BadgeTip();

    /// Blocks touches and keys, or allows them again. They are never blocked for more than 6 seconds.
    void BlockTouches(bool isBlocked);

protected:
    void Init() override;
    void OnFrame() override;

private:
    friend class WindowRegistry;
    Ref<SceneObject> Shared(Ref<SceneObject>& bar, std::string_view name);

    std::array<Ref<SceneObject>, 6> layers;
    Ref<SceneObject> resourceBar, mainMenu, commonReturn, touchBlocker;
    Ref<UIBadgeTip> badgeTip;
    Ref<Delay> blockEnd;
};
