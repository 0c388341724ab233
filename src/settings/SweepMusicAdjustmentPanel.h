#pragma once
#include "engine/render/Particles.h"
#include "engine/sound/Source.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"

/// Breaks once in each pass, when the line reaches it.
class MusicAdjustmentBlock final : public Control {
public:
    Ref<SceneObject> image;
    Maybe<Particles> pieces;
    FIELDS(image, pieces)

    void Hit();
    void Reshow();

private:
    bool broken = false;
};

/// Finds out how late the player hears the music. Four beats sound again and again, a line passes four marks, and the
/// last one breaks. He taps along, or moves the slider, until eye and ear agree.
///
/// The clip follows a clock like the song of a level does, so what fits here fits there.
class SweepMusicAdjustmentPanel final : public Control {
public:
    static constexpr std::array beats{1 / 3.0f, 1.0f, 5 / 3.0f, 7 / 3.0f}; ///< in the clip, seconds
    static constexpr float earliest = -0.4f, latest = 0.6f;

    Ref<Control> track;
    Ref<SceneObject> way, line, tapMark;
    std::array<Ref<Panel>, 5> tapped; ///< one for each tap that counts; older ones are forgotten
    std::array<Ref<Panel>, 3> beat;
    Ref<MusicAdjustmentBlock> content;
    Ref<Text> tapText, delayText, lateText;
    Ref<Slider> delaySlider;
    Ref<Button> btnLess, btnMore, btnSave, btnCancel, btnDefault;
    FIELDS(track, way, line, tapMark, tapText, tapped, beat, content, delayText, lateText, delaySlider, btnLess,
           btnMore, btnSave, btnCancel, btnDefault)

    Function<void()> closeEvent;

    /// Hundredths of a second, as they are shown and saved.
    static int Hundredths(float seconds);
    static std::string Written(int hundredths);
    /// What a tap says about the delay, or nothing when it meets no beat.
    static std::optional<float> DelayOf(float tap);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void RestartPass();
    void Tap();
    void ShowDelay(float seconds);
    void AddDelay(int hundredths);
    void Save(int milliseconds);
    float HeightOf(float clipTime) const;

    Clock clock;
    Source music;
    int delay = 0;           ///< hundredths of a second
    float shownDelay = 0;    ///< the marks are on their way
    std::vector<float> taps; ///< the delay that each of the last ones asks for
};
