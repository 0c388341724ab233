#include "ui/UIBaseIcon.h"

#include "content/SpriteManager.h"
#include "engine/object/Register.h"
#include "engine/ui/Style.h"

#include <fmt/format.h>

REGISTER(UIBaseIcon)

namespace {

struct Kind {
    const char* name;
    RewardSign sign;
    const char* picture = nullptr; ///< for things that are counted
};

Kind KindOf(Reward::Kind type) {
    switch (type) {
    case Reward::Diamonds: return {"diamonds", {"gem", "lilac"}, "backdrops/gem"};
    case Reward::ReviveCoins: return {"revive_coins", {"coin", "gold"}, "backdrops/coin"};
    case Reward::Snowflakes: return {"snowflakes", {"snowflake", "white"}, "backdrops/flake"};
    case Reward::Ball: return {"ball", {"ball", "white"}};
    case Reward::Blocks: return {"block", {"block", "white"}};
    case Reward::Ornament: return {"ornament", {"spark", "white"}};
    case Reward::Song: return {"song", {"note", "white"}};
    }
    return {};
}

} // namespace

RewardSign SignOf(Reward::Kind kind) { return KindOf(kind).sign; }

RewardIconData::RewardIconData(Reward::Kind amountOf, int count)
    : mIconType(amountOf),
      mName(KindOf(amountOf).name),
      mNum(count),
      mInfo(fmt::format("+{}", count)),
      mIconImgName(KindOf(amountOf).sign.icon) {}

RewardIconData::RewardIconData(const WeaponData& ball)
    : mIconType(Reward::Ball),
      mId(ball.Id),
      mName(KindOf(mIconType).name),
      mInfo(ball.Name),
      mIconImgName(ball.Model()) {}

RewardIconData::RewardIconData(const BlockData& block)
    : mIconType(Reward::Blocks),
      mId(block.Id),
      mName(KindOf(mIconType).name),
      mInfo(block.Name),
      mIconImgName(block.Info) {}

RewardIconData::RewardIconData(const SongData& song)
    : mIconType(Reward::Song),
      mId(song.SongId),
      mName(KindOf(mIconType).name),
      mInfo(song.Name),
      mIconImgName(song.Cover) {}

void UIBaseIcon::SetIconData(const RewardIconData& data, float width) {
    constexpr float ballInSquare = 0.55f, blockInSquare = 0.2f;
    rect().width = rect().height = width;
    const bool isBall = data.mIconType == Reward::Ball, isBlock = data.mIconType == Reward::Blocks;
    const bool isSong = data.mIconType == Reward::Song;
    weaponObj->object().SetActive(isBall);
    block->object().SetActive(isBlock);
    icon->SetActive(!isBall && !isBlock);
    if (isBall) {
        weaponObj->ball = data.mIconImgName;
        weaponObj->object().scale = vec3(width * ballInSquare);
    }
    if (isBlock) {
        block->blocks = Names::Find<BlockSet>(data.mIconImgName).value_or(BlockSet::Classic);
        block->object().scale = vec3(width * blockInSquare);
    }
    icon->icon = "";
    const auto* picture = KindOf(data.mIconType).picture;
    icon->sprite = isSong ? SpriteManager::GetCover(data.mIconImgName) : picture ? Texture::Named(picture) : nullptr;
    icon->radius = isSong ? Style::Length("inner") : 0;
}
