#include "shop/Loans.h"

#include "content/Collection.h"
#include "core/GameNames.h"
#include "music/Sounds.h"
#include "services/AnalyticHelper.h"
#include "services/Video.h"

void Loans::Watch(const Living& asker, const Reward& what, Function<void()> then) {
    AnalyticHelper::SendEquipEvent("btn_shop_adunlock", Collection::Of(what).model);
    Video::Ask(asker, RewardAdType::UnlockEquip, "shop card",
               {.pay =
                    [what] {
                        Collection::Watched(what);
                        const auto now = Collection::Of(what);
                        if (now.isOwned) Sounds::Play(GameConfigConstants::Sound_Unlock);
                        AnalyticHelper::SendEquipEvent("btn_shop_adunlock_success", now.model);
                    },
                .then = std::move(then)});
}
