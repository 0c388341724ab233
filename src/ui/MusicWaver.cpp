/*
 * Samples the music's spectrum every few frames and lets each bar glide towards its tone's
 * strength. OnFrame sets the targets and moves the bars, Draw mirrors them around the middle, and
 * Pulse briefly raises the swelling that Draw multiplies in. With few effects, both updating and
 * drawing stop.
 */
#include "ui/MusicWaver.h"

#include "core/Messages.h"
#include "core/Settings.h"
#include "engine/animate/Tween.h"
#include "engine/object/Register.h"
#include "engine/ui/Style.h"
#include "music/AudioManager.h"

REGISTER(MusicWaver)

namespace {

constexpr float pulseSeconds = 0.3f, maxSwelling = 2;

// The lower limit of 1 keeps a very negative extraFrames from causing a division or modulo by
// zero.
int GlideFrames() { return std::max(1, 20 + MusicWaver::extraFrames); }
int FramesPerUpdate() { return std::max(1, 3 + MusicWaver::extraFrames); }

} // namespace

void MusicWaver::Bar::Glide(float target) {
    framesLeft = GlideFrames();
    // With 20 frames, a glide from 0.2 to 0.8 takes steps of 0.03. New targets normally come every
    // 3 frames, so a bar covers about 15% of the remaining way each time and slows down as it gets
    // near.
    step = (std::min(target, 1.0f) - fill) / float(framesLeft);
}

void MusicWaver::Bar::Move() {
    if (framesLeft <= 0) return;
    fill += step;
    --framesLeft;
}

void MusicWaver::OnCreate() {
    Messages::Accent.Add(*this, [this] { Pulse(); });
}

void MusicWaver::Pulse() {
    if (!isRunning()) return;
    // A new accent drops the tweens still running and swells from the current value, so two tweens
    // never pull at it together.
    Tween::KillAll(*this);
    Tween::To(*this, swelling, maxSwelling, pulseSeconds)->OnComplete([this] {
        Tween::To(*this, swelling, 1, pulseSeconds);
    });
}

void MusicWaver::OnFrame() {
    if (Settings::hasFewEffects) return;
    if (++frame % FramesPerUpdate() == 0) {
        std::array<float, 128> tones;
        const bool isHeard = AudioManager::Instance().GetSpectrumData(tones);
        for (size_t i = 0; i < bars.size(); ++i)
            bars[i].Glide(isHeard ? rate * tones[i] * (1 + 0.8f * float(i)) : 0); // high tones are quieter
    }
    for (Bar& bar : bars) bar.Move();
}

void MusicWaver::Draw(Painter& painter) const {
    if (Settings::hasFewEffects) return;
    constexpr float width = 6;
    const Area area = rect().area();
    const float distance = area.size().x / (2 * barsPerSide), most = area.size().y;
    for (int i = 0; i < 2 * barsPerSide; ++i) {
        // With 12 bars per side, i = 0 gives bar 11, i = 11 and 12 both give bar 0, and i = 23
        // gives bar 11 again.
        const int bar = i < barsPerSide ? barsPerSide - 1 - i : i - barsPerSide;
        const Colour colour =
            Colour::Mix(Style::Colour("cyan"), Style::Colour("violet"), float(bar) / (barsPerSide - 1));
        // A fill of 0 leaves a height equal to the width, which the radius rounds to a dot. The
        // limit keeps swollen bars inside the area.
        const float height = std::min(most, width + (most - width) * bars[size_t(bar)].fill * swelling);
        const vec2 low(area.low.x + (float(i) + 0.5f) * distance - width / 2, area.low.y);
        painter.Box(low, low + vec2(width, height), {.radius = width / 2, .top = colour, .bottom = colour});
    }
}
