/*
 * Derives a record's colours from a hash of the name, then lays the song's cover over it if there
 * is one.
 */
#include "ui/Record.h"

#include "content/Covers.h"
#include "engine/object/Register.h"
#include "engine/store/Codes.h"

REGISTER(Record)

void Record::Show(std::string_view name) {
    constexpr const char *grounds[] = {"theme-0", "theme-1", "theme-2"},
                         *labels[] = {"cyan", "rose", "gold", "mint", "lilac"};
    const auto look = Codes::Hash(name);
    object().Get<Panel>()->fill = grounds[look % std::size(grounds)];
    // Dividing by 7 first keeps the label from simply following the ground: a hash of 22 gives
    // ground 1 and label 3, "mint".
    label->fill = labels[look / 7 % std::size(labels)];
    cover->SetActive(false);
}

void Record::Show(const SongData& song) {
    Show(song.Name);
    cover->SetActive(song.Cover != "own");
    cover->sprite = Covers::Get(song.Cover);
}
