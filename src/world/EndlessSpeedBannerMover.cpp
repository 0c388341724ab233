/*
 * Shows the new speed beside the road for 3.5 seconds after each speed message. The message stores
 * only the time and the text, and `Append` derives the flight from them. `Build` must come first,
 * since it sets the items that write the text.
 */
#include "world/EndlessSpeedBannerMover.h"

#include "core/Messages.h"
#include "engine/base/Ease.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "world/shapes/Glyphs.h"

REGISTER(EndlessSpeedBannerMover)

namespace {

constexpr float aside = -9.5f, height = 9.5f; ///< left of the road, below what InGameWnd shows
constexpr float ahead = 28, home = -14, horizon = 200;
constexpr float size = 2.4f;
constexpr float flight = 0.5f, flash = 0.5f, stay = 2.5f; ///< seconds; it flashes when it arrives

} // namespace

void EndlessSpeedBannerMover::Build(const RoadItems& its) {
    items = &its;
    Messages::EndLessSpeedBannerMove.Add(*this, [this](float speed) {
        begun = time;
        told = Format("x{0:0.00}", speed);
    });
}

void EndlessSpeedBannerMover::Append(DrawList& list, const View& view) {
    const auto since = float(time - begun);
    // Negative until the banner flies on, 3 seconds after the message.
    const float leaves = since - flight - stay;
    if (leaves >= flight) return;
    const float way = leaves < 0 ? glm::mix(home, ahead, Ease::At(Ease::OutQuad, std::min(1.0f, since / flight)))
                                 : glm::mix(ahead, horizon, Ease::At(Ease::InQuad, leaves / flight));
    // keeps it completely on the screen, even when the ball is far to the right
    const float edge = view.eye.x - (ballZ + ahead - view.eye.z) / view.frame.lens[0][0];
    const float half = size * (Glyphs::Width(told) / 2 + 1);
    // `edge` is the left end of the view at the banner's resting distance. At 40 units with a lens
    // factor of 2 it lies 20 units left of the eye.
    const vec3 place(std::max(aside, edge + half), height, ballZ + way);
    const float light = since < flight + flash ? 0.4f : 0.2f;
    items->Write(list, told, place, size);
    Glows::Disc(list, place + vec3(0, 0, 0.5f), {8, 0, 0}, {0, 3.6f, 0}, Colours::roundPoint * light);
}
