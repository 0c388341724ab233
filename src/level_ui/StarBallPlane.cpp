/*
 * Shows how close the player's stars are to the next ball. Show sets everything at once and stops
 * a running animation, while FillUp uses Show to find the new value and then moves the bar there
 * from the old one.
 */
#include "level_ui/StarBallPlane.h"

#include "content/Localize.h"
#include "content/StarBall.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"
#include "ui/HintBoxWnd.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(StarBallPlane)

void StarBallPlane::OnCreate() {
    object().GetOrAdd<Touch>().onClick = [](const Pointer&) {
        if (StarBall::IsEarned())
            Windows::SketchRateWnd.Open();
        else if (StarBall::Goal())
            HintBoxWnd::Show(Localize::Text("star_ball", StarBall::StarsToGo()));
    };
    Messages::UpdateShop.Add(*this, [this] { FillUp(); }); // the next ball may have changed
    Show(0);
}

void StarBallPlane::Show(int starsToCome) {
    const auto* nextBall = StarBall::Goal();
    SetActive(nextBall != nullptr);
    if (!nextBall) return;
    ball->ball = nextBall->Model();
    // With 12 stars and 3 still to come, this shows 9.
    const int stars = std::max(StarBall::Stars() - starsToCome, 0);
    starsText->text = fmt::format("{}/{}", stars, nextBall->SpecialNum);
    Tween::KillAll(*starsFill);
    starsFill->value = std::min(float(stars) / float(nextBall->SpecialNum), 1.0f);
}

void StarBallPlane::FillUp() {
    constexpr float fillSeconds = 0.6f;
    const float before = starsFill->value;
    Show(0);
    // When a new goal makes the bar shorter, it stays at the value that Show has set, without
    // moving.
    if (starsFill->value <= before) return;
    // Takes the final value as the target and puts the bar back where it was.
    const float now = std::exchange(starsFill->value, before);
    Tween::To(*starsFill, starsFill->value, now, fillSeconds);
}
