/*
 * Asks for a video and, once it is paid, counts it for the item and logs the success.
 */
#include "shop/Loans.h"

#include "content/Collection.h"
#include "core/SoundNames.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"

void Loans::Watch(const Living& asker, const Reward& what, Function<void()> then) {
    EventLog::AddForItem("btn_shop_adunlock", Collection::PieceOf(what).model);
    Video::Ask(asker, RewardAdType::UnlockEquip, "shop card",
               {.pay =
                    [what] {
                        Collection::CountVideo(what);
                        // Read again after counting, because this video may have been the last one
                        // needed. A video that only extends the loan stays silent.
                        const auto now = Collection::PieceOf(what);
                        if (now.isOwned) Sounds::Play(SoundNames::unlock);
                        EventLog::AddForItem("btn_shop_adunlock_success", now.model);
                    },
                .then = std::move(then)});
}
