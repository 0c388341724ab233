#include "core/SceneBase.h"

#include "core/Startup.h"

Routine SceneBase::Start() {
    co_await Until([] { return *Startup::Ready; });
    Windows::CloseAll({"LoadingWnd", "BannerBgWnd"});
    co_await StartInit();
    co_await Seconds(0.5f);
    Windows::ShowLoading(false);
}
