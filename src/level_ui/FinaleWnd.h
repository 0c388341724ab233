#pragma once
#include "engine/ui/Text.h"
#include "ui/NumberText.h"
#include "ui/WindowBase.h"

/// Shows the score in the sky after the last note, until the result opens.
class FinaleWnd final : public WindowBase<FinaleWnd, WindowKind::Hint> {
public:
    Ref<Text> words;
    Ref<NumberText> score;
    FIELDS(words, score)

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Show(const char* text, int total);
};
