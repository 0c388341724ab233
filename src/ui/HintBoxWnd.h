#pragma once
#include "ui/WindowBase.h"

#include <deque>

/// Shows short hints in a free place on the screen. They rise, stay for a moment and fade. Touches go through them.
///
///     HintBoxWnd::Show("@video_failed");
class HintBoxWnd final : public WindowBase<HintBoxWnd, WindowKind::Hint> {
public:
    static void Show(const std::string& text);
    /// Not used yet. Also sets how long this hint and later ones stay on the screen.
    static void Show(const std::string& text, float seconds);
    void OnValue(const std::string& text) { Enqueue(text); }

    Ref<SceneObject> lineTemplate;
    FIELDS(lineTemplate)

protected:
    void OnOpen() override;
    void OnFrame() override;
    void ShowSample() override;

private:
    void Enqueue(const std::string& text);
    void HideOldHints();
    void ShowLine(const std::string& text);
    void RestartTime(const Ref<SceneObject>& line); ///< keeps the hint on the screen for `shownSeconds` from now

    float shownSeconds = 3;
    std::deque<std::string> waiting;
    std::vector<Ref<SceneObject>> lines; ///< newest first
    std::string page;                    ///< name of the page that `lines` belong to
    float secondsToNext = 0;
};
