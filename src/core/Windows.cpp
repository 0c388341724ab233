/*
 * Forwards requests to open or close windows to a single keeper, which `Use` has to install first.
 * Closing without a keeper is silently ignored.
 */
#include "core/Windows.h"

#include "core/SceneNames.h"
#include "core/Startup.h"
#include "engine/base/Log.h"
#include "engine/object/Scenes.h"

namespace {
Global<std::unique_ptr<Windows::Keeper>> keeper;
}

// Takes ownership; a keeper installed earlier is destroyed.
void Windows::Use(std::unique_ptr<Keeper> one) { *keeper = std::move(one); }

bool Windows::Name::OpenWith(Function<void()> show) const {
    if (*keeper) return (*keeper)->Open(text, std::move(show));
    Log::Warning("{}: can't open before the game has windows", text);
    return false;
}

void Windows::Name::Close() const {
    if (*keeper) (*keeper)->Close(text);
}

void Windows::CloseAll(std::initializer_list<std::string_view> except) {
    if (*keeper) (*keeper)->CloseAll(except);
}

void Windows::ShowLoading(bool isLoading) {
    // During the splash, showing needs no step because that scene already covers the screen.
    if (Startup::isInSplash) {
        if (!isLoading) Scenes::Unload(SceneNames::splash);
    } else if (isLoading) {
        LoadingWnd.Open();
    } else {
        LoadingWnd.Close();
    }
}
