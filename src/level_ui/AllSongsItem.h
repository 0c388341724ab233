#pragma once
#include "ui/UIItemBase.h"

/// Below a few songs: the way to all the others.
class AllSongsItem final : public UIItemBase {
protected:
    void OnCreate() override;
};
