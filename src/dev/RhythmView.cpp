/*
 * Turns the song of the running level into a line of text. OnFrame notices a new clip and has a
 * job analyse it; the finished analysis feeds the rhythm events, whose handlers write the text.
 */
#include "dev/RhythmView.h"

#include "engine/base/Job.h"
#include "engine/object/Register.h"
#include "engine/ui/Text.h"
#include "play/GameScene.h"

REGISTER(RhythmView)

void RhythmView::OnCreate() {
    rhythm.onOnset.Add([this](std::string_view band, Onset) { hasBass |= band == "bass"; });
    rhythm.onSubBeat.Add([this](Beat beat, int quarter) {
        // Clears the flag as it reads it, so a bass onset marks one quarter only.
        const char* bassMark = std::exchange(hasBass, false) ? "*" : "";
        object().Get<Text>()->text =
            fmt::format("{:.0f} {}{}", beat.bpm, std::string(size_t(quarter) + 1, '|'), bassMark);
    });
}

void RhythmView::OnFrame() {
    const auto game = GameScene::Instance();
    const auto clip = game ? game->level.clip : nullptr;
    if (clip != analysedClip) Analyse(clip);
    if (song.totalFrames == 0) return;
    const float now = Performance::Instance()->now();
    // When the clock has gone back, the events start again from the new time.
    if (now < std::exchange(lastSeconds, now)) rhythm.Start(song, now);
    rhythm.Update(now);
}

void RhythmView::Analyse(const std::shared_ptr<const Clip>& clip) {
    analysedClip = clip;
    song = {};
    object().Get<Text>()->text = "";
    if (!clip) return;
    Job::Start<std::optional<SongAnalysis>>(
        *this,
        [clip](JobStatus& status) { return SongAnalyzer::AnalyzeSong(SongSound::Of(clip), status, {{"bass", 0, 10}}); },
        [this, clip](std::optional<SongAnalysis> analysis) {
            // The level may have changed clips during the job; a late result is dropped.
            if (!analysis || clip != analysedClip) return;
            song = std::move(*analysis);
            rhythm.Start(song, lastSeconds);
        });
}
