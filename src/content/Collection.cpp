#include "content/Collection.h"

#include "content/Festival.h"
#include "content/Localize.h"
#include "content/Rewards.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "data/BuffTable.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "engine/base/Random.h"
#include "engine/store/Store.h"

namespace Collection {

namespace {

/// What is used of each kind, when nothing else is.
constexpr int usual[] = {WeaponData::Default, BlockData::Default, 0};
constexpr Reward::Kind kinds[] = {Reward::Ball, Reward::Blocks, Reward::Ornament};
constexpr int ornamentSlot = 1; ///< the ball itself is in the first one

Stored<int>& InUse(Reward::Kind kind) {
    return kind == Reward::Ball     ? PlayerAccount::SelectedWeaponId
           : kind == Reward::Blocks ? PlayerAccount::SelectedBlockId
                                    : PlayerAccount::SelectedSkin[ornamentSlot];
}

STORED_BY_ID(int, usedBefore, "UsedBeforeTrial", [](int kind) { return usual[kind - Reward::Ball]; });

void Read(Piece& piece, const EquipData& row) {
    piece.name = row.Name;
    piece.model = row.Info;
    piece.terms = TermsOf(row);
    piece.watched = row.TryTimes();
    piece.left = row.TryLeft();
}

void Read(Piece& piece, const WeaponData& ball) {
    Read(piece, static_cast<const EquipData&>(ball));
    piece.info = "info_" + ball.Info;
    piece.isOwned = ball.IsUnlock();
    piece.isUnknown = ball.isQuestionMark();
    const auto* buff = BuffTable::Instance().Of(ball.BuffList);
    piece.canImprove = buff && !buff->IsMaxLevel();
}

void Read(Piece& piece, const BlockData& blocks) {
    Read(piece, static_cast<const EquipData&>(blocks));
    piece.info = blocks.Name + "_info";
    piece.isOwned = blocks.IsUnlock();
}

void Read(Piece& piece, const ShopSkinData& ornament) {
    piece.name = ornament.Title;
    piece.info = ornament.desc;
    piece.model = ornament.prefabName;
    piece.terms = TermsOf(ornament);
    piece.left = ornament.TryLeft();
    piece.isLimited = ornament.islimited == 1;
    piece.isOwned = ornament.IsUnlock();
}

} // namespace

Piece Of(const Reward& what) {
    Piece piece;
    piece.what = what;
    const auto read = [&](const auto* row) {
        if (row) Read(piece, *row);
    };
    switch (what.kind) {
    case Reward::Ball: read(WeaponTable::Instance().GetItem(what.id)); break;
    case Reward::Blocks: read(BlockTable::Instance().GetItem(what.id)); break;
    case Reward::Ornament: read(ShopSkinTable::Instance().ByProduct(what.id)); break;
    default: throw std::invalid_argument("nothing that is worn");
    }
    piece.isUsed = InUse(what.kind) == what.id;
    return piece;
}

Way WayTo(const Piece& piece) {
    if (piece.isUsed) return piece.isOwned && piece.canImprove ? Way::Improve : Way::InUse;
    if (piece.isOwned || piece.left.count() > 0) return Way::Use;
    if (piece.isUnknown) return Way::Unknown;
    // snowflakes bring nothing here: it is taken among the festival's gifts
    return ::WayTo(piece.terms, {.level = PlayerAccount::Level, .isFestival = Festival::IsOn()});
}

void Sort(std::vector<Piece>& pieces) {
    if (pieces.empty()) return;
    const auto used = std::ranges::find_if(pieces, &Piece::isUsed);
    if (used != pieces.end()) std::rotate(pieces.begin(), used, used + 1);
    std::vector<Piece> sorted{pieces.front()};
    for (const bool owned : {false, true})
        for (size_t i = 1; i < pieces.size(); ++i)
            if (pieces[i].isOwned == owned) sorted.push_back(pieces[i]);
    pieces = std::move(sorted);
}

void Use(const Reward& what) {
    InUse(what.kind) = what.id;
    Store::Flush();
    Messages::UpdateShop();
}

void Take(const Reward& what) {
    InUse(what.kind) = what.id;
    Rewards::Give(what);
}

bool Buy(const Reward& what) {
    const Piece piece = Of(what);
    if (piece.isOwned) return true;
    if (PlayerAccount::Gem < piece.terms.price) return false;
    InUse(what.kind) = what.id;
    return Rewards::Buy(what, piece.terms.price);
}

void Watched(const Reward& what) {
    auto& used = InUse(what.kind);
    if (Of({.kind = what.kind, .id = used}).isOwned) usedBefore[what.kind] = *used;
    bool isLast = !Of(what).terms.isLent;
    if (auto* ornament = what.kind == Reward::Ornament ? ShopSkinTable::Instance().ByProduct(what.id) : nullptr)
        ornament->tryPlayTime() = Daily::Universal();
    else if (auto* ball = what.kind == Reward::Ball ? WeaponTable::Instance().GetItem(what.id) : nullptr)
        isLast |= ball->AddTry();
    else if (auto* blocks = BlockTable::Instance().GetItem(what.id))
        isLast |= blocks->AddTry();
    isLast ? Take(what) : Use(what);
}

void TakeOff() {
    InUse(Reward::Ornament) = 0;
    Messages::UpdateShop();
}

void Improve(const Reward& ball) {
    auto* row = WeaponTable::Instance().GetItem(ball.id);
    const auto* buff = row ? BuffTable::Instance().Of(row->BuffList) : nullptr;
    if (buff) buff->BuffUpLevel();
    Store::Flush();
    Messages::UpdateShop();
}

void EndTrial() {
    for (const auto kind : kinds) {
        auto& used = InUse(kind);
        const Piece lent = Of({.kind = kind, .id = used});
        if (lent.isOwned || lent.left.count() > 0 || used == usual[kind - Reward::Ball]) continue;
        const int before = usedBefore[kind];
        used = Of({.kind = kind, .id = before}).isOwned ? before : usual[kind - Reward::Ball];
        Messages::UpdateShop();
    }
}

const BlockData& Blocks() {
    static const BlockData none;
    const auto* chosen = BlockTable::Instance().GetItem(PlayerAccount::SelectedBlockId);
    return chosen ? *chosen : none;
}

std::string Ornament() { return Of({.kind = Reward::Ornament, .id = InUse(Reward::Ornament)}).model; }

int NewestLocked() {
    std::vector<WeaponData*> locked;
    for (auto* entry : ShopTable::Instance().GetShopDataByType(ShopDataType::SingleWeapon))
        if (auto* ball = WeaponTable::Instance().GetItem(Numbers::Read<int>(entry->productID).value_or(0)))
            if (!ball->IsUnlock()) locked.push_back(ball);
    if (locked.empty()) return -1;
    auto place = [](auto* ball) { return ball->IsNew > 0 ? ball->IsNew : std::numeric_limits<int>::max(); };
    auto* newest = *std::ranges::min_element(locked, {}, place);
    return newest->IsNew > 0 ? newest->Id : locked[size_t(Random::Index(locked.size()))]->Id;
}

int NextLockedWithBuff(int id) {
    bool behind = false;
    for (auto& ball : WeaponTable::Instance().GetAllItem()) {
        if (behind && !ball.IsUnlock() && ball.ExistBuff()) return ball.Id;
        behind |= ball.Id == id;
    }
    return -1;
}

int Lent() {
    auto lent = WeaponTable::Instance().All([](auto& ball) { return ball.IsNeedShowTryTips == 1; });
    return lent.empty() ? -1 : lent.back()->Id;
}

std::vector<WeaponData*> Surprises(int page) {
    constexpr int lastEarlyOne = 4012;
    bool early = PlayerAccount::StarTask() < 2;
    return WeaponTable::Instance().All([=](auto& ball) {
        return ball.Weight > 0 && !ball.IsUnlock() && ball.GunType + 1 == page && !(early && ball.Id > lastEarlyOne);
    });
}

int DrawSurprise(int page) {
    auto balls = Surprises(page);
    int all = 0;
    for (auto* ball : balls) all += ball->Weight;
    int drawn = Random::Between(0, all);
    for (auto* ball : balls)
        if ((drawn -= ball->Weight) <= 0) return ball->Id;
    Windows::Open("HintBoxWnd", Localize::Name("all_unlocked"));
    return -1;
}

int BuySurprise() {
    if (PlayerAccount::Gem < surprisePrice) return 0;
    const int id = DrawSurprise(1);
    if (id == -1) return id;
    PlayerAccount::SelectedWeaponId = id;
    Rewards::Buy({.kind = Reward::Ball, .id = id}, surprisePrice);
    return id;
}

bool OffersTrial() {
    auto* ball = WeaponTable::Instance().GetItem(Lent());
    return ball && !ball->IsUnlock() && ball->TryTimes() < TermsOf(*ball).videos &&
           Daily::IsNewerDay(Calendar::Now(), trialOfferedAt);
}

bool KnowsCharacters() {
    if (PlayerAccount::StarTask() > 1) return true;
    return std::ranges::any_of(ShopTable::Instance().GetSKinByType(ShopDataType::Emoji), [](auto* entry) {
        auto* ball = WeaponTable::Instance().GetItem(Numbers::Read<int>(entry->productID).value_or(0));
        return ball && (ball->IsUnlock() || (ball->QuestionMark == 1 && !ball->isQuestionMark()));
    });
}

bool HasShopDot() { return Daily::IsNewerDay(Calendar::Now(), shopSeenAt) && NewestLocked() != -1; }

} // namespace Collection
