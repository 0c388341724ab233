#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Particles.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "home/UISongItem.h"
#include "play/RunResult.h"
#include "services/Video.h"
#include "ui/InfiniteScroll.h"
#include "ui/NumberText.h"
#include "ui/Stars.h"
#include "ui/UIResourceBar.h"
#include "ui/WindowBase.h"

/// What a run was worth, and where to go from there, in whatever form. Everything is booked when the window opens; what
/// follows only shows it, and any way out cuts that short. Who opens it during a run ends that.
class ResultPage : public Window {
public:
    /// Two rows with the same large buttons: after three stars the next song is the larger one, else another try.
    std::array<Ref<SceneObject>, 2> layout;
    std::array<Ref<Button>, 2> btnReplay, btnNext;

    Ref<Text> songName, author, bestWord, best;
    std::array<Ref<UIPrize>, 3> star;
    Ref<Particles> cheer;
    Ref<NumberText> score, reward, snowflakes;
    Ref<Pop> newBest;
    Ref<Button> btnTriple, btnHome, btnEndless, btnFavorite, btnShare;
    Ref<SceneObject> gem, gemWord, flake, snow, tripled;
    Ref<ResourceCounter> snowCount; ///< it is there when the run has found some
    Ref<InfiniteScroll> recommendList;
    FIELDS(layout, btnReplay, btnNext, songName, author, bestWord, best, star, cheer, score, reward, snowflakes,
           newBest, btnTriple, btnHome, btnEndless, btnFavorite, btnShare, gem, gemWord, flake, snow, tripled,
           snowCount, recommendList)

protected:
    using Window::Window;

    void OnOpen() override;
    void OnClose() override;
    void Active() override;
    void OnReturnClick() override;
    void ShowSample() override;

    virtual void ShowForm() {} ///< what this form shows beside all that
    /// The new stars stand there: what they lead to follows, or is there at once.
    virtual void ShowGains(bool /*atOnce*/) {}
    void CountUp(const Ref<NumberText>& number, int value) { counts.emplace_back(number, value); }

    RunResult result;

private:
    void Show(const RunResult& settled);
    void ShowSnowflakes();
    void ShowBest();
    void ShowFavorite();
    void ShowSonglist();
    void Wire();

    // the result appears piece by piece
    Routine ShowResult();
    void FlyDiamonds();
    void FlySnowflakes();
    void FinishResult();
    void ShowFoundBall();
    bool TellsFirst();
    void SkipResultSequence();

    void PlayAgain(SongData::Mode mode);
    void OnClickEndless();
    void OnClickNextLevel();
    void OpenByCard(SongData& song, SongData::Mode mode = SongData::Normal);
    void OnClickFavorite();
    void OnClickTripleReward();
    void ShowTripled();

    std::vector<std::pair<Ref<NumberText>, int>> counts; ///< the numbers of the run, and where they stand in the end
    SongData* mNextSong = nullptr;
    Ref<UISongItem> item; ///< unseen: opens a locked song
    Ref<Running> sequence;
    Ref<Camera> camera; ///< the level's
    bool mResultShown = false;
    bool hasTold = false; ///< of what was found
};
