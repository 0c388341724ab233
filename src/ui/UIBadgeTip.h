#pragma once
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Comes down while the last note rings, to tell of a song's first full combo; it is gone before the result comes.
class UIBadgeTip final : public UIItemBase {
public:
    Ref<Text> mNameText;
    Ref<SceneObject> mMover;
    FIELDS(mNameText, mMover)

    void Show(std::string_view song);
    void MoveDisPlay(bool show);
};
