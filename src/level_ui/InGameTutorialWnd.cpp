/*
 * Runs a lesson on the level clock. OnValue takes the steps, OnFrame compares each one's time span
 * with the clock, and ShowStep switches its objects on or off. When all steps are over, the song
 * is held and a panel asks what to do next. A fall can add one more step, the miss hint.
 */
#include "level_ui/InGameTutorialWnd.h"

#include "engine/object/Register.h"
#include "engine/object/Template.h"
#include "flow/GameFlowManager.h"
#include "play/GameScene.h"

#include <algorithm>

REGISTER(InGameTutorialWnd)

static float LevelSeconds() {
    const auto song = Performance::Instance();
    // Without a song the clock stands at 0.
    return song ? song->now() : 0;
}

void InGameTutorialWnd::OnOpen() {
    storyText->text = "@guide_done";
    btnFirstSong->onClick = [] {
        GameFlowManager::EnterGame({.song = SongTable::Instance().FindBySortId(1), .from = "lesson"});
    };
    btnSkip->onClick = [this] { Skip(); };
    btnLeave->onClick = [] { GameFlowManager::GoHome(); };
    Performance::StateChanged.Add(*this, [this](Performance::State now, Performance::State) {
        if (now == Performance::State::Falling) ShowMissHint();
        if (now == Performance::State::Over) Close();
    });
}

void InGameTutorialWnd::OnValue(const std::vector<StoryStepData>& lesson) {
    // Old steps have to be hidden before they are replaced, since the new list no longer knows
    // what they left on screen.
    for (auto& step : story) ShowStep(step, false);
    story = lesson;
}

/// Hides old steps first and then shows new ones, because they may share a slot.
void InGameTutorialWnd::OnFrame() {
    // An empty story must stop here, because all_of is true for an empty list and would open the
    // panel at once.
    if (story.empty() || storyPanel->isActive()) return;
    const float now = LevelSeconds();
    // The end is exclusive: at 4 s, a step that ends at 4 is over and one that starts at 4 is due,
    // so they can follow each other in one slot.
    const auto isDue = [now](const StoryStepData& step) { return now >= step.startTime && now < step.endTime; };
    for (bool isVisible : {false, true})
        for (auto& step : story)
            if (isDue(step) == isVisible) ShowStep(step, isVisible);
    if (std::ranges::all_of(story, [now](auto& step) { return now >= step.endTime; })) ShowFirstSongPanel();
}

void InGameTutorialWnd::ShowStep(StoryStepData& step, bool isVisible) {
    // OnFrame calls this in every frame, so only a change may get through; otherwise a sign would
    // be created again each time.
    if (std::exchange(step.isShown, isVisible) == isVisible) return;
    const auto place = size_t(step.slot);
    switch (step.type) {
    case StoryStepData::Text:
        text[place]->text = step.content;
        slot[place]->SetActive(isVisible);
        break;
    case StoryStepData::ImageBG: shade[place]->SetActive(isVisible); break;
    case StoryStepData::Template:
        step.sign->Destroy();
        if (!isVisible) break;
        step.sign = Instantiate(step.content, steps);
        step.sign->position = vec3(step.position, 0);
        if (place == 1) step.sign->scale.x *= -1;
    }
}

void InGameTutorialWnd::ShowMissHint() {
    constexpr float hintSeconds = 3;
    // The hint comes only once in the window's life, however often the ball falls.
    if (!std::exchange(canShowMissHint, false)) return;
    // A fall at 10 s shows the hint until 13 s. As a step of the story, it also delays the final
    // panel until then.
    story.push_back(
        {.startTime = LevelSeconds(), .endTime = LevelSeconds() + hintSeconds, .slot = 1, .content = "@miss_hint"});
}

void InGameTutorialWnd::ShowFirstSongPanel() {
    if (auto song = Performance::Instance()) song->Hold();
    storyPanel->SetActive(true);
}

void InGameTutorialWnd::Skip() {
    Close();
    // The song is held if the panel was opened during a run, and would stay so without this.
    if (auto song = Performance::Instance(); song && song->state == Performance::State::Held) song->Continue();
}

/// Plays a short lesson during a run. Otherwise shows its beginning and the question at its end.
void InGameTutorialWnd::ShowSample() {
    const float now = LevelSeconds();
    OnValue({{.startTime = now, .endTime = now + 8, .type = StoryStepData::ImageBG, .slot = 1},
             {.startTime = now, .endTime = now + 4, .content = "@miss_hint"},
             {.startTime = now + 4, .endTime = now + 8, .content = "@slide_to_steer"}});
    // Shows the first steps at once instead of in the next frame.
    OnFrame();
    const auto song = Performance::Instance();
    if (!song || !song->IsPlaying()) ShowFirstSongPanel();
}
