#include "core/Windows.h"

#include "core/SceneNames.h"
#include "core/Startup.h"
#include "engine/base/Log.h"
#include "engine/object/Scenes.h"

namespace {
Global<std::unique_ptr<Windows::Keeper>> keeper;
}

void Windows::Use(std::unique_ptr<Keeper> one) { *keeper = std::move(one); }

bool Windows::Open(std::string_view name, std::any value) {
    if (*keeper) return (*keeper)->Open(name, value);
    Log::Warning("{}: there are no windows yet", name);
    return false;
}

void Windows::Close(std::string_view name) {
    if (*keeper) (*keeper)->Close(name);
}

void Windows::CloseAll(std::initializer_list<std::string_view> except) {
    if (*keeper) (*keeper)->CloseAll(except);
}

void Windows::ShowLoading(bool show) {
    if (Startup::InSplash) {
        if (!show) Scenes::Unload(SceneNames::splash);
    } else if (show) {
        Windows::Open("LoadingWnd");
    } else {
        Windows::Close("LoadingWnd");
    }
}
