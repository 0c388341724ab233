#pragma once
#include "engine/render/Camera.h"
#include "engine/render/Particles.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "flow/UISongItem.h"
#include "music/DIYSongImporter.h"
#include "play/RunResult.h"
#include "services/Video.h"
#include "ui/InfiniteScroll.h"
#include "ui/NumberText.h"
#include "ui/Stars.h"
#include "ui/UIResourceBar.h"
#include "ui/WindowBase.h"

/// The result of a run, and where to go next. The base of all result windows. Opening it ends the run and saves
/// everything before the animations start, so players can skip them.
class ResultPage : public Window {
public:
    /// Two rows with the same buttons, only one of which is shown. `btnNext` is the larger button in the first row,
    /// `btnReplay` in the second.
    std::array<Ref<SceneObject>, 2> layout;
    std::array<Ref<Button>, 2> btnReplay, btnNext;

    Ref<Text> songName, artist, bestWord, best;
    std::array<Ref<UIPrize>, 3> star;
    Ref<Particles> cheer;
    Ref<NumberText> score, reward, snowflakes;
    Ref<Pop> newBest;
    Ref<Button> btnTriple, btnHome, btnEndless, btnFavourite, btnShare;
    Ref<SceneObject> gem, gemWord, flake, snow, tripled;
    Ref<ResourceCounter> snowCount; ///< only shown if the run has brought snowflakes
    Ref<InfiniteScroll> recommendList;
    FIELDS(layout, btnReplay, btnNext, songName, artist, bestWord, best, star, cheer, score, reward, snowflakes,
           newBest, btnTriple, btnHome, btnEndless, btnFavourite, btnShare, gem, gemWord, flake, snow, tripled,
           snowCount, recommendList)

protected:
    using Window::Window;

    void OnOpen() override;
    void OnClose() override;
    void OnActive() override;
    void OnBack() override;
    void ShowSample() override;

    virtual void ShowExtras() {} ///< fills the parts that only the derived window has
    virtual SongList MoreSongs();
    /// Shows what the new stars bring, once they have lit up. `atOnce` skips the animation.
    virtual void ShowNewStars(bool /*atOnce*/) {}
    void CountUp(const Ref<NumberText>& number, int value) { numbers.emplace_back(number, value); }

    RunResult result;

private:
    void Show(const RunResult& runResult);
    void ChooseNextSong();
    void ShowButtons();
    void ShowSnowflakes();
    void ShowBest();
    void ShowFavourite();
    void ShowSonglist();
    void ShowNextIcon();
    void ReadAlbum();
    void RemoveUnplayableSongs();
    void ConnectButtons();

    // the animations of the result, in the order in which they play
    Routine ShowResult();
    void FlyDiamonds();
    void FlySnowflakes();
    void FinishResult();
    void OpenRewardWindow();

    bool ShowNewBallFirst();
    void SkipAnimations();

    void PlayAgain(SongData::Mode mode);
    void OnClickEndless();
    void OnClickNextLevel();
    void OnClickFavourite();
    void OnClickTripleReward();
    void ShowTripled();

    std::vector<std::pair<Ref<NumberText>, int>> numbers; ///< numbers that count up, and their final values
    std::vector<DIYSongFile> nextOwnSongs;                ///< what to play next after one of the player's own songs
    SongData* nextSong = nullptr;                         ///< the game's song to play next, if `nextOwnSongs` is empty
    Ref<Running> animation;
    Ref<Camera> camera;                 ///< camera of the level
    bool isComplete = false;            ///< the animations are over or were skipped
    bool hasOpenedRewardWindow = false; ///< also true if there was no reward to show
};
