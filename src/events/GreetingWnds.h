#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "flow/UISongItem.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"
#include "world/ShopModels.h"

// Windows that give small gifts. `IsDue` says when, and each gift is given only once.

/// Gives a song to players who come back after a week or more, and plays its preview.
class BackWnd final : public WindowBase<BackWnd, WindowKind::Cover> {
public:
    Ref<UISongItem> songItem;
    Ref<BallModel> ball;
    Ref<Button> btnPlay, btnClose;
    FIELDS(songItem, ball, btnPlay, btnClose)

    static bool IsDue();

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Show(SongData& song);
};

/// Offers a gift that the player can use at once. The close button only appears after two seconds, so that nobody
/// misses the gift.
template <class Self>
class GiftWnd : public WindowBase<Self, WindowKind::Cover> {
public:
    Ref<Button> btnClose, btnGet;

protected:
    void OnOpen() override {
        constexpr float secondsUntilCloseButton = 2;
        btnClose->SetActive(false);
        this->After(secondsUntilCloseButton, [this] { btnClose->SetActive(true); });
        btnClose->onClick = [this] {
            Settle();
            this->Close();
        };
        btnGet->onClick = [this] {
            Settle(); // first, because `Accept` writes all saves to the disk
            Accept();
            this->Close();
        };
    }
    void OnBack() override {} ///< only the button refuses a gift, so that nobody loses one by accident
    void ShowSample() override { btnClose->SetActive(true); }
    virtual void Accept() = 0;
    /// Remembers that the player has taken or refused the gift, so that it isn't offered again.
    virtual void Settle() {}
};

/// Gives the player a ball once, on their second day or later.
class WeaponPop final : public GiftWnd<WeaponPop> {
public:
    Ref<BallModel> ballModel;
    Ref<Text> nameText, infoText;
    FIELDS(btnClose, btnGet, ballModel, nameText, infoText)
    static bool IsDue();

private:
    void OnOpen() override;
    void Accept() override;
    void Settle() override;

    const WeaponData* shownBall = nullptr;
};

/// Gives a block set that the player level has unlocked.
class BlockPopWnd final : public GiftWnd<BlockPopWnd> {
public:
    Ref<RoadModel> road;
    Ref<Text> reason, nameText, infoText;
    FIELDS(btnClose, btnGet, road, reason, nameText, infoText)
    static bool IsDue();

private:
    void OnOpen() override;
    void Accept() override;
    void ShowSample() override;
    void Show(const BlockData& blocks);

    const BlockData* shownBlocks = nullptr;
};

/// Gives blocks in the last days of October.
class HalloweenPop final : public GiftWnd<HalloweenPop> {
public:
    Ref<RoadModel> road;
    FIELDS(btnClose, btnGet, road)
    static bool IsDue();

private:
    void OnOpen() override;
    void Accept() override;
    void Settle() override;
};
