/*
 * Runs a scene's start as a routine that waits for the game, clears old windows and times
 * `StartInit`.
 */
#include "core/SceneBase.h"

#include "core/Startup.h"
#include "engine/base/Log.h"
#include "engine/object/Scenes.h"

Routine SceneBase::Start() {
    co_await Until([] { return *Startup::isReady; });
    // `LoadingWnd` stays open because it still covers the screen until the last line.
    Windows::CloseAll({Windows::LoadingWnd, Windows::BannerBgWnd});
    const double before = Time::real;
    co_await StartInit();
    Log::Debug("Scene {}: started in {:.2f} s", Scenes::activeName(), Time::real - before);
    co_await Seconds(0.5f);
    Windows::ShowLoading(false);
}
