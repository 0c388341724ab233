#pragma once
#include "core/SceneBase.h"

/// Lets it rain diamonds, once a day.
class RainScene final : public SceneBase {
protected:
    Routine StartInit() override;
};
