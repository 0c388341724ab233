/*
 * Checks small functions that each take a buff and a situation and return what the buff changes:
 * whether a miss is forgiven, the factor for points, the length of a fever, the light on a beat
 * and the lean of the camera. Most cases come in pairs, one where the buff applies and one where
 * it must do nothing.
 */
#include "level/NoteBuff.h"

#include "engine/base/Names.h"

#include <gtest/gtest.h>

using enum NoteBuff;

TEST(NoteBuff, EachDoesOnlyWhatItsNameSays) {
    // A buff that doesn't apply returns the neutral factor 1, even if the note carries another.
    // `DiamondScore` is different: it reduces a star to 0.
    const struct {
        NoteBuff buff;
        BuffedNote note;
        bool forgives;
        float pointsFactor;
    } cases[]{
        {BombImmune, {.type = NoteType::Bomb}, true, 1},
        {BombImmune, {}, false, 1},
        {FeverInvincible, {.isInFever = true}, true, 1},
        {FeverInvincible, {.type = NoteType::Bomb}, false, 1},
        {NotMissBeforeFirstCheckPoint, {}, true, 1},
        {NotMissBeforeFirstCheckPoint, {.hasPassedCheckPoint = true}, false, 1},
        {DiamondScore, {.type = NoteType::Diamond}, false, 1},
        {DiamondScore, {.type = NoteType::Star}, false, 0},
        {StarScore, {.type = NoteType::Star}, false, 1},
        {BossAddScore, {.type = NoteType::Boss, .pointsFactor = 1.5f}, false, 1.5f},
        {BossAddScore, {.pointsFactor = 1.5f}, false, 1},
        {FeverScore, {.isInFever = true, .pointsFactor = 1.2f}, false, 1.2f},
        {FeverScore, {.pointsFactor = 1.2f}, false, 1},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(c.forgives, Forgives(c.buff, c.note)) << Names::Of(c.buff);
        EXPECT_EQ(c.pointsFactor, FactorOf(c.buff, c.note)) << Names::Of(c.buff);
    }
    EXPECT_EQ(12, FeverSeconds(FeverTime, 10, 2));
    EXPECT_EQ(10, FeverSeconds(FeverScore, 10, 2));
    EXPECT_EQ(1, BeatLight(BeatFlash, 1, 5));
    EXPECT_EQ(0, BeatLight(BeatFlash, 1, 4));
    EXPECT_EQ(0, BeatLight(BeatFlash, 2, 9));
}

TEST(NoteBuff, TheCameraLeansTowardsTheHeldNote) {
    // The left note comes first in the calls. Only a held note counts, so `tap` has no effect. If
    // both are held, the larger last value wins, and equal values give both sides.
    const PressState none, tap{true, false, 4}, early{true, true, 4}, late{true, true, 5};
    EXPECT_EQ(Lean::None, CameraLean(CameraMove, tap, none));
    EXPECT_EQ(Lean::Left, CameraLean(CameraMove, early, tap));
    EXPECT_EQ(Lean::Both, CameraLean(CameraMove, early, early));
    EXPECT_EQ(Lean::Right, CameraLean(CameraMove, early, late));
    EXPECT_EQ(Lean::None, CameraLean(BeatFlash, early, early));
}
