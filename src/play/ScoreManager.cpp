#include "play/ScoreManager.h"

#include "core/GameNames.h"
#include "core/Messages.h"
#include "data/BuffTable.h"
#include "data/GameConstants.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"

namespace {

/// Texts go out at every landing: one is used again and again, so that nothing is allocated.
template <class... Values>
void SendText(std::string_view type, fmt::format_string<Values...> format, Values&&... values) {
    static std::any text = std::string();
    auto& written = std::any_cast<std::string&>(text);
    written.clear();
    fmt::format_to(std::back_inserter(written), format, std::forward<Values>(values)...);
    Messages::At(type, {})(text);
}

} // namespace

void ScoreManager::ClearBuff() {
    GameConstants::AddGoldGetRate = 1;
    GameConstants::AddScoreGetRate = 1;
    GameConstants::CrosshairScale = 1;
    GameConstants::perfectAreaSizeRate = 1;
    GameConstants::reviveLifeNum = 1;
}

void ScoreManager::ReplaceWeaponBuff(RunScore& score, int lives) {
    ClearBuff();
    GameConstants::reviveLifeNum = lives;
    auto* ball = WeaponTable::Instance().GetItem(PlayerAccount::SelectedWeaponId);
    if (!ball) return;
    for (auto id : TableParser::Split(ball->BuffList, ",", false)) {
        auto* buff = BuffTable::Instance().GetItem(Numbers::Read<int>(id).value_or(0));
        if (!buff) continue;
        const int value = buff->GetLevelValueByLevel(buff->GetCurrentLevel());
        const float more = 1 + float(value) * 0.01f;
        switch (buff->Id) {
        case 6001: GameConstants::reviveLifeNum += value; break;
        case 6002: GameConstants::CrosshairScale = more; break;
        case 6003: GameConstants::AddGoldGetRate = more; break;
        case 6004: GameConstants::AddScoreGetRate = more; break;
        case 6005: score.NormalToPerfect = value; break;
        case 6006: GameConstants::perfectAreaSizeRate = more; break;
        case 6007: score.ResumeLife(score.totalLifeNum + value); break;
        }
    }
}

void ScoreManager::Tell(const RunScore& now, RunScore& told) {
    using namespace GameEventNames;
    const RunScore before = std::exchange(told, now);
    if (now.Score != before.Score) Messages::Send(LevelUpdateText, now.Score);
    if (now.DiamondGainCount != before.DiamondGainCount) Messages::Send(SetCoinNum, 0);
    if (now.NormalToPerfect < before.NormalToPerfect) Messages::Send(BuffNormalToPerfect, 0);
    if (now.lifeNum == before.lifeNum && now.totalLifeNum == before.totalLifeNum) return;
    SendText(LevelReduceHp, "{}/{}", now.lifeNum, now.totalLifeNum);
    if (now.lifeNum > 0 && now.lifeNum < before.lifeNum) Messages::Send(BuffMissToNormal, 0);
}

void ScoreManager::TellLanding(const Landing& landing, int PerfectCombo) {
    const std::string_view word = landing.result == BlockHitResult::Dead ? "MISS"
                                  : landing.grade == ScoreGrade::None    ? ""
                                                                         : Names::Of(landing.grade);
    SendText(GameEventNames::LevelPopText, "{}_{}", PerfectCombo, word);
}
