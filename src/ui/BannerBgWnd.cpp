#include "engine/object/Register.h"
#include "services/AdsManager.h"
#include "ui/WindowBase.h"

/// Advertises a song or a ball in front of a page, as a banner or a card. Touches go through it.
class BannerBgWnd final : public WindowBase<BannerBgWnd, WindowKind::Hint> {
public:
    Ref<SceneObject> banner, card;
    FIELDS(banner, card)

    void OnValue(AdFormat format) {
        banner->SetActive(format == AdFormat::Banner);
        card->SetActive(format == AdFormat::Card);
    }

protected:
    void OnOpen() override {
        group().alpha = 0;
        OnShow();
    }
    void OnShow() override {
        Tween::KillAll(group());
        Fade(1);
    }
    void OnClose() override {
        if (group().alpha == 0) return;
        StayOpen();
        Fade(0)->OnComplete([this] { Close(); });
    }
    void ShowSample() override { OnValue(SampleState() == "card" ? AdFormat::Card : AdFormat::Banner); }
};
REGISTER(BannerBgWnd)
const auto Windows::BannerBgWnd = ::BannerBgWnd::Name();
