#include "ui/Record.h"

#include "engine/object/Register.h"
#include "engine/store/Codes.h"

REGISTER(Record)

void Record::Show(std::string_view song) {
    constexpr const char *grounds[] = {"theme-0", "theme-1", "theme-2"},
                         *labels[] = {"cyan", "rose", "gold", "mint", "lilac"};
    const auto look = Codes::Hash(song);
    object().Get<Panel>()->fill = grounds[look % std::size(grounds)];
    label->fill = labels[look / 7 % std::size(labels)];
}

void Record::StandInFor(const SongData& song) {
    object().SetActive(song.Cover == "own");
    Show(song.Name);
}
