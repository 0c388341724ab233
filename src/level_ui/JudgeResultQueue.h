#pragma once
#include "engine/ui/Text.h"
#include "level/RunScore.h"

/// Shows a word for each landing, like "Perfect". It pops up below the ball, where it covers no blocks, and flashes
/// white.
///
///     judgeResultQueue->AddNewJudgment(ScoreGrade::PERFECT);
class JudgeResultQueue final : public Component {
public:
    Ref<SceneObject> judgmentTemplate; ///< has a text named after each grade, with its flash as a child
    FIELDS(judgmentTemplate)

    void AddNewJudgment(ScoreGrade grade);

private:
    void OnCreate() override { judgmentTemplate->SetActive(false); }
    void OnFrame() override;
    void Show();

    Ref<Text> flash;
    float age = 0; ///< seconds since the word appeared
    float startScale = 0;
};
