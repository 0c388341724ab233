#pragma once
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Comes down to tell of a song's full combo. The result says so in its own words: only developer keys move it.
class UIBadgeTip final : public UIItemBase {
public:
    Ref<Text> mNameText;
    Ref<SceneObject> mMover;
    FIELDS(mNameText, mMover)

    void Show(std::string_view song);
    void MoveDisPlay(bool show);
};
