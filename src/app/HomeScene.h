#pragma once
#include "engine/object/SceneObject.h"

/// Opens the home screen, or starts the tutorial if it is due.
class HomeScene final : public Component {
protected:
    void OnStart() override;
};
