/*
 * One window explains hard roads and leads to the list of all songs, the other suggests a song to
 * try. SongToSuggest serves the second one twice: IsDue asks whether there is a song, and OnOpen
 * searches again for the one to show.
 */
#include "home/HardSongWnds.h"

#include "content/Covers.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "data/SongRecord.h"
#include "engine/object/Register.h"
#include "flow/GameFlowManager.h"
#include "home/MainUIWnd.h"
#include "services/EventLog.h"

REGISTER(HardSongDescWnd)
REGISTER(HardSongTipWnd)
const auto Windows::HardSongDescWnd = ::HardSongDescWnd::Name();

namespace {
STORED(bool, wasShown, "hasPopMoreHardModeTip", false);
}

void HardSongDescWnd::OnOpen() {
    btnClose->onClick = [this] { Close(); };
    btnShowSongs->onClick = [] {
        WindowRegistry::CloseAll({MainUIWnd::Name()});
        if (auto home = MainUIWnd::Instance()) home->ShowAllSongs();
    };
}

/// Returns a song with a full combo and a hard road, or nullptr. Prefers the last song played.
static SongData* SongToSuggest() {
    SongData* suggested = nullptr;
    for (auto* song : SongTable::Instance().Listed()) {
        if (!RecordOf(*song).hasFullCombo || song->ExistHardLevel == 0) continue;
        // The first match is kept until the last song played turns up, and later matches don't
        // replace that. If 5, 8 and 9 match and 8 was played last, the result goes from 5 to 8 and
        // stays there.
        if (!suggested || song->SongId == Songs::lastPlayed) suggested = song;
    }
    return suggested;
}

bool HardSongTipWnd::IsDue() { return !wasShown && Counters::suggestsHardRoad && SongToSuggest(); }

void HardSongTipWnd::OnOpen() {
    btnClose->onClick = btnLater->onClick = [this] { Close(); };
    btnPlay->onClick = [this] {
        // Checked before the event is logged, so that a press during a change of screen doesn't
        // count as a try.
        if (!shownSong || GameFlowManager::IsLeaving()) return;
        EventLog::Add("btn_hardunlockpopup_challenge_try");
        GameFlowManager::EnterGame({.song = shownSong, .mode = SongData::Hard, .from = "hard road"});
    };
    if (auto* song = SongToSuggest()) OnValue(song);
    // Stored on opening, so the tip counts as shown even if the player closes it without playing.
    wasShown = true;
    EventLog::Add("show_hardunlockpopup_try");
}

// The song must not be null. The play button uses the pointer kept here.
void HardSongTipWnd::OnValue(SongData* song) {
    shownSong = song;
    cover->sprite = Covers::Get(song->Cover);
    songName->text = song->Name;
    artist->text = song->Author;
}

void HardSongTipWnd::ShowSample() { OnValue(SongTable::Instance().Find(1007)); }
