#pragma once

/// What the player gets: an amount, such as 50 diamonds, or an item from a table.
struct Reward {
    enum Kind { Diamonds, ReviveCoins, Snowflakes, Ball, Blocks, Ornament, Song };

    Kind kind = Diamonds;
    int amount = 1;
    int id = 0; ///< id of the item, if it is one
};
