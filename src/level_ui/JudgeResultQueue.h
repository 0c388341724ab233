#pragma once
#include "engine/ui/Text.h"
#include "level/RunScore.h"

/// Shows the word for each landing, like "Perfect". It pops up with a white flash in front of the ball, where it covers
/// no blocks.
///
///     judgeResultQueue->AddNewJudgment(ScoreGrade::PERFECT);
class JudgeResultQueue final : public Component {
public:
    Ref<SceneObject> judgmentTemplate; ///< has one text per grade, named after it, with the flash as its child
    FIELDS(judgmentTemplate)

    void AddNewJudgment(ScoreGrade grade);

private:
    void OnCreate() override { judgmentTemplate->SetActive(false); }
    void OnFrame() override;
    void Show();

    Ref<Text> flash;
    float age = 0;
    float startScale = 0;
};
