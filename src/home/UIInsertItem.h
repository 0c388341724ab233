#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// The card of a ball in a list of songs. Players can take the ball once their player level is high enough.
///
///     if (auto* ball = WeaponTable::Instance().NextForSongList()) Create<UIInsertItem>(list)->Show(*ball);
class UIInsertItem final : public UIItemBase {
public:
    Ref<BallModel> ballModel;
    Ref<Text> nameText, infoText, unlockText, lockCount;
    Ref<SceneObject> words, lock;
    Ref<Button> btnGet;
    FIELDS(ballModel, nameText, infoText, unlockText, lockCount, words, lock, btnGet)

    void Show(const WeaponData& ball);

protected:
    void OnCreate() override;

private:
    void TakeBall();

    const WeaponData* shownBall = nullptr;
};
