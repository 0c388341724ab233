#pragma once
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Comes down from the upper edge when a song has its first full combo, with the song's name.
class UIBadgeTip final : public UIItemBase {
public:
    Ref<Text> mNameText;
    Ref<SceneObject> mMover;
    FIELDS(mNameText, mMover)

    void Show(std::string_view song);
    void MoveDisPlay(bool show);
};
