#pragma once
#include "data/Reward.h"
#include "engine/base/Function.h"
#include "engine/base/Living.h"

/// Items of the shop that players borrow or get for watching videos.
namespace Loans {

/// Offers a video that lends the item, or lets the player keep it if it was the last one needed. Calls `then`
/// afterwards, if `asker` still exists.
void Watch(const Living& asker, const Reward& what, Function<void()> then = {});

} // namespace Loans
