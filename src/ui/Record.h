#pragma once
#include "data/SongTable.h"
#include "engine/ui/Panel.h"
#include "ui/UIItemBase.h"

/// The cover of one of the player's own songs. The song's name decides its colours, so they never change.
class Record final : public UIItemBase {
public:
    Ref<Panel> label;
    FIELDS(label)

    void Show(std::string_view song);
    /// Hides if the song has a cover of its own.
    void StandInFor(const SongData& song);
};
