#pragma once
#include "engine/object/SceneObject.h"

/// Moves and resizes parts of a window for single languages, as assets/tables/positions.txt says; a window that stands
/// there gets it when it opens. Most texts need none of it: they wrap, shrink, and make room by themselves.
class UILanguageLayout final : public Component {
public:
    static bool Knows(std::string_view window);
    /// The texts of a window as they stand now: rows for that table, to start from.
    static std::string RowsOf(const SceneObject& window);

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
