#pragma once
#include "core/Values.h"

#include <algorithm>

/// The key of a saved value, as a template argument.
struct SavedKey {
    template <size_t length>
    consteval SavedKey(const char (&text)[length]) {
        std::copy_n(text, length, letters);
    }
    char letters[32] = {};
};

/// A value that is saved for each row of a table:
///
///     Stored<int>& Score(const SongData& song) { return Saved<int, "BestRunScore">[song.SongId]; }
template <class T, SavedKey key, int initial = 0>
inline StoredById<T> Saved = [] {
    if constexpr (std::is_scalar_v<T>)
        return StoredById<T>(UniqueKey(key.letters), T(initial));
    else
        return StoredById<T>(UniqueKey(key.letters));
}();
