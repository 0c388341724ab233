#include "level_ui/RewardBreakWnd.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "support/Play.h"

namespace {

struct Asker final : Component, IAdRewarded {
    int rewards = 0;
    void OnAdRewarded() override { ++rewards; }
};

} // namespace

TEST_F(Play, ABreakPaysAtItsEndAndAnswersOnce) {
    Start();
    WindowRegistry::CloseAll();
    auto& asker = SceneObject::New("asker")->Add<Asker>();
    std::string reasons;
    auto ask = [&] {
        GameFlowManager::ShowRewardAd(
            RewardAdType::FreeDiamonds, [&](std::string_view reason) { reasons += reason; }, asker, "test");
    };
    const struct {
        const char* what;
        std::function<void()> happens;
        int rewards;
        std::string reasons;
    } cases[] = {
        {"watched", [] {}, 1, ""},
        {"left", [&] { Tap(*RewardBreakWnd::Instance()->btnClose); }, 0, "video_closed"},
        {"closed with everything else", [] { WindowRegistry::CloseAll(); }, 0, "video_failed"},
        {"asked for twice", ask, 1, "video_failed"},
    };
    for (auto& one : cases) {
        asker.rewards = 0;
        reasons.clear();
        ask();
        Wait(1);
        one.happens();
        Wait(3.5f);
        EXPECT_EQ(0, asker.rewards) << one.what << ": too early";
        Wait(2);
        EXPECT_EQ(one.rewards, asker.rewards) << one.what;
        EXPECT_EQ(one.reasons, reasons) << one.what;
        EXPECT_FALSE(RewardBreakWnd::Instance()) << one.what;
    }
}
