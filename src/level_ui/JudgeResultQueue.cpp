/*
 * Replays one pop, flash and fade for each graded landing, so a new word replaces the current one
 * instead of waiting behind it. AddNewJudgment resets the age, OnFrame advances it, and Show
 * derives scale, flash and alpha from it.
 */
#include "level_ui/JudgeResultQueue.h"

#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Control.h"

REGISTER(JudgeResultQueue)

namespace {

constexpr float popSeconds = 0.18f, flashSeconds = 0.3f, staySeconds = 0.6f, fadeSeconds = 0.25f;

float EaseOut(float time, float seconds) { return Ease::At(Ease::OutQuad, glm::clamp(time / seconds, 0.0f, 1.0f)); }

} // namespace

void JudgeResultQueue::AddNewJudgment(ScoreGrade grade) {
    // Read this before the template is activated below: a word still on screen restarts at 1.25
    // and shrinks, a fresh one grows from 0.6.
    startScale = judgmentTemplate->isActive() ? 1.25f : 0.6f;
    age = 0;
    for (SceneObject* word : judgmentTemplate->children()) {
        word->SetActive(word->name == Names::Of(grade));
        if (word->isActive()) flash = word->Child(0)->Get<Text>();
    }
    judgmentTemplate->SetActive(true);
    Show();
}

void JudgeResultQueue::OnFrame() {
    if (!judgmentTemplate->isActive()) return;
    age += Time::delta;
    Show();
    if (age >= staySeconds + fadeSeconds) judgmentTemplate->SetActive(false);
}

void JudgeResultQueue::Show() {
    judgmentTemplate->scale = vec3(glm::mix(startScale, 1.0f, EaseOut(age, popSeconds)));
    flash->colour.a = 1 - EaseOut(age, flashSeconds);
    // Until 0.6 seconds the time is negative and gets clamped to 0, so the word stays opaque.
    judgmentTemplate->Get<Group>()->alpha = 1 - EaseOut(age - staySeconds, fadeSeconds);
}
