/*
 * Looks up each id in the comma-separated BuffList of the ball in use and writes its effect into
 * the run's score and landing widths. The widths are reset first, but the score is changed in
 * place, so livesAfterRevive must hold its starting value before the call. If the ball has no row,
 * only the widths are reset.
 */
#include "play/BallBuffs.h"

#include "data/BuffTable.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/base/Numbers.h"

namespace {

/// Ids in assets/tables/buffs.txt.
enum Buff { ReviveLives = 6001, Width, Diamonds, Points, Upgrade, Middle, Armour };

constexpr int onPerfect = 0; ///< TriggerType of buffs for perfect landings

} // namespace

void BallBuffs::Apply(RunScore& score, LandingWidths& widths) {
    widths = {};
    auto* ball = WeaponTable::Instance().Find(PlayerAccount::ballInUse);
    if (!ball) return;
    for (auto id : TableParser::Split(ball->BuffList, ",", false)) {
        auto* buff = BuffTable::Instance().Find(Numbers::Read<int>(id).value_or(0));
        if (!buff) continue;
        const int value = buff->ValueAt(buff->level());
        // The value is a percentage: 20 gives 1 + 20 * 0.01 = 1.2.
        const float more = 1 + float(value) * 0.01f;
        switch (buff->Id) {
        case ReviveLives: score.livesAfterRevive += value; break;
        case Width: widths.block = more; break;
        case Diamonds: score.diamondRate = more; break;
        case Points: score.scoreRate = more; break;
        case Upgrade: score.goodsToUpgrade = value; break;
        case Middle: widths.perfect = more; break;
        case Armour: score.RestoreLives(score.maxLives + value); break;
        }
        // Checked apart from the id, so a buff handled in the switch can also set the rate for
        // perfect landings.
        if (buff->TriggerType != onPerfect || buff->EffectType != BuffEffectType::Score_Rate) continue;
        // Counted in thousandths: 1500 gives a rate of 1.5.
        score.perfectRate = float(buff->EffectData) * 0.001f;
        score.perfectRateLeft = buff->LifeType == BuffLifeType::Count ? buff->LifeCount : -1;
    }
}
