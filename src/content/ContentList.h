#pragma once
#include "engine/store/Files.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

/// What a content server has: a version and the number of files, then a line for each with its name, its digest and its
/// length in bytes.
///
///     #v: 10000002, 2
///     covers/comet.png|2jmj7l5rSw0yVb/vlWAYkK/YBwk=|60211
///     tables/songs.txt|0KuuKZsPeBqKDAuRYPpXX9v1C5o=|8412
///
/// Its list of lists is written alike; there the last number tells how many files a list has.
struct ContentList {
    struct File {
        std::string digest;
        uint64_t length = 0;

        static File Of(std::string_view bytes);
        bool operator==(const File&) const = default;
    };

    int version = 0;
    std::map<std::string, File, std::less<>> files;

    /// Leaves out lines that no game should follow: names that lead elsewhere, files larger than any song.
    static ContentList Read(std::string_view text);
    std::string Text() const;

    /// Versions count on from that of the game, which has all older content itself: 10203017 is the 17th for 1.2.3.
    static int FirstVersion();

    /// Writes the lists for a folder that is to be served, in the next version. False when the game would not take
    /// them.
    static bool Publish(const Files::Path& folder);
};
