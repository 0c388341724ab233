#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"

/// The lives that are left: a heart for each, and in numbers.
class LifeRow final : public Component {
public:
    Ref<SceneObject> hpTemplate;
    Ref<Text> hpTxt;
    Ref<Pop> hpReduceTxt; ///< "-1", rising from a heart that was lost
    FIELDS(hpTemplate, hpTxt, hpReduceTxt)

    int mCurLife = 0;

    void Show(int left, int total);

private:
    void ShowHearts(size_t total);
    void ShowLoss(int lost);

    std::vector<Ref<Image>> hpObjs;
};
