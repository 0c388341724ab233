/*
 * Announces the player's level and, if the level brought a new song, presents it through OnValue.
 * That fills in the song, logs it and starts the preview, which OnFrame then keeps going. Without
 * a song `shownSong` stays null, and the play button does nothing.
 */
#include "home/LevelUpWnd.h"

#include "content/Localize.h"
#include "content/Songs.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "engine/ui/Style.h"
#include "flow/GameFlowManager.h"
#include "flow/SongPreview.h"
#include "music/Sounds.h"
#include "services/EventLog.h"

REGISTER(LevelUpWnd)

void LevelUpWnd::OnOpen() {
    layer = UILayer::Popup;
    btnClose->onClick = [this] { Close(); };
    btnPlay->onClick = [this] {
        // EnterGame answers false if another change of screen is under way, and then no press is
        // logged.
        if (!shownSong || !GameFlowManager::EnterGame({.song = shownSong, .from = "level up"})) return;
        EventLog::AddForSong("btn_levelup_unlocksong_play", shownSong->SongId, {{"level", *PlayerAccount::level}});
    };
    levelText->text = Localize::Text("level_up", *PlayerAccount::level);
    Sounds::Play(SoundNames::levelUp);
    Run(EnableButtons());
    // Has to come before MarkNewAsSeen, which would otherwise mark the song as seen before it is
    // looked up.
    if (auto* song = Songs::NewFromLevel()) OnValue(song);
    Songs::MarkNewAsSeen();
    // Keeps the home screen from announcing the same level again.
    PlayerAccount::hasNewLevel = false;
}

/// Keeps players from pressing a button that they can't see yet.
Routine LevelUpWnd::EnableButtons() {
    btnPlay->usable = btnClose->usable = false;
    // The delay comes from the window's "after" motion, so it changes with the style.
    co_await Seconds(Motion("after").time.at(0));
    btnPlay->usable = btnClose->usable = true;
}

void LevelUpWnd::OnValue(SongData* song) {
    shownSong = song;
    cover->Show(*song);
    songName->text = song->Name;
    artist->text = song->Author;
    EventLog::AddForSong("show_levelup_unlocksong", song->SongId, {{"level", *PlayerAccount::level}});
    SongPreview::Instance().Play(*song);
    Sounds::Play(SoundNames::unlock);
}

void LevelUpWnd::OnFrame() {
    if (shownSong) SongPreview::Instance().KeepPlaying(*shownSong);
}

void LevelUpWnd::ShowSample() {
    levelText->text = Localize::Text("level_up", 60);
    OnValue(SongTable::Instance().Find(1002));
}
