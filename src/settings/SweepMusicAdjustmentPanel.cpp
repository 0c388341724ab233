#include "settings/SweepMusicAdjustmentPanel.h"

#include "content/Localize.h"
#include "core/Settings.h"
#include "engine/animate/Approach.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/object/Register.h"
#include "engine/sound/AudioFile.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>

REGISTER(MusicAdjustmentBlock)
REGISTER(SweepMusicAdjustmentPanel)

namespace {

constexpr float passSeconds = 4;  // how long the line moves, and the length of calibration.flac
constexpr float pauseSeconds = 1; // how long the line waits before it starts over
// Hundredths of a second. With this delay or a lower one, landings sound late, because only music can start earlier.
constexpr int landingsAreLateFrom = -10;
constexpr float agreeSeconds = 0.06f; // how far a tap may be from the median
constexpr float followSpeed = 12;     // how fast the marks move to their new places
constexpr float leadSeconds = 0.4f;   // shown before the clip starts; a large delay moves the first mark there

} // namespace

void MusicAdjustmentBlock::Hit() {
    if (std::exchange(isBroken, true)) return;
    image->SetActive(false);
    if (pieces) pieces->Play();
}

void MusicAdjustmentBlock::Repair() {
    isBroken = false;
    image->SetActive(true);
}

int SweepMusicAdjustmentPanel::ToHundredths(float seconds) {
    const double value = std::clamp(seconds, minDelay, maxDelay);
    return int((value + (value > 0 ? 0.001 : -0.001)) * 100);
}

std::string SweepMusicAdjustmentPanel::DelayText(int hundredths) {
    return Localize::Text("seconds", (hundredths < 0 ? "" : "+") + *Numbers::Text(float(hundredths) / 100, "0.00"));
}

std::optional<float> SweepMusicAdjustmentPanel::DelayFromTap(float clipSeconds) {
    // late taps get more room than early ones, because the beats are too close together for the whole range of delays
    for (float time : beats)
        if (const float late = clipSeconds - time; late > -0.25f && late < -minDelay) return -late;
    return {};
}

void SweepMusicAdjustmentPanel::OnCreate() {
    auto clip = AudioFile::Read(Files::Assets("sounds/calibration.flac"));
    if (!clip.clip) Log::Error("calibration.flac: {}", clip.error);
    music.clip = clip.clip;

    track->object().GetOrAdd<Touch>().onPress = [this](const Pointer&) { Tap(); };
    delaySlider->onChanged = [this](float seconds) { ShowDelay(seconds); };
    btnLess->onClick = [this] { AddDelay(-1); };
    btnMore->onClick = [this] { AddDelay(1); };
    btnSave->onClick = [this] { Save(delay * 10); };
    btnDefault->onClick = [this] { Save(0); };
    btnCancel->onClick = [this] { onClose(); };

    ShowDelay(float(Settings::musicDelay) / 1000);
    shownDelay = float(delay) / 100;
    RestartPass();
}

void SweepMusicAdjustmentPanel::RestartPass() {
    clock.seconds = -pauseSeconds;
    clock.isRunning = true;
    music.Follow(clock);
    content->Repair();
}

void SweepMusicAdjustmentPanel::OnFrame() {
    if (clock.seconds >= passSeconds) RestartPass();
    const auto now = float(clock.seconds);
    Approach(shownDelay, float(delay) / 100, followSpeed);

    line->position.y = YAt(std::max(now, -leadSeconds));
    for (size_t i = 0; i < beats.size(); ++i) {
        const float due = beats[i] - shownDelay;
        SceneObject& mark = i < beat.size() ? beat[i]->object() : content->object();
        mark.position.y = YAt(due);
        if (i < beat.size())
            beat[i]->fill = now >= due ? "cyan" : "frame";
        else if (now >= due)
            content->Hit();
    }
}

float SweepMusicAdjustmentPanel::YAt(float clipSeconds) const {
    return -(clipSeconds + leadSeconds) / (passSeconds + leadSeconds) * Rect::Of(*way)->size().y;
}

/// Sets the delay to the median of the last taps, once all of them agree. Three of four often agree by chance.
void SweepMusicAdjustmentPanel::Tap() {
    tapMark->SetActive(true);
    tapMark->position.y = line->position.y;
    tapMark->scale = {1.15f, 3, 1};
    tapMark->ScaleTo(1, 0.3f);
    auto delayFromTap = DelayFromTap(float(clock.seconds));
    if (!delayFromTap) return;
    taps.push_back(*delayFromTap);
    if (taps.size() > tapped.size()) taps.erase(taps.begin());
    auto sorted = taps;
    std::ranges::sort(sorted);
    const float median = (sorted[(sorted.size() - 1) / 2] + sorted[sorted.size() / 2]) / 2;
    const auto agrees = [&](float one) { return std::abs(one - median) < agreeSeconds; };
    const auto agreeing = size_t(std::ranges::count_if(taps, agrees));
    const bool isDone = agreeing == tapped.size();
    if (!isDone && isSettled) return; // players may go on tapping after the end
    for (size_t i = 0; i < tapped.size(); ++i) tapped[i]->fill = i < agreeing ? "cyan" : "glass";
    if (!isDone) return;
    isSettled = true;
    tapText->text = "@delay_done";
    ShowDelay(median);
}

void SweepMusicAdjustmentPanel::ShowDelay(float seconds) {
    delay = ToHundredths(seconds);
    delaySlider->value = float(delay) / 100;
    delayText->text = DelayText(delay);
    const bool hearsLandings = Settings::isSoundOn && Settings::areLandingSoundsOn;
    lateText->SetActive(hearsLandings && delay <= landingsAreLateFrom);
}

void SweepMusicAdjustmentPanel::AddDelay(int hundredths) { ShowDelay(float(delay + hundredths) / 100); }

void SweepMusicAdjustmentPanel::Save(int milliseconds) {
    Settings::musicDelay = milliseconds;
    onClose();
}
