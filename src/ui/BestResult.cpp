#include "ui/BestResult.h"

#include "content/Localize.h"
#include "content/SpriteManager.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"

REGISTER(BestResult)

void BestResult::ShowEmpty(int number) {
    place->text = Localize::Place(number);
    songName->text = date->text = score->text = "";
    cover->sprite = nullptr;
    record->SetActive(false);
    mode->icon = "";
}

void BestResult::Show(int number, const SongData& song, const std::string& day, int total,
                      const std::string& modeIcon) {
    place->text = Localize::Place(number);
    songName->text = song.Name;
    date->text = day;
    score->text = Format("{0:#,0}", total);
    cover->sprite = SpriteManager::GetCover(song.Cover);
    record->StandInFor(song);
    mode->icon = modeIcon;
}
