#pragma once
#include "data/SongTable.h"
#include "engine/ui/Panel.h"
#include "ui/UIItemBase.h"

/// The cover of a song of the player's own. Its colours come from the name, so that a song always looks the same.
class Record final : public UIItemBase {
public:
    Ref<Panel> label;
    FIELDS(label)

    void Show(std::string_view song);
    /// Lies on the place of a cover, and is gone where the song has one.
    void StandInFor(const SongData& song);
};
