#pragma once
#include "ui/WindowBase.h"

#include <deque>

/// Short lines that rise, stay a moment and fade. Touches go through them. They lie where nothing else stands.
///
///     HintBoxWnd::Show("@video_failed");
class HintBoxWnd final : public WindowBase<HintBoxWnd, WindowKind::Hint> {
public:
    static void Show(const std::string& text);
    /// All later ones stay as long, until the scene ends.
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
    void Stay(const Ref<SceneObject>& line); ///< one that is said again stays longer

    float displayTime = 3;
    std::deque<std::string> waiting;
    std::vector<Ref<SceneObject>> lines; ///< the newest first
    std::string page;                    ///< on which they stand
    float pause = 0;                     ///< until the next one may begin
};
