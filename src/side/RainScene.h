#pragma once
#include "core/SceneBase.h"

/// Loads the diamond rain, or goes back if it has already rained today.
class RainScene final : public SceneBase {
protected:
    Routine StartInit() override;
};
