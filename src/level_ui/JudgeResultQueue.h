#pragma once
#include "engine/ui/Text.h"
#include "level/RunScore.h"

/// The words for landings. Each pops up beside the ball under a flash of white, pushes the older ones down and fades.
/// It takes the side on which the ball has nothing to look for.
///
///     judgeResultQueue->AddNewJudgment(ScoreGrade::PERFECT, block.x - camera.x);
class JudgeResultQueue final : public Component {
public:
    Ref<SceneObject> judgmentTemplate; ///< a word for each grade, by its name, with the flash below it
    std::array<float, 3> positions{};  ///< heights, the newest word's last
    float aside = 0;                   ///< from the middle of the screen to the outer edge of every word
    FIELDS(judgmentTemplate, positions, aside)

    void AddNewJudgment(ScoreGrade grade, float nextAside);

private:
    struct JudgeResult {
        Ref<SceneObject> object;
        Ref<Text> flash{};
        ScoreGrade JudgmentType = ScoreGrade::None;
        float age = 0;
        float fadesAt = 0;
        int slot = 0;
    };

    void OnCreate() override;
    void OnFrame() override;
    void Show(JudgeResult& one) const;

    std::array<JudgeResult, 6> all; ///< three that stay and three that fade
    size_t next = 0;
    float side = 1; ///< -1 left
};
