#pragma once
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Announces a song's first full combo while the last note fades. It is gone before the result appears.
class UIBadgeTip final : public UIItemBase {
public:
    Ref<Text> songName;
    Ref<SceneObject> card;
    FIELDS(songName, card)

    void Show(std::string_view song);
    void Slide(bool isShown);
};
