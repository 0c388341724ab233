#include "ui/BestResult.h"

#include "content/SpriteManager.h"
#include "engine/base/Format.h"

REGISTER(BestResult)

void BestResult::ShowEmpty(int number) {
    place->text = std::to_string(number);
    songName->text = date->text = score->text = "";
    cover->sprite = nullptr;
    mode->icon = "";
}

void BestResult::Show(int number, const SongData& song, const std::string& day, int points, const std::string& how) {
    place->text = std::to_string(number);
    songName->text = song.Name;
    date->text = day;
    score->text = Format("{0:#,0}", points);
    cover->sprite = SpriteManager::GetCover(song.Cover);
    mode->icon = how;
}
