#pragma once
#include "engine/object/SceneObject.h"

/// Moves and resizes parts of a window in some languages, as listed in assets/tables/positions.txt. Languages without
/// rows for a window use the English ones. Windows in that table get this component when they open. Most texts don't
/// need it, because they wrap, shrink or make room by themselves.
class UILanguageLayout final : public Component {
public:
    static bool HasRowsFor(std::string_view window);
    /// Returns a row for each text and image of the window, with its current position and size. Developers copy such
    /// rows into positions.txt and change them.
    static std::string RowsOf(const SceneObject& window);

protected:
    void OnCreate() override;

private:
    void Apply();
    void Restore();

    struct Original {
        Ref<SceneObject> part;
        vec3 position;
        float textSize, width, height;
    };
    std::vector<Original> moved;
};
