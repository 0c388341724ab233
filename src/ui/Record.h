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
    /// Shows the record for the player's own songs, which have no cover, and hides it for all others.
    void StandInFor(const SongData& song);
};
