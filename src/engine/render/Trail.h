#pragma once
#include "engine/render/Renderer.h"

/// The light that something leaves behind where it has been, narrower and fainter towards its end. It begins anew
/// whenever its object becomes active.
///
///     { "is": "Trail", "seconds": 0.2, "width": 0.6, "endWidth": 0.15, "colour": "#9FE8FF", "endColour": "#9FE8FF00" }
class Trail final : public Renderer {
public:
    float seconds = 0.2f; ///< 0 hides it
    float width = 0.6f, endWidth = 0.15f;
    float around = 0;             ///< radius of the ball that leaves it: no light falls on that
    Colour endColour{1, 1, 1, 0}; ///< `colour` is that of its beginning
    FIELDS_OF(Renderer, seconds, width, endWidth, around, endColour)

    /// Forgets the way up to here.
    void Restart() { count = 0; }

    void Append(DrawList& list, const View& view) override;

private:
    void OnEnable() override;
    void OnLateFrame() override;

    struct Point {
        vec3 place;
        double time;
    };
    static constexpr size_t most = 64;
    std::array<Point, most> points; ///< the newest at `newest`, older ones before it, around
    size_t newest = 0, count = 0;
};
