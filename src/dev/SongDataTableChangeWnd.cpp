#include "dev/SongDataTableChangeWnd.h"

#include "data/SongTable.h"
#include "engine/store/Files.h"
#include "ui/HintBoxWnd.h"

REGISTER(SongDataTableItem)
REGISTER(SongDataTableChangeWnd)

void SongDataTableChangeWnd::OnOpen() {
    for (auto& file : Files::List(Files::Assets("tables"), "songs*.txt")) {
        auto item = Create<SongDataTableItem>(list);
        const std::string name = file.stem();
        item->m_text->text = name;
        auto toggle = item->object().Get<Toggle>();
        toggle->on = name == SongTable::Instance().TableName();
        toggle->onChanged = [this, name](bool on) {
            if (on) chosen = name;
        };
    }
    btnConfirm->onClick = [this] { Confirm(); };
    btnClose->onClick = [this] { Close(); };
}

/// One without songs is not kept: every later start would be without any.
void SongDataTableChangeWnd::Confirm() {
    if (!chosen.empty()) {
        auto& songs = SongTable::Instance();
        songs.Reload(chosen);
        if (songs.GetAllCount() > 0) {
            SongTable::UseReloadSongDataTable = true;
            SongTable::ReloadSongDataTableName = chosen;
        } else {
            songs.Reload();
            HintBoxWnd::Show("There are no songs in " + chosen);
        }
    }
    Close();
}
