/*
 * Fills the workshop's rows and carries out their buttons. Each `Show` ties a row to a number, a
 * song or a ball, sets the handlers and draws the current state. The handlers change the player's
 * data, and the labels are read back from there instead of being counted here. Songs and balls are
 * held as plain pointers, so the table rows must outlive these rows.
 */
#include "dev/CheatRows.h"

#include "content/Covers.h"
#include "content/Localize.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/SongTable.h"
#include "data/Terms.h"
#include "data/WeaponTable.h"
#include "engine/object/Register.h"
#include "ui/HintBoxWnd.h"

REGISTER(CheatTile)
REGISTER(CheatWord)
REGISTER(CheatValue)
REGISTER(CheatSwitch)
REGISTER(songInfo)
REGISTER(equipInfo)

void CheatValue::Show(Number number) {
    shown = std::move(number);
    label->text = shown->name;
    field->text = Numbers::Text(shown->read());
    btnSet->onClick = [this] { Set(); };
    field->onDone = [this] { Set(); };
}

void CheatValue::Set() {
    if (auto number = Numbers::ReadShort(field->text)) {
        shown->write(*number);
        Messages::UpdateResource();
        HintBoxWnd::Show(fmt::format("{}: {}", shown->name, Numbers::Text(shown->read())));
    }
    // Shows what was really stored: text that isn't a number gives way to the old value, and 2.7
    // typed for an int becomes 2.
    field->text = Numbers::Text(shown->read());
}

void songInfo::Show(SongData& one) {
    song = &one;
    cover->sprite = Covers::Get(song->Cover);
    nameText->text = song->Name;
    btnUnlock->onClick = [this] { Unlock(); };
    btnStar->onClick = [this] { AddStar(); };
    btnCrown->onClick = [this] { AddCrown(); };
    Refresh();
}

void songInfo::Refresh() {
    const SongRecord record = RecordOf(*song);
    starText->text = std::to_string(*record.stars);
    crownText->text = std::to_string(*record.crowns);
    btnUnlock->SetActive(!song->IsUnlocked());
}

void songInfo::Unlock() {
    song->SetUnlocked();
    Messages::UnlockSongUI();
    Refresh();
}

void songInfo::AddStar() {
    auto& stars = RecordOf(*song).stars;
    // At the limit the account's totals stay as they are too, so pressing the button for all songs
    // again doesn't inflate them.
    if (stars >= 3) return;
    ++stars;
    ++PlayerAccount::starsSinceLevelUp;
    ++PlayerAccount::stars;
    Messages::UpdateResource();
    Refresh();
}

void songInfo::AddCrown() {
    auto& crowns = RecordOf(*song).crowns;
    if (crowns >= 3) return;
    ++crowns;
    ++PlayerAccount::crownsSinceLevelUp;
    Refresh();
}

void equipInfo::Show(WeaponData& one) {
    weapon = &one;
    ball->ball = weapon->Model();
    nameText->text = Localize::Text(weapon->Name);
    btnTime->onClick = [this] { EndLoanSoon(); };
    btnRecord->onClick = [this] { AddVideo(); };
    Refresh();
}

void equipInfo::Refresh() {
    progressText->text = fmt::format("{}/{}", *weapon->videosWatched(), TermsOf(*weapon).videos);
    btnTime->SetActive(weapon->IsOnLoan());
}

void equipInfo::EndLoanSoon() {
    using namespace std::chrono;
    // For a loan of 30 minutes, this moves its start to 29 minutes and 50 seconds ago.
    weapon->lentAt() = Daily::UniversalNow() - minutes(weapon->TryDuration) + seconds(10);
}

/// Counts one more video as watched, but never the last one.
void equipInfo::AddVideo() {
    // With 5 videos needed, a count of 3 still goes up to 4, but then 4 + 1 reaches 5 and the
    // count stays.
    if (weapon->videosWatched() + 1 >= TermsOf(*weapon).videos) return;
    ++weapon->videosWatched();
    Refresh();
}
