#include "level_ui/DiscoverBallWnd.h"

#include "content/Localize.h"
#include "core/GameNames.h"
#include "data/PlayerAccount.h"
#include "engine/ui/Style.h"
#include "play/LevelLoader.h"
#include "music/AudioManager.h"
#include "services/AnalyticHelper.h"
#include "ui/HintBoxWnd.h"

REGISTER(DiscoverBallWnd)

void DiscoverBallWnd::OnOpen() {
    CanvasLayer = UILayer::MessageBox;
    WinStyle = KeepOriginal;
    CanBeActiveWindow = false;
    btnGet->onClick = [this] { OnClickGet(); };
    btnClose->onClick = [this] { Close(); };
    if (auto hints = HintBoxWnd::Instance()) hints->Close(); // a line about the song before would lie on the ball
    Rise();
}

void DiscoverBallWnd::OnValue(WeaponData* ball) {
    mWeapon = ball;
    weaponObj->ball = ball->Model();
    title->text = Localize::Name(ball->Name);
    info->text = Localize::Name("info_" + ball->Info);
    rankText->text = ball->SkinRank;
    rank->fill = ball->SkinRank == "S" ? "gold" : ball->SkinRank == "A" ? "lilac" : "off";
    btnGet->icon = ball->IsUnlock() ? "" : "video";
    btnGet->text = ball->IsUnlock() ? "@equip" : "@unlock";
}

void DiscoverBallWnd::OnClickGet() {
    if (mWeapon->IsUnlock()) return GetBall();
    GameFlowManager::ShowRewardAd(
        RewardAdType::UnlockEquip,
        [window = Ref(this)](std::string_view reason) {
            if (window) HintBoxWnd::Show("@" + std::string(reason));
        },
        *this, "found ball");
}

/// The ball is paid also when the window has closed meanwhile.
void DiscoverBallWnd::GetBall() {
    mWeapon->SetUnlock();
    PlayerAccount::SelectedWeaponId = mWeapon->Id;
    LevelLoader::ChangeGameGun(mWeapon->Id);
    GameFlowManager::PlaySound(GameConfigConstants::Sound_Unlock);
    AnalyticHelper::SendEquipEvent("found_ball_taken", mWeapon->Info);
    Close();
}

bool DiscoverBallWnd::OnReturnClick() {
    Close();
    return true;
}

void DiscoverBallWnd::ShowSample() { OnValue(WeaponTable::Instance().GetItem(4027)); }
