#pragma once
#include "ui/WindowBase.h"

#include <deque>

/// Short lines that rise, stay a moment and fade. Touches go through them.
///
///     HintBoxWnd::Show("@video_failed");
class HintBoxWnd final : public WindowBase<HintBoxWnd> {
public:
    static void Show(const std::string& text, float seconds = 3);
    void OnValue(const std::string& text) { Enqueue(text, 3); }

    Ref<SceneObject> lineTemplate;
    FIELDS(lineTemplate)

protected:
    void OnOpen() override;
    void OnFrame() override;
    void ShowSample() override;

private:
    struct Hint {
        std::string text;
        float seconds;
    };
    void Enqueue(const std::string& text, float seconds);
    void ShowLine(const Hint& hint);

    std::deque<Hint> waiting;
    std::vector<Ref<SceneObject>> lines; ///< the newest first
    float pause = 0;                     ///< until the next one may begin
};
