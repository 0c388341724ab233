#include "engine/object/Register.h"
#include "ui/WindowBase.h"

/// A strip of the workshop at the lower edge, which stays when the scene changes: what does a page lose to it?
class BannerBgWnd final : public WindowBase<BannerBgWnd, WindowKind::Hint> {
protected:
    void OnOpen() override {
        CanvasLayer = UILayer::Guide;
        WinStyle = KeepOriginal;
    }
};
REGISTER(BannerBgWnd)
