#pragma once
#include "engine/object/SceneObject.h"

/// Opens the home screen, or sends the player into the tutorial that is owed.
class HomeScene final : public Component {
protected:
    void OnStart() override;
};
