// songroad-publish FOLDER: lists the files in FOLDER/start/ and FOLDER/later/, so that the game can download them. Both
// folders are laid out like build/assets/. See docs/serving-songs.md.
#include "content/ContentList.h"

int main(int count, char** words) {
    if (count != 2) {
        fmt::print(stderr, "songroad-publish FOLDER\n");
        return 2;
    }
    if (!std::filesystem::is_directory(words[1])) {
        fmt::print(stderr, "{}: there is no such folder\n", words[1]);
        return 1;
    }
    return ContentList::Publish(words[1]) ? 0 : 1;
}
