/*
 * Turns rewards of different kinds into one RewardIcon record and draws that record as a ball
 * model, a set of blocks or a flat picture. KindOf holds the sign, text key and picture for each
 * kind, and both the constructors and Show read from it.
 */
#include "ui/UIBaseIcon.h"

#include "content/Covers.h"
#include "engine/object/Register.h"
#include "engine/ui/Style.h"

#include <fmt/format.h>

REGISTER(UIBaseIcon)

namespace {

struct Kind {
    RewardSign sign;
    const char* name = "";         ///< text key, only for kinds that OriginalRewardWnd names
    const char* picture = nullptr; ///< only for amounts, such as diamonds
};

Kind KindOf(Reward::Kind type) {
    switch (type) {
    case Reward::Diamonds: return {{"gem", "lilac"}, "diamonds", "backdrops/gem"};
    case Reward::ReviveCoins: return {{"coin", "gold"}, "revive_coins", "backdrops/coin"};
    case Reward::Snowflakes: return {{"snowflake", "white"}, "", "backdrops/flake"};
    case Reward::Ball: return {{"ball", "white"}, "ball"};
    case Reward::Blocks: return {{"blocks", "white"}};
    case Reward::Ornament: return {{"spark", "white"}};
    case Reward::Song: return {{"note", "white"}};
    }
    // Kinds without a case get an empty sign, an empty name and no picture.
    return {};
}

} // namespace

RewardSign SignOf(Reward::Kind kind) { return KindOf(kind).sign; }

RewardIcon::RewardIcon(Reward::Kind kind, int count)
    : kind(kind),
      kindName(KindOf(kind).name),
      count(count),
      label(fmt::format("+{}", count)),
      image(KindOf(kind).sign.icon) {}

// What `image` holds depends on the kind: a model for balls, a block set's name for blocks, a
// cover for songs, and the sign's icon for amounts. Show must read it accordingly. Here KindOf
// reads the member `kind`, which therefore has to be declared before kindName.
RewardIcon::RewardIcon(const WeaponData& ball)
    : kind(Reward::Ball), id(ball.Id), kindName(KindOf(kind).name), label(ball.Name), image(ball.Model()) {}

RewardIcon::RewardIcon(const BlockData& block)
    : kind(Reward::Blocks), id(block.Id), label(block.Name), image(block.Info) {}

RewardIcon::RewardIcon(const SongData& song)
    : kind(Reward::Song), id(song.SongId), label(song.Name), image(song.Cover) {}

void UIBaseIcon::Show(const RewardIcon& data, float width) {
    constexpr float ballInSquare = 0.55f, blockInSquare = 0.2f;
    // The icon is square, and the models scale with it: a width of 200 gives a ball scale of 110
    // and a block scale of 40.
    rect().width = rect().height = width;
    const bool isBall = data.kind == Reward::Ball, isBlock = data.kind == Reward::Blocks;
    const bool isSong = data.kind == Reward::Song;
    ballModel->object().SetActive(isBall);
    block->object().SetActive(isBlock);
    icon->SetActive(!isBall && !isBlock);
    if (isBall) {
        ballModel->ball = data.image;
        ballModel->object().scale = vec3(width * ballInSquare);
    }
    if (isBlock) {
        block->blocks = Blocks::SetNamed(data.image);
        block->object().scale = vec3(width * blockInSquare);
    }
    icon->icon = "";
    const auto* picture = KindOf(data.kind).picture;
    // Songs take their cover, and amounts such as diamonds their backdrop. Other kinds get
    // nullptr, which also removes a picture left from an earlier Show.
    icon->sprite = isSong ? Covers::Get(data.image) : picture ? Texture::Named(picture) : nullptr;
    icon->radius = isSong ? Style::Length("inner") : 0;
}
