#pragma once
#include "engine/ui/Text.h"
#include "level/RunScore.h"

/// The word for a landing, beside the ball. The next landing strikes it anew, under a flash of white. It stands on the
/// side on which the ball has nothing to look for.
///
///     judgeResultQueue->AddNewJudgment(ScoreGrade::PERFECT, block.x - camera.x);
class JudgeResultQueue final : public Component {
public:
    Ref<SceneObject> judgmentTemplate; ///< a word for each grade, by its name, with the flash below it
    float aside = 0;                   ///< from the middle of the screen to the outer edge of every word
    FIELDS(judgmentTemplate, aside)

    void AddNewJudgment(ScoreGrade grade, float nextAside);

private:
    void OnCreate() override { judgmentTemplate->SetActive(false); }
    void OnFrame() override;
    void Show();

    Ref<Text> flash;
    float age = 0;
    float from = 0; ///< the size at which the strike has met it
    float side = 1; ///< -1 left
};
