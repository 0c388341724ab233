#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"

/// Shows the remaining lives as hearts, and also as "5/6" if there are more than three.
class LifeRow final : public Component {
public:
    Ref<SceneObject> hpTemplate;
    Ref<Text> hpTxt;
    Ref<Pop> hpReduceTxt; ///< "-1", rising from a lost heart
    FIELDS(hpTemplate, hpTxt, hpReduceTxt)

    int remaining = 0;

    void Show(int left, int total);

private:
    void ShowHearts(size_t total);
    void ShowLoss(int lost);

    std::vector<Ref<Image>> hearts;
};
