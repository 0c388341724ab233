#pragma once
#include "ui/WindowBase.h"

#include <deque>

/// Shows short hints that rise, stay for a moment and fade, where they cover nothing else. Touches go through them.
///
///     HintBoxWnd::Show("@video_failed");
class HintBoxWnd final : public WindowBase<HintBoxWnd, WindowKind::Hint> {
public:
    static void Show(const std::string& text);
    /// This and all later hints stay for so many seconds, until the scene ends.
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
    void FollowPage();
    void ShowLine(const std::string& text);
    void Stay(const Ref<SceneObject>& line); ///< restarts its time if the same hint is shown again

    float displayTime = 3;
    std::deque<std::string> waiting;
    std::vector<Ref<SceneObject>> lines; ///< newest first
    std::string page;                    ///< the page that they belong to
    float pause = 0;                     ///< seconds until the next hint may appear
};
