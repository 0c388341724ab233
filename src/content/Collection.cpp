/*
 * Combines the rows of the ball, block and ornament tables with the saved choices in
 * `PlayerAccount`, so that callers can treat all three kinds alike. `PieceOf` reads a row into a
 * `Piece` through the `Fill` overload for its type, and `WayTo`, `Sort`, `Buy` and `EndLoan`
 * decide from such snapshots. Changes of the piece in use go through `PutInUse`, which notes what
 * to return to before it overwrites the saved id. `EndLoan` reads that note once a loan has run
 * out.
 */
#include "content/Collection.h"

#include "content/Festival.h"
#include "content/Rewards.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "data/BuffTable.h"
#include "data/PlayerAccount.h"
#include "engine/store/Store.h"

namespace Collection {

namespace {

/// Returns the id that is in use if the player hasn't chosen anything: the default ball or block set, or 0 for no
/// ornament.
int DefaultOf(Reward::Kind kind) {
    return kind == Reward::Ball ? WeaponData::Default : kind == Reward::Blocks ? BlockData::Default : 0;
}

/// The first slot for ornaments. Slot 0 holds the ball itself.
constexpr int firstSlot = 1;
// Starts at the first slot, so there is one slot even if the table has no rows.
int LastSlot() {
    int last = firstSlot;
    for (auto& row : ShopSkinTable::Instance().Rows()) last = std::max(last, row.position);
    return last;
}

/// Returns the slot in which the ball wears this ornament, or could wear it.
int SlotOf(int ornament) {
    // Looks at what is worn first, so that a worn ornament is found where it really is. Otherwise
    // the table decides, and a position of 0 becomes slot 1.
    for (int slot = firstSlot; slot <= LastSlot(); ++slot)
        if (PlayerAccount::ornamentIn[slot] == ornament) return slot;
    const auto* row = ShopSkinTable::Instance().FindProduct(ornament);
    return row ? std::max(row->position, firstSlot) : firstSlot;
}

/// Returns the id of the ball, block set or ornament in use that this one would replace.
Stored<int>& InUse(const Reward& what) {
    // Treats any kind other than balls and block sets as an ornament, so callers have to rule out
    // other kinds first.
    return what.kind == Reward::Ball     ? PlayerAccount::ballInUse
           : what.kind == Reward::Blocks ? PlayerAccount::blocksInUse
                                         : PlayerAccount::ornamentIn[SlotOf(what.id)];
}

/// What was in use before a loan, for each kind and each ornament slot.
STORED_BY_ID(int, usedBefore, "UsedBeforeTrial", [](int place) { return DefaultOf(Reward::Kind(place % 10)); });

// Packs the kind and the slot into one number: an ornament in slot 3 gets 20 plus its kind. The
// default above gets the kind back with `% 10`, so the values of the kinds must stay below 10.
Stored<int>& UsedBefore(const Reward& what) {
    return usedBefore[what.kind + (what.kind == Reward::Ornament ? 10 * (SlotOf(what.id) - firstSlot) : 0)];
}

/// Puts a piece in use. If it is only on loan, `EndLoan` goes back to the last owned piece that was in use.
void PutInUse(const Reward& what) {
    const int used = InUse(what);
    // Skips a piece that is itself on loan. If the player owns ball A, borrows B and then C, the
    // note still says A. The default counts even if it isn't owned, so an empty ornament slot is
    // remembered as 0.
    if (used == DefaultOf(what.kind) || PieceOf({.kind = what.kind, .id = used}).isOwned) UsedBefore(what) = used;
    InUse(what) = what.id;
}

void Fill(Piece& piece, const EquipData& row) {
    piece.name = row.Name;
    piece.model = row.Info;
    piece.terms = TermsOf(row);
    piece.videosWatched = row.videosWatched();
    piece.loanLeft = row.LoanLeft();
    piece.isLimited = piece.terms.snowflakes > 0;
}

void Fill(Piece& piece, const WeaponData& ball) {
    // The cast selects the overload for the shared fields. Without it, this function would call
    // itself forever.
    Fill(piece, static_cast<const EquipData&>(ball));
    piece.info = "info_" + ball.Info;
    piece.isOwned = ball.IsUnlocked();
    piece.isUnknown = ball.IsHidden();
    const auto* buff = BuffTable::Instance().OfBall(ball.BuffList);
    piece.canImprove = buff && !buff->IsAtMaxLevel();
}

void Fill(Piece& piece, const BlockData& blocks) {
    Fill(piece, static_cast<const EquipData&>(blocks));
    piece.info = blocks.Name + "_info";
    piece.isOwned = blocks.IsUnlocked();
}

// Leaves `videosWatched`, `isUnknown` and `canImprove` at their initial values, so an ornament
// never counts as unknown or ready to improve.
void Fill(Piece& piece, const ShopSkinData& ornament) {
    piece.name = ornament.Title;
    piece.info = ornament.desc;
    piece.model = ornament.prefabName;
    piece.terms = TermsOf(ornament);
    piece.loanLeft = ornament.LoanLeft();
    piece.isLimited = ornament.islimited == 1;
    piece.isOwned = ornament.IsUnlocked();
}

} // namespace

Piece PieceOf(const Reward& what) {
    Piece piece;
    piece.what = what;
    // The type of the row picks the `Fill` overload. A null row leaves the piece with its initial
    // values.
    const auto read = [&](const auto* row) {
        if (row) Fill(piece, *row);
    };
    switch (what.kind) {
    case Reward::Ball: read(WeaponTable::Instance().Find(what.id)); break;
    case Reward::Blocks: read(BlockTable::Instance().Find(what.id)); break;
    case Reward::Ornament: read(ShopSkinTable::Instance().FindProduct(what.id)); break;
    // Has to throw before `InUse` is called below, which would take another kind for an ornament.
    default: throw std::invalid_argument("only balls, block sets and ornaments can be in use");
    }
    piece.isUsed = InUse(what) == what.id;
    return piece;
}

// The order of the checks matters. A borrowed piece in use gives `InUse` even if it could improve,
// because only owned pieces offer that. A loan that is still running makes a piece usable before
// its terms are looked at.
Way WayTo(const Piece& piece) {
    if (piece.isUsed) return piece.isOwned && piece.canImprove ? Way::Improve : Way::InUse;
    if (piece.isOwned || piece.loanLeft.count() > 0) return Way::Use;
    if (piece.isUnknown) return Way::Unknown;
    // leaves out the snowflakes, because players take festival gifts on the festival's page, not here
    return ::WayTo(piece.terms, {.level = PlayerAccount::level, .isFestival = Festival::IsOn()});
}

// Keeps the given order within each group. With A owned, B and D not owned and C in use, the order
// A, B, C, D becomes C, B, D, A.
void Sort(std::vector<Piece>& pieces) {
    const bool isAnyUsed = std::ranges::any_of(pieces, &Piece::isUsed);
    const auto placeOf = [&](const Piece& piece) {
        // Compares addresses, so `pieces` must stay untouched until the sorted copy is complete.
        // An empty list never gets here, which keeps `front()` valid.
        const bool comesFirst = isAnyUsed ? piece.isUsed : &piece == &pieces.front();
        return comesFirst ? 0 : piece.isOwned ? 2 : 1;
    };
    std::vector<Piece> sorted;
    for (const int place : {0, 1, 2})
        std::ranges::copy_if(pieces, std::back_inserter(sorted),
                             [&](const Piece& piece) { return placeOf(piece) == place; });
    pieces = std::move(sorted);
}

void Use(const Reward& what) {
    PutInUse(what);
    Store::Flush();
    Messages::UpdateShop();
}

void Take(const Reward& what) {
    PutInUse(what);
    Rewards::Give(what);
}

bool Buy(const Reward& what) {
    const Piece piece = PieceOf(what);
    // An owned piece counts as bought and costs nothing, but it isn't put in use.
    if (piece.isOwned) return true;
    if (PlayerAccount::diamonds < piece.terms.price) return false;
    PutInUse(what);
    return Rewards::Buy(what, piece.terms.price);
}

void CountVideo(const Reward& what) {
    bool isLast = false;
    // A video for an ornament restarts its loan from now. It never sets `isLast`, so videos alone
    // don't unlock an ornament here.
    if (auto* ornament = what.kind == Reward::Ornament ? ShopSkinTable::Instance().FindProduct(what.id) : nullptr)
        ornament->lentAt() = Daily::UniversalNow();
    else if (auto* ball = what.kind == Reward::Ball ? WeaponTable::Instance().Find(what.id) : nullptr)
        isLast = ball->CountVideo();
    else if (auto* blocks = BlockTable::Instance().Find(what.id))
        isLast = blocks->CountVideo();
    if (isLast) return Take(what);
    // Reads the piece again after the video has been counted. `Use` saves and updates the shop
    // itself, so the lines below are just for pieces that can't be lent.
    if (PieceOf(what).terms.canBorrow) return Use(what);
    Store::Flush();
    Messages::UpdateShop();
}

void TakeOff(const Reward& ornament) {
    InUse(ornament) = 0;
    Messages::UpdateShop();
}

void Improve(const Reward& ball) {
    auto* row = WeaponTable::Instance().Find(ball.id);
    const auto* buff = row ? BuffTable::Instance().OfBall(row->BuffList) : nullptr;
    if (buff) buff->RaiseLevel();
    Store::Flush();
    Messages::UpdateShop();
}

// Collects all pieces in use before changing any of them, so a piece that returns to use isn't
// examined in the same call.
void EndLoan() {
    std::vector<Piece> used = WornOrnaments();
    used.push_back(PieceOf({.kind = Reward::Ball, .id = PlayerAccount::ballInUse}));
    used.push_back(PieceOf({.kind = Reward::Blocks, .id = PlayerAccount::blocksInUse}));
    for (const Piece& lent : used) {
        const auto [kind, amount, id] = lent.what;
        // The default may stay in use without being owned. Without this check it would be
        // replaced, and the shop updated, on each call.
        if (lent.isOwned || lent.loanLeft.count() > 0 || id == DefaultOf(kind)) continue;
        // Read before `InUse` changes, because the slot of an ornament is found by looking for it
        // among the worn ones.
        const int before = UsedBefore(lent.what);
        InUse(lent.what) = PieceOf({.kind = kind, .id = before}).isOwned ? before : DefaultOf(kind);
        Messages::UpdateShop();
    }
}

const BlockData& BlocksInUse() {
    // Static, so that the returned reference stays valid when no row has the saved id.
    static const BlockData none;
    const auto* chosen = BlockTable::Instance().Find(PlayerAccount::blocksInUse);
    return chosen ? *chosen : none;
}

std::vector<Piece> WornOrnaments() {
    std::vector<Piece> worn;
    for (int slot = firstSlot; slot <= LastSlot(); ++slot)
        if (const int id = PlayerAccount::ornamentIn[slot]; id != 0)
            worn.push_back(PieceOf({.kind = Reward::Ornament, .id = id}));
    return worn;
}

std::string OrnamentModels() {
    std::string models;
    // Adds the space before each model but the first, so the text has none at its end.
    for (auto& piece : WornOrnaments()) models += (models.empty() ? "" : " ") + piece.model;
    return models;
}

} // namespace Collection
