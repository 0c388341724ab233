#pragma once
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Comes down when a song has its first full combo, and stands over the name of the song in the result.
class UIBadgeTip final : public UIItemBase {
public:
    Ref<Text> mNameText;
    Ref<SceneObject> mMover;
    FIELDS(mNameText, mMover)

    void Show(std::string_view song);
    void MoveDisPlay(bool show);
};
