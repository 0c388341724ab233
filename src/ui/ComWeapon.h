#pragma once
#include "content/Collection.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// Shows how much longer a loan lasts. When it ends, the player gets back what they used before.
class UITryTime final : public UIItemBase {
public:
    Ref<Text> timeText;
    FIELDS(timeText)

    /// Hides itself if the piece isn't on loan.
    void Show(const Collection::Piece& piece);

protected:
    void OnFrame() override;

private:
    Calendar::Moment shownAt;        ///< in UTC
    std::chrono::seconds loanLeft{}; ///< at that time
};

/// A ball with the player's ornaments, and the time left if it is on loan.
class ComWeapon final : public UIItemBase {
public:
    Ref<BallModel> ballModel;
    Ref<UITryTime> loanTime;
    FIELDS(ballModel, loanTime)

    void Show(const WeaponData& ball);
};
