#pragma once
#include "engine/object/SceneObject.h"

/// Opens the home screen, or starts the tutorial if the player has asked for it.
class HomeScene final : public Component {
protected:
    void OnStart() override;
};
