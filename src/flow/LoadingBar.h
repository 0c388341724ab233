#pragma once
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Shows how much has loaded, as a bar and a number.
///
///     { "name": "bar", "use": "LoadingBar" }
class LoadingBar final : public UIItemBase {
public:
    Ref<Text> percent;
    Ref<Progress> loaded;
    FIELDS(percent, loaded)

    void Show(float percentLoaded);
};
