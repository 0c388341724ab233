#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Particles.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "home/UISongItem.h"
#include "level_ui/StarBallPlane.h"
#include "play/RunResult.h"
#include "services/Video.h"
#include "ui/InfiniteScroll.h"
#include "ui/NumberText.h"
#include "ui/Stars.h"
#include "ui/UIResourceBar.h"
#include "ui/WindowBase.h"

/// What a run was worth, and where to go from there. Everything is booked when the window opens; what follows only
/// shows it, and any way out cuts that short.
class SettlementWndNew final : public WindowBase<SettlementWndNew> {
public:
    /// Two rows with the same large buttons: after three stars the next song is the larger one, else another try.
    std::array<Ref<SceneObject>, 2> layout;
    std::array<Ref<Button>, 2> btnReplay, btnNext;

    Ref<Text> songName, author, bestWord, best;
    std::array<Ref<UIPrize>, 3> star;
    Ref<Particles> cheer;
    Ref<NumberText> score, plus, perfect, good, reward, snowflakes;
    Ref<Pop> newBest;
    Ref<Button> btnFullCombo, btnTriple, btnHome, btnEndless, btnFavorite, btnShare;
    Ref<Touch> rewardCard;
    Ref<SceneObject> gem, gemWord, flake, snow, endlessIcon;
    Ref<ResourceCounter> snowCount; ///< it is there when the run has found some
    Ref<StarBallPlane> nextBall;
    Ref<InfiniteScroll> recommendList;
    FIELDS(layout, btnReplay, btnNext, songName, author, bestWord, best, star, cheer, score, plus, perfect, good,
           reward, snowflakes, newBest, btnFullCombo, btnTriple, btnHome, btnEndless, btnFavorite, btnShare, rewardCard,
           gem, gemWord, flake, snow, endlessIcon, snowCount, nextBall, recommendList)

protected:
    void OnOpen() override;
    void OnClose() override;
    void OnReturnClick() override;
    void ShowSample() override;

private:
    void Show(const RunResult& settled);
    void ShowSnowflakes();
    void ShowBest();
    void ShowMedal();
    void ShowFavorite();
    void ShowSonglist();
    void Wire();

    // the result appears piece by piece
    Routine ShowResult();
    std::array<std::pair<Ref<NumberText>, int>, 6> Counts() const;
    void FlyDiamonds();
    void FlySnowflakes();
    void FinishResult();
    void ShowFoundBall();
    void SkipResultSequence();

    void OnClickReplay();
    void OnClickEndless();
    void OnClickNextLevel();
    void OnClickFavorite();
    void OnClickTripleReward();
    void ShowTripled();

    RunResult result;
    SongData* mNextSong = nullptr;
    Ref<UISongItem> item; ///< unseen: opens the next song when that is locked
    Ref<Running> sequence;
    Ref<Camera> camera; ///< the level's
    bool mResultShown = false;
};
