#include "play/RunResult.h"

#include "content/BestRuns.h"
#include "content/Festival.h"
#include "content/PrizeCards.h"
#include "content/Rewards.h"
#include "content/StarTask.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "data/SongRecord.h"
#include "data/WeaponTable.h"
#include "engine/store/Store.h"
#include "play/RunPay.h"
#include "services/EventLog.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr int videoFactor = 3; ///< multiplies the diamonds found on the road
constexpr int freeBalls = 3;   ///< the first balls that the player finds are free; later ones cost a video
// copies of Counters::resultsShown, under keys that earlier versions of the game read
STORED(int, settlements, "ShowSettlement", 0);
STORED(int, settlementTimes, "SettlementTimes", 0);

constexpr int starMilestones[] = {5, 10, 15, 20, 30, 40, 50};

void Raise(Stored<int>& record, int value) {
    if (record < value) record = value;
}

/// Stops showing arrows once the guided song has a result. Also ends the tutorial and unlocks its song.
void EndTutorial(const RunResult& result) {
    if (result.song->SongId == guidedSongId) PlayerAccount::trapGuide = 2;
    if (!Tutorial::IsUnfinished() || !Tutorial::Finish()) return;
    result.song->SetUnlocked();
    EventLog::Add("show_settlement_guide", {{"stars", result.stars}});
}

void RecordScore(RunResult& result) {
    auto& best = RecordOf(*result.song).best(result.mode);
    result.bestBefore = best;
    result.isNewBest = IsNewBest(result.score.total, best, result.progress);
    Raise(best, result.score.total);
}

/// Returns false for the normal road of a song that is only free today: its stars don't count until the player owns the
/// song.
bool KeepsStars(const Entry& entry) {
    return entry.mode != SongData::Normal || entry.song->IsUnlocked() || !entry.isFree;
}

void RecordStars(RunResult& result, float worth) {
    const SongData& song = *result.song;
    const int stars = result.stars;
    const SongRecord record = RecordOf(song);
    auto& won = result.keepsStars ? record.prizes(result.mode) : record.starsWhileFree;
    result.newStars = std::max(stars - won, 0);
    const auto& rates = *PlayerAccount::levelRow;
    const int counted = int(std::lround(worth * float(stars))); // stars that count towards the next player level
    // The result shows cups with as much experience as crowns, but they count as stars.
    PlayerAccount::experienceGained =
        float(counted) * (result.mode == SongData::Normal ? rates.StarToExp : rates.CrownToExp);
    Raise(won, stars);
    if (result.mode == SongData::Hard)
        PlayerAccount::crownsSinceLevelUp += counted;
    else
        PlayerAccount::starsSinceLevelUp += counted;
    // Stars of the player's own songs don't count, because players can add as many songs as they like.
    const bool collects = song.SongId >= 0;
    if (result.mode == SongData::Normal && result.newStars > 0 && result.keepsStars && collects) {
        result.collectedStars = result.newStars;
        PlayerAccount::stars += result.newStars;
        EventLog::AddAboutPlayer("star", *PlayerAccount::stars);
        StarTask::GiveEarned();
    }
}

/// During the festival, runs with two stars or more also bring snowflakes if the song is unlocked.
void RecordSnowflakes(RunResult& result) {
    if (!Festival::IsOn() || result.stars < 2 || !result.song->IsUnlocked()) return;
    result.snowflakes = result.song->RandomSnowflakes() * (Switches::Now().Xmas_Triple_Snowflake == 1 ? 3 : 1);
    Rewards::Give({Reward::Snowflakes, result.snowflakes});
}

void CountRun(const RunResult& result) {
    if (result.isFinished || (result.progress >= progressThatCounts && result.song->SongId >= 0)) ++songsPlayed;
    if (result.stars > 2) ++Daily::threeStarRuns;
    PlayerAccount::starsEver += result.stars;
    for (int milestone : starMilestones) {
        if (PlayerAccount::starsEver < milestone || PlayerAccount::starMilestone >= milestone) continue;
        PlayerAccount::starMilestone = milestone;
        EventLog::Add(fmt::format("star_{}", milestone));
    }
    ++Counters::runsThisSession;
}

void CountResult() {
    const int shown = ++Counters::resultsShown;
    settlements = shown;
    settlementTimes = shown;
    ++Daily::resultsShown;
    EventLog::AddMilestone("show_settlement", shown, {3, 6, 11, 15, 20});
}

void RecordFoundBall(int id) {
    auto* ball = id > 0 ? WeaponTable::Instance().Find(id) : nullptr;
    if (!ball) return;
    ball->SetHidden(false);
    Counters::isShopUnlocked = true;
    if (++Counters::ballsFound <= freeBalls) ball->SetUnlocked();
    foundBall = id;
}

} // namespace

RunResult SettleRun(const Entry& entry, const RunScore& score, float progress, bool isFinished, float songSeconds) {
    SongData& song = *entry.song;
    RunResult result{.song = &song,
                     .score = score,
                     .isFinished = isFinished,
                     .mode = entry.mode,
                     .world = entry.world,
                     .progress = std::min(progress, 1.0f)};
    result.stars = std::min(score.stars, 3);
    result.keepsStars = KeepsStars(entry);
    result.grade = RunPay::GradeOf(progress);
    result.foundDiamonds = score.WithDiamondBuff(score.diamonds);
    const int forProgress = RunPay::DiamondsFor(score, isFinished ? 1 : progress, songSeconds);
    result.diamonds = score.WithDiamondBuff(score.diamonds + forProgress);

    const SongRecord record = RecordOf(song);
    Raise(record.grade, result.grade);
    BestRuns::SaveIfBest({.song = &song,
                          .score = score.total,
                          .mode = result.mode,
                          .hasFullCombo = isFinished && score.isFullCombo && result.mode != SongData::Endless});
    RecordScore(result);
    const int tasksBefore = PlayerAccount::StarTask();
    RecordStars(result, RunPay::WorthOf(songSeconds));
    if (tasksBefore < 2 && PlayerAccount::StarTask() >= 2) taskBall = StarTask::ball;
    RecordSnowflakes(result);
    PrizeCards::Collect(score.Landings());
    CountRun(result);
    RecordFoundBall(score.foundBall);
    if (result.diamonds >= record.diamonds && song.IsUnlocked())
        record.diamonds = std::min(song.Reward, result.diamonds);

    result.isFirstFullCombo =
        isFinished && score.isFullCombo && result.mode != SongData::Endless && !record.hasFullCombo;
    if (result.isFirstFullCombo) record.hasFullCombo = true;
    result.hasFullCombo = record.hasFullCombo;
    Rewards::Give({Reward::Diamonds, result.diamonds}); // also saves everything above
    return result;
}

void OnResultShown(const RunResult& result) {
    EndTutorial(result);
    CountResult();
    EventLog::AddAllForSong(
        {{"show_SettlementWnd", true},
         {"show_settlement_endless", result.mode == SongData::Endless},
         {"show_settlement_Custom_song", result.song->SongId < 0}},
        result.song->SongId,
        {{"scene", result.world}, {"progress", int(result.progress * 100)}, {"stars", result.stars}});
    EventLog::AddAboutPlayer("total_star", *PlayerAccount::stars);
}

int VideoDiamonds(const RunResult& result) { return videoFactor * result.foundDiamonds; }
void GiveVideoDiamonds(const RunResult& result) { Rewards::Give({Reward::Diamonds, VideoDiamonds(result)}); }
