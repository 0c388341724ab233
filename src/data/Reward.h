#pragma once

/// Something that the player gets: so many diamonds, or a thing that has a row in a table.
struct Reward {
    enum Kind { Diamonds, ReviveCoins, Snowflakes, Ball, Blocks, Ornament, Song };

    Kind kind = Diamonds;
    int amount = 1;
    int id = 0; ///< of the thing
};
