#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Style.h"

/// Moves its object as the style sheet says, each time it is shown or told to, and then hides it or lets it stay.
///
///     { "name": "Combo", "is": "Pop", "motion": "combo", "children": [ … ] }
///
///     Combo->Play();
class Pop final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    Motion motion;
    bool stays = false;
    FIELDS(motion, stays)

    void Play();
    void Change(Look& look) const override { look.alpha *= alpha; }

private:
    void OnEnable() override;
    void OnFrame() override;
    void Move();
    float length() const;
    float Along(const std::vector<float>& values) const; ///< what they have come to

    float age = 0;
    float alpha = 1;
};
