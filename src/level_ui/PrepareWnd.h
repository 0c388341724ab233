#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Touch.h"
#include "play/GameScene.h"
#include "ui/Stars.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// Opens before a run. Shows the song and the prizes won in it, and lets the player choose the mode and the ball. A
/// press in the lower part of the screen starts the run.
class PrepareWnd final : public WindowBase<PrepareWnd> {
public:
    Ref<Text> songName, artist, bestScore, scoreToBeat;
    std::array<Ref<UIPrize>, 3> record;
    Ref<SceneObject> own, toBeat, ballDot;
    std::array<Ref<SceneObject>, 2> starTask; ///< the star task that unlocks endless runs, and the later ones
    std::array<Ref<Text>, 2> starsText;
    std::array<Ref<Toggle>, 3> mode; ///< indexed by SongData::Mode
    Ref<Touch> tapArea;
    Ref<Button> btnStart, btnHome, btnSensitivity, btnBall;
    Ref<SceneObject> btnOwnPicture;
    Ref<BallModel> ballModel;
    FIELDS(songName, artist, bestScore, scoreToBeat, starsText, record, own, toBeat, ballDot, starTask, mode, tapArea,
           btnStart, btnHome, btnSensitivity, btnBall, btnOwnPicture, ballModel)

    /// Goes home without playing the song.
    static void Leave();

protected:
    void OnOpen() override;
    void OnShow() override;
    void OnFrame() override;
    void OnBack() override { Leave(); }

private:
    void Fill(const SongData& song);
    SongData::Mode chosenMode() const;
    void ShowMode();
    Routine LightUpPrizes();
    void Choose(SongData::Mode wanted);
    void PreviewNextBall();
    void PlaceButtons();
    void MoveButtons();

    void OnTapToPlay();
    void OnClickWeapon();

    SongData* song = nullptr;
    Ref<Running> prizeAnimation;
    int previewedBall = 0;  ///< id of the ball that the ball button shows; 0: none yet
    int ballBeforeShop = 0; ///< id of the ball in use when the player last went to the shop
};
