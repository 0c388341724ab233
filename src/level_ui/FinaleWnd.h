#pragma once
#include "engine/ui/Text.h"
#include "ui/NumberText.h"
#include "ui/WindowBase.h"

/// Stands in the sky while the last note rings, until the result comes.
class FinaleWnd final : public WindowBase<FinaleWnd, WindowKind::Hint> {
public:
    Ref<Text> words;
    Ref<NumberText> score;
    FIELDS(words, score)

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Show(const char* text, int points);
};
