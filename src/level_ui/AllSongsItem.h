#pragma once
#include "ui/UIItemBase.h"

/// The last entry below the suggested songs. A press on it opens the list of all songs.
class AllSongsItem final : public UIItemBase {
protected:
    void OnCreate() override;
};
