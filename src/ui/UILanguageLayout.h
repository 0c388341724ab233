#pragma once
#include "engine/object/SceneObject.h"

/// Moves and resizes parts of a window for single languages, as assets/tables/positions.txt says. Most texts need none
/// of it: they wrap, shrink, and make room by themselves.
///
///     { "is": ["RateUsWnd", "UILanguageLayout"], … }
class UILanguageLayout final : public Component {
protected:
    void OnCreate() override;

private:
    void Apply();
    void Restore();

    struct Original {
        Ref<SceneObject> part;
        vec3 position;
        float letters, width, height;
    };
    std::vector<Original> moved;
};
