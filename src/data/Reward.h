#pragma once

/// Something that the player gets: an amount, as of diamonds, or an item from a table.
struct Reward {
    enum Kind { Diamonds, ReviveCoins, Snowflakes, Ball, Blocks, Ornament, Song };

    Kind kind = Diamonds;
    int amount = 1;
    int id = 0; ///< of the item
};
