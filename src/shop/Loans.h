#pragma once
#include "data/Reward.h"
#include "engine/base/Function.h"
#include "engine/base/Living.h"

/// Items of the shop that players borrow or get for watching videos.
namespace Loans {

/// Offers a video that lends the item to the player. After the last video needed, they keep it. Then calls `then`, if
/// `asker` still exists.
void Watch(const Living& asker, const Reward& what, Function<void()> then = {});

} // namespace Loans
