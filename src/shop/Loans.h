#pragma once
#include "data/Reward.h"
#include "engine/base/Function.h"
#include "engine/base/Living.h"

/// Lends shop items in return for videos.
namespace Loans {

/// Shows a video that lends an item to the player, if it can be lent. The last video needed unlocks the item. Calls
/// `then` if the player watched to the end and `asker` still exists.
void Watch(const Living& asker, const Reward& what, Function<void()> then = {});

} // namespace Loans
