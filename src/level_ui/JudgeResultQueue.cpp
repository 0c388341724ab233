#include "level_ui/JudgeResultQueue.h"

#include "engine/object/Template.h"
#include "engine/time/Time.h"
#include "engine/ui/Control.h"

REGISTER(JudgeResultQueue)

namespace {

constexpr float grows = 0.2f, rises = 0.5f, flashes = 0.4f, flashFades = 0.4f, stays = 0.7f, fades = 0.3f;
constexpr float isBeside = 0.5f; // a block so far from the middle of the screen lies on one side

float Share(float time, float seconds) { return Ease::At(Ease::OutQuad, glm::clamp(time / seconds, 0.0f, 1.0f)); }

} // namespace

void JudgeResultQueue::OnCreate() {
    judgmentTemplate->SetActive(false);
    for (JudgeResult& one : all) one.object = Instantiate(judgmentTemplate, &object());
}

void JudgeResultQueue::AddNewJudgment(ScoreGrade grade, float nextAside) {
    if (std::abs(nextAside) > isBeside) side = nextAside > 0 ? -1 : 1;
    for (JudgeResult& one : all)
        if (one.object->active() && --one.slot < 0) one.fadesAt = std::min(one.fadesAt, one.age);

    JudgeResult& one = all[next++ % all.size()];
    one = {.object = one.object, .JudgmentType = grade, .fadesAt = stays, .slot = int(positions.size()) - 1};
    for (SceneObject* word : one.object->children()) {
        word->SetActive(word->name == Names::Of(grade));
        if (!word->active()) continue;
        one.flash = word->Child(0)->Get<Text>();
        one.object->position = {side * (aside - word->Get<Text>()->preferredWidth() / 2), 0, 0};
    }
    one.object->SetActive(true);
    Show(one);
}

void JudgeResultQueue::OnFrame() {
    for (JudgeResult& one : all) {
        if (!one.object->active()) continue;
        one.age += Time::delta;
        Show(one);
        if (one.age >= one.fadesAt + fades) one.object->SetActive(false);
    }
}

void JudgeResultQueue::Show(JudgeResult& one) const {
    one.object->scale = vec3(glm::mix(0.5f, one.JudgmentType == ScoreGrade::GOOD ? 1.1f : 1, Share(one.age, grows)));
    const float height = positions[size_t(std::max(one.slot, 0))];
    one.object->position.y += (height - one.object->position.y) * std::min(1.0f, Time::delta / (rises / 8));
    one.flash->colour.a = 1 - Share(one.age - flashes, flashFades);
    one.object->Get<Group>()->alpha = 1 - Share(one.age - one.fadesAt, fades);
}
