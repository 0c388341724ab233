#include "world/SpeedBanner.h"

#include "core/Messages.h"
#include "engine/base/Ease.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "world/shapes/Glyphs.h"

REGISTER(SpeedBanner)

namespace {

constexpr float bannerX = -9.5f, bannerY = 9.5f;    ///< left of the road, below the texts of InGameWnd
constexpr float startZ = 0, stayZ = 28, endZ = 200; ///< units ahead of the ball
constexpr float size = 2.4f;
constexpr float flySeconds = 0.5f, flashSeconds = 0.5f, staySeconds = 2.5f;

} // namespace

void SpeedBanner::Build(const RoadItems& roadItems) {
    items = &roadItems;
    Messages::EndLessSpeedBannerMove.Add(*this, [this](float speed) {
        startedAt = time;
        text = Format("x{0:0.##}", speed);
    });
    // after a fall, the text leaves at once; otherwise it would show behind the window that opens
    Messages::LevelGameMiss.Add(*this, [this] { startedAt = std::min(startedAt, time - flySeconds - staySeconds); });
}

void SpeedBanner::Append(DrawList& list, const View& view) {
    const auto passed = float(time - startedAt);
    const float leaving = passed - flySeconds - staySeconds;
    if (leaving >= flySeconds) return;
    const float z = leaving < 0 ? glm::mix(startZ, stayZ, Ease::At(Ease::OutQuad, std::min(1.0f, passed / flySeconds)))
                                : glm::mix(stayZ, endZ, Ease::At(Ease::InQuad, leaving / flySeconds));
    // keeps the whole text on the screen, even when the ball is far to the right
    const float screenEdge = view.eye.x - (ballZ + z - view.eye.z) / view.frame.lens[0][0];
    const float halfWidth = size * (Glyphs::Width(text) / 2 + 1);
    const vec3 place(std::max(bannerX, screenEdge + halfWidth), bannerY, ballZ + z);
    const float light = passed < flySeconds + flashSeconds ? 0.4f : 0.2f;
    items->Write(list, text, place, size);
    Glows::Disc(list, place + vec3(0, 0, 0.5f), {8, 0, 0}, {0, 3.6f, 0}, Colours::roundPoint * light);
}
