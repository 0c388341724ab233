#include "shop/ComWeapon.h"

#include "data/PlayerAccount.h"
#include "data/ShopTable.h"

REGISTER(UITryTime)
REGISTER(ComWeapon)

void ComWeapon::Show(const WeaponData& ball) {
    baseIcon->ball = ball.Model();
    auto* ornament = ShopSkinTable::Instance().ByProduct(PlayerAccount::GetSelectedSkinId()[0]);
    baseIcon->wears = ornament ? ornament->prefabName : "";
}
