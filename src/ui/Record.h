#pragma once
#include "data/SongTable.h"
#include "engine/ui/Panel.h"
#include "ui/UIItemBase.h"

/// The cover of one of the player's own songs. Its colours depend on the song's name, so they never change.
class Record final : public UIItemBase {
public:
    Ref<Panel> label;
    FIELDS(label)

    void Show(std::string_view song);
    /// Shows the record if the song has no cover of its own, and hides it otherwise.
    void StandInFor(const SongData& song);
};
