#include "core/SceneBase.h"

#include "core/GameContext.h"

Routine SceneBase::Start() {
    co_await Until([] { return *GameContext::Ready; });
    Windows::CloseAll({"LoadingWnd", "BannerBgWnd"});
    co_await StartInit();
    co_await Seconds(0.5f);
    Windows::ShowLoading(false);
}
