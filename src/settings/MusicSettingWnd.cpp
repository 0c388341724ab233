/*
 * Shows the song that plays at home and ties each row to its settings when the window opens.
 */
#include "settings/MusicSettingWnd.h"

#include "content/Covers.h"
#include "core/Settings.h"
#include "engine/object/Register.h"
#include "home/UIMainMenu.h"
#include "music/HomeMusic.h"

REGISTER(MusicSettingWnd)

void MusicSettingWnd::OnActive() { UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->Highlight(UIMainMenu::Settings); }

void MusicSettingWnd::OnOpen() {
    sharedBars = ShowResources | MainMenu;
    // Without a song, the cover and both texts stay as they are.
    if (auto* song = HomeMusic::Song()) {
        cover->sprite = Covers::Get(song->Cover);
        songName->text = song->Name;
        artist->text = song->Author;
    }
    music->Connect(Settings::isMusicOn, Settings::musicVolume);
    sound->Connect(Settings::isSoundOn, Settings::soundVolume);
    // Landing sounds can only be switched on or off, so this row gets no volume.
    hitSound->Connect(Settings::areLandingSoundsOn);
}
