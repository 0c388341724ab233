#pragma once
#include "ui/UIItemBase.h"

/// The last entry below the suggested songs. It leads to the list of all songs.
class AllSongsItem final : public UIItemBase {
protected:
    void OnCreate() override;
};
