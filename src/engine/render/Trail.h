#pragma once
#include "engine/render/Renderer.h"

/// A trail of light behind a moving object. It gets narrower and fainter towards its end, and starts again whenever its
/// object becomes active.
///
///     { "is": "Trail", "seconds": 0.2, "width": 0.6, "endWidth": 0.15, "colour": "#9FE8FF", "endColour": "#9FE8FF00" }
class Trail final : public Renderer {
public:
    float seconds = 0.2f; ///< how long the trail takes to fade; 0 hides it
    float width = 0.6f, endWidth = 0.15f;
    float around = 0;             ///< radius of the ball in front; the trail doesn't cover it
    Colour endColour{1, 1, 1, 0}; ///< the trail fades from `colour` to this
    FIELDS_OF(Renderer, seconds, width, endWidth, around, endColour)

    /// Forgets the path so far.
    void Restart() { count = 0; }

    void Append(DrawList& list, const View& view) override;

private:
    void OnEnable() override;
    void OnLateFrame() override;

    struct Point {
        vec3 place;
        double time;
    };
    static constexpr size_t maxCount = 64;
    std::array<Point, maxCount> points; ///< a ring buffer; `newest` is the index of the newest point
    size_t newest = 0, count = 0;
};
