#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"

/// Shows a heart for each life, grey once lost. Runs with more than three lives also show a text like "5/6".
class LifeRow final : public Component {
public:
    Ref<SceneObject> heartTemplate;
    Ref<Text> livesText;
    Ref<Pop> lostText; ///< "-1", rising from a lost heart
    FIELDS(heartTemplate, livesText, lostText)

    int remaining = 0;

    void Show(int left, int total);

private:
    void ShowHearts(size_t total);
    void ShowLoss(int lost);

    std::vector<Ref<Image>> hearts;
};
