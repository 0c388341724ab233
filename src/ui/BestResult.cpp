/*
 * Fills a row for one run. Both methods set every part, so a row can switch between empty and
 * filled in either order.
 */
#include "ui/BestResult.h"

#include "content/Localize.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"

REGISTER(BestResult)

void BestResult::ShowEmpty(int number) {
    place->text = Localize::Place(number);
    songName->text = date->text = score->text = "";
    // An empty row hides the record instead of clearing it.
    record->SetActive(false);
    mode->icon = "";
}

void BestResult::Show(int number, const SongData& song, const std::string& day, int total,
                      const std::string& modeIcon) {
    place->text = Localize::Place(number);
    songName->text = song.Name;
    date->text = day;
    score->text = Format("{0:#,0}", total);
    record->SetActive(true);
    record->Show(song);
    mode->icon = modeIcon;
}
