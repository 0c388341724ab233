#pragma once
#include "engine/store/Files.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

/// The list of files on a content server. Its first line has the version and the number of files. Each further line has
/// the name of a file, its digest and its length in bytes.
///
///     #v: 10000002, 2
///     covers/comet.png|2jmj7l5rSw0yVb/vlWAYkK/YBwk=|60211
///     tables/songs.txt|0KuuKZsPeBqKDAuRYPpXX9v1C5o=|8412
///
/// The server's list of lists looks the same, but the last number is how many files a list has.
struct ContentList {
    struct File {
        std::string digest;
        uint64_t length = 0;

        static File Of(std::string_view bytes);
        bool operator==(const File&) const = default;
    };

    int version = 0;
    std::map<std::string, File, std::less<>> files;

    /// Leaves out unreadable lines, unsafe file names and files larger than any song.
    static ContentList Read(std::string_view text);
    std::string Text() const;

    /// Returns the lowest content version for this version of the game: 10203000 for 1.2.3. The game already includes
    /// all older content.
    static int FirstVersion();

    /// Writes the lists for the folder of a content server, with a higher version than before. Returns false if the
    /// game can't use one of the files, or if writing fails.
    static bool Publish(const Files::Path& folder);
};
