#pragma once
#include "data/Reward.h"
#include "engine/base/Function.h"
#include "engine/base/Living.h"

/// Things of the collection for videos.
namespace Loans {

/// Asks for a video, which lends it or makes it the player's. `then` runs if the asker is still there.
void Watch(const Living& asker, const Reward& what, Function<void()> then = {});

} // namespace Loans
