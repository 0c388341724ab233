// songroad-publish FOLDER: writes the lists by which the game finds what FOLDER/start/ and FOLDER/later/ hold for it.
// Both are laid out like build/assets/. docs/serving-songs.md tells the rest.
#include "content/ContentList.h"

int main(int count, char** words) {
    if (count == 2 && Files::Exists(words[1])) return ContentList::Publish(words[1]) ? 0 : 1;
    fmt::print(stderr, "songroad-publish FOLDER\n");
    return 2;
}
