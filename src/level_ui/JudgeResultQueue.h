#pragma once
#include "engine/ui/Text.h"
#include "level/RunScore.h"

/// The word for a landing. The next landing strikes it anew, under a flash of white. It stands in front of the ball,
/// where nothing comes any more.
///
///     judgeResultQueue->AddNewJudgment(ScoreGrade::PERFECT);
class JudgeResultQueue final : public Component {
public:
    Ref<SceneObject> judgmentTemplate; ///< a word for each grade, by its name, with the flash below it
    FIELDS(judgmentTemplate)

    void AddNewJudgment(ScoreGrade grade);

private:
    void OnCreate() override { judgmentTemplate->SetActive(false); }
    void OnFrame() override;
    void Show();

    Ref<Text> flash;
    float age = 0;
    float from = 0; ///< the size at which the strike has met it
};
