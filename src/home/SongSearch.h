#pragma once
#include "data/SongTable.h"

/// Finds songs by what the player types.
namespace SongSearch {

/// What has been typed, word by word.
class Query {
public:
    explicit Query(std::string_view typed);
    bool empty() const { return words.empty(); }
    /// Whether one of the words is in it, whatever the case of the letters.
    bool Fits(std::string_view text) const;

private:
    std::vector<std::string> words;
};

/// Those with one of these words in their title or artist.
SongList Matching(std::string_view query);

/// Some that many play, locked ones first: what else might please.
SongList Popular();

} // namespace SongSearch
