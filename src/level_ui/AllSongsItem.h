#pragma once
#include "ui/UIItemBase.h"

/// The entry after the last suggested song. Tapping it opens the list of all songs.
class AllSongsItem final : public UIItemBase {
protected:
    void OnCreate() override;
};
