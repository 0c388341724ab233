#pragma once
#include "world/BallHop.h"
#include "world/ColorController.h"

/// The ball in the picture: where it is says the level, here it spins and leaves its light behind.
class BallCtrl final : public Component {
public:
    static Ref<SceneObject> Make(const Ref<ColorController>& colours, std::string_view skin);

    Ref<SceneObject> body;
    FIELDS(body)

    void Show(const BallPose& pose, float clock);
};
