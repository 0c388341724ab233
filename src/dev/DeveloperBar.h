#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// In a corner while the game runs with `--dev`: pictures a second, and every language one tap away.
class DeveloperBar final : public UIItemBase {
public:
    Ref<Text> fpsText;
    Ref<Button> btnLast, btnNext;
    Ref<Text> language;
    FIELDS(fpsText, btnLast, btnNext, language)

    static void Show();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ChangeLanguage(int step);

    int frames = 0;
    double since = 0;
};
