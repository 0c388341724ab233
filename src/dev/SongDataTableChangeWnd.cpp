/*
 * Lists the song tables as rows with toggles and loads the one picked. A toggle just notes its
 * table in chosen; the table changes in Confirm, which goes back to the earlier one if the new one
 * holds no songs.
 */
#include "dev/SongDataTableChangeWnd.h"

#include "data/SongTable.h"
#include "engine/object/Register.h"
#include "engine/store/Files.h"
#include "ui/HintBoxWnd.h"

REGISTER(SongDataTableItem)
REGISTER(SongDataTableChangeWnd)

void SongDataTableChangeWnd::OnOpen() {
    const auto add = [this](const std::string& table, const std::string& text, bool isUsed) {
        auto item = Create<SongDataTableItem>(list);
        item->label->text = text;
        auto toggle = item->object().Get<Toggle>();
        toggle->on = isUsed;
        toggle->onChanged = [this, table](bool on) {
            // Ignores switching off, so a row that goes off can't erase the choice made in
            // another.
            if (on) chosen = table;
        };
    };
    const bool isChosen = SongTable::hasChosenTable;
    add("", "by country and language", !isChosen);
    for (auto& file : Files::List(Files::Assets("tables"), "songs*.txt"))
        add(file.stem(), file.stem(), isChosen && file.stem() == SongTable::Instance().TableName());
    btnConfirm->onClick = [this] { Confirm(); };
    btnClose->onClick = [this] { Close(); };
}

/// Uses the chosen table. Rejects a table without songs, because the game would have none from then on.
void SongDataTableChangeWnd::Confirm() {
    if (chosen) {
        auto& songs = SongTable::Instance();
        const bool before = SongTable::hasChosenTable;
        // Cleared before TableName is asked, so that an empty choice isn't answered with the table
        // chosen earlier.
        SongTable::hasChosenTable = false;
        songs.Reload(chosen->empty() ? songs.TableName() : *chosen);
        if (songs.Count() > 0) {
            SongTable::hasChosenTable = !chosen->empty();
            SongTable::chosenTable = *chosen;
        } else {
            // chosenTable still holds the old name here, so restoring the flag is enough before
            // the reload.
            SongTable::hasChosenTable = before;
            songs.Reload();
            HintBoxWnd::Show("There are no songs in " + *chosen);
        }
    }
    Close();
}
