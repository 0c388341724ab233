#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Style.h"

/// Plays a motion from the style sheet whenever its object is shown or `Play` is called. Hides the object at the end,
/// unless `stays` is set or the motion repeats.
///
///     { "name": "comboDisplay", "is": "Pop", "motion": "combo", "children": [ … ] }
///
///     comboDisplay->Play();
class Pop final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    Motion motion;
    bool stays = false;
    FIELDS(motion, stays)

    void Play();
    void ChangeLook(Look& look) const override { look.alpha *= alpha; }

private:
    void OnEnable() override;
    void OnFrame() override;
    void ApplyMotion();
    float duration() const;
    float CurrentValue(const std::vector<float>& values) const;

    float elapsed = 0; ///< seconds since the motion started
    float alpha = 1;
};
