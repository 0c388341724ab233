#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// Something that a lesson shows between two moments of its level.
struct StoryStepData {
    enum StoryStepType {
        Template, ///< a sign of its own; that of the second place is mirrored
        Text,
        ImageBG, ///< the dark behind the words
    };
    float startTime = 0, endTime = 0; ///< seconds on the clock of the level
    StoryStepType type = Text;
    int index = 0;         ///< the first place or the second one
    std::string content{}; ///< a text, or the name of a template
    vec2 position{0};      ///< of a sign

    bool isShown = false;
    Ref<SceneObject> sign{};
};

/// Words and signs that a lesson shows over its level, each for its time. In the end it asks how to go on.
///
///     Windows::Open("InGameTutorialWnd", std::vector<StoryStepData>{{.endTime = 4, .content = "@slide_to_steer"}});
class InGameTutorialWnd final : public WindowBase<InGameTutorialWnd, WindowKind::Hint> {
public:
    std::array<Ref<SceneObject>, 2> imageBg, slot;
    std::array<Ref<Text>, 2> text;
    Ref<SceneObject> steps, storyPanel;
    Ref<Text> storyText;
    Ref<Button> btnFirstSong, btnSkip, btnLeave;
    FIELDS(imageBg, slot, text, steps, storyPanel, storyText, btnFirstSong, btnSkip, btnLeave)

    void OnValue(const std::vector<StoryStepData>& lesson);

protected:
    void OnOpen() override;
    void OnFrame() override;
    void ShowSample() override;

private:
    void ShowMissTips();
    void ShowStep(StoryStepData& step, bool on);
    void ShowFirstSongPanel();
    void Skip();

    std::vector<StoryStepData> story;
    bool mMissTipsReady = true; ///< it is given once
};
