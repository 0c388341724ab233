#pragma once
#include "data/Reward.h"
#include "engine/base/Function.h"
#include "engine/base/Living.h"

/// Lends shop items in return for videos.
namespace Loans {

/// Shows a video for an item. Each video lends the item to the player if possible, and after the last one needed they
/// keep it. Calls `then` after every video, if `asker` still exists.
void Watch(const Living& asker, const Reward& what, Function<void()> then = {});

} // namespace Loans
