#pragma once
#include "engine/render/Particles.h"
#include "engine/sound/Source.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"

/// A block that breaks when the line reaches it, and is whole again when the line starts over.
class MusicAdjustmentBlock final : public Control {
public:
    Ref<SceneObject> image;
    Maybe<Particles> pieces;
    FIELDS(image, pieces)

    void Hit();
    void Repair();

private:
    bool isBroken = false;
};

/// Finds out how late the player hears the music. Four beats repeat while a line passes three marks and a block. The
/// player taps along, or moves the slider, until they see and hear the beats at the same time.
///
/// The beats follow a clock in the same way as the song of a level, so the result is right for levels, too.
class SweepMusicAdjustmentPanel final : public Control {
public:
    static constexpr std::array beats{1 / 3.0f, 1.0f, 5 / 3.0f, 7 / 3.0f}; ///< seconds from the clip's start
    static constexpr float minDelay = -0.4f, maxDelay = 0.6f; ///< limits in seconds; below 0, the music starts earlier

    Ref<Control> track;
    Ref<SceneObject> way, line, tapMark;
    std::array<Ref<Panel>, beats.size()> tapped; ///< one lights up for each recent tap that agrees with the others
    std::array<Ref<Panel>, 3> beat;
    Ref<MusicAdjustmentBlock> content;
    Ref<Text> tapText, delayText, lateText;
    Ref<Slider> delaySlider;
    Ref<Button> btnLess, btnMore, btnSave, btnCancel, btnDefault;
    FIELDS(track, way, line, tapMark, tapText, tapped, beat, content, delayText, lateText, delaySlider, btnLess,
           btnMore, btnSave, btnCancel, btnDefault)

    Function<void()> onClose;

    /// Limits a delay to the possible range and converts it to hundredths of a second.
    static int ToHundredths(float seconds);
    static std::string DelayText(int hundredths);
    /// Returns the delay that a tap at this time suggests, or nullopt if no beat is close enough.
    static std::optional<float> DelayFromTap(float clipSeconds);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void RestartPass();
    void Tap();
    void ShowDelay(float seconds);
    void AddDelay(int hundredths);
    void Save(int milliseconds);
    float YAt(float clipSeconds) const;

    Clock clock;
    Source music;
    int delay = 0;           ///< in hundredths of a second; below 0, the music starts earlier
    float shownDelay = 0;    ///< seconds; follows `delay` smoothly
    std::vector<float> taps; ///< delays that the last taps suggest, in seconds
    bool isSettled = false;  ///< the taps have agreed on a delay
};
