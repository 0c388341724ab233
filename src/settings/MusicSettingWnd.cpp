#include "settings/MusicSettingWnd.h"

#include "content/Songs.h"
#include "content/SpriteManager.h"
#include "core/Settings.h"
#include "engine/object/Register.h"
#include "home/UIMainMenu.h"

REGISTER(MusicSettingWnd)

void MusicSettingWnd::OnActive() { UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->Highlight(UIMainMenu::Settings); }

void MusicSettingWnd::OnOpen() {
    sharedBars = ShowResources | MainMenu;
    if (auto* song = SongTable::Instance().Find(Songs::HomeSong())) {
        cover->sprite = SpriteManager::GetCover(song->Cover);
        songName->text = song->Name;
        author->text = song->Author;
    }
    music->Connect(Settings::isMusicOn, Settings::musicVolume);
    sound->Connect(Settings::isSoundOn, Settings::soundVolume);
    hitSound->Connect(Settings::areLandingSoundsOn);
}
