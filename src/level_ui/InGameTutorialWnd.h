#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// A text, a sign or a background that a lesson shows for some time.
struct StoryStepData {
    enum StoryStepType {
        Template, ///< a sign from a template, mirrored if `slot` is 1
        Text,
        ImageBG, ///< the dark background of a text
    };
    float startTime = 0, endTime = 0; ///< seconds on the level clock
    StoryStepType type = Text;
    int slot = 0;          ///< 0: the upper one, 1: the lower one
    std::string content{}; ///< the text, or the sign's template
    vec2 position{0};      ///< position of a sign

    bool isShown = false;
    Ref<SceneObject> sign{};
};

/// Shows the texts and signs of a lesson during its level. At the end it asks the player what to do next. Only the
/// workshop opens this window.
///
///     InGameTutorialWnd::Open({{.endTime = 4, .content = "@slide_to_steer"}});
class InGameTutorialWnd final : public WindowBase<InGameTutorialWnd, WindowKind::Hint> {
public:
    std::array<Ref<SceneObject>, 2> shade, slot;
    std::array<Ref<Text>, 2> text;
    Ref<SceneObject> steps, storyPanel;
    Ref<Text> storyText;
    Ref<Button> btnFirstSong, btnSkip, btnLeave;
    FIELDS(shade, slot, text, steps, storyPanel, storyText, btnFirstSong, btnSkip, btnLeave)

    void OnValue(const std::vector<StoryStepData>& lesson);

protected:
    void OnOpen() override;
    void OnFrame() override;
    void ShowSample() override;

private:
    void ShowMissHint();
    void ShowStep(StoryStepData& step, bool isVisible);
    void ShowFirstSongPanel();
    void Skip();

    std::vector<StoryStepData> story;
    bool canShowMissHint = true;
};
