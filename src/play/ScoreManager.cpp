/*
 * Turns the buffs of the chosen ball into numbers of a run, then reports how those numbers change.
 * UseBall fills the score and the landing widths; Tell compares the score with the copy from its
 * last call and sends a message only for what differs.
 */
#include "play/ScoreManager.h"

#include "core/Messages.h"
#include "data/BuffTable.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/base/Numbers.h"

static constexpr int onPerfect = 0; // the TriggerType of a buff that answers to perfect landings

void ScoreManager::UseBall(RunScore& score, LandingWidths& widths) {
    // Without a ball the widths stay at their defaults. The score isn't reset here, so a second
    // call with the same score would add the lives of buff 6001 twice.
    widths = {};
    auto* ball = WeaponTable::Instance().GetItem(PlayerAccount::SelectedWeaponId);
    if (!ball) return;
    for (auto id : TableParser::Split(ball->BuffList, ",", false)) {
        auto* buff = BuffTable::Instance().GetItem(Numbers::Read<int>(id).value_or(0));
        if (!buff) continue;
        const int value = buff->GetLevelValueByLevel(buff->GetCurrentLevel());
        // A value of 15 gives 1.15.
        const float more = 1 + float(value) * 0.01f;
        switch (buff->Id) {
        case 6001: score.livesAfterRevive += value; break;
        case 6002: widths.block = more; break;
        case 6003: score.diamondRate = more; break;
        case 6004: score.scoreRate = more; break;
        case 6005: score.goodsToUpgrade = value; break;
        case 6006: widths.perfect = more; break;
        case 6007: score.RestoreLives(score.maxLives + value); break;
        }
        if (buff->TriggerType != onPerfect || buff->EffectType != BuffEffectType::Score_Rate) continue;
        // EffectData is in thousandths: 1500 gives 1.5.
        score.perfectRate = float(buff->EffectData) * 0.001f;
        score.perfectRateLeft = buff->LifeType == BuffLifeType::Count ? buff->LifeCount : -1;
    }
}

void ScoreManager::Tell(const RunScore& now, RunScore& told) {
    const RunScore before = std::exchange(told, now);
    if (now.total != before.total) Messages::LevelUpdateText(now.total);
    if (now.lives != before.lives || now.maxLives != before.maxLives) Messages::LevelReduceHp(now.lives, now.maxLives);
}
