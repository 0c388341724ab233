#pragma once
#include "engine/ui/Text.h"
#include "level/RunScore.h"

/// The words for landings. Each pops up beside the ball under a flash of white, pushes the older ones up and fades.
///
///     judgeResultQueue->AddNewJudgment(ScoreGrade::PERFECT);
class JudgeResultQueue final : public Component {
public:
    Ref<SceneObject> judgmentTemplate; ///< a word for each grade, by its name, with the flash below it
    std::array<float, 3> positions{};  ///< heights, the newest word's last
    FIELDS(judgmentTemplate, positions)

    void AddNewJudgment(ScoreGrade grade);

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
};
