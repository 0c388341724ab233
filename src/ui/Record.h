#pragma once
#include "data/SongTable.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "ui/UIItemBase.h"

/// The cover of a song. For sound files and songs without a cover, it is a record, whose colours depend on the name.
class Record final : public UIItemBase {
public:
    Ref<Panel> label;
    Ref<Image> cover;
    FIELDS(label, cover)

    void Show(std::string_view name);
    void Show(const SongData& song);
};
