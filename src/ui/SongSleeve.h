#pragma once
#include "data/SongTable.h"
#include "engine/ui/Image.h"
#include "ui/UIItemBase.h"

/// A song's cover, with a spinning record that slides out of it.
class SongSleeve final : public UIItemBase {
public:
    Ref<Image> cover, record;
    FIELDS(cover, record)

    void Show(const SongData& song);

protected:
    void OnFrame() override;
};

/// Three covers, fanned out like cards in a hand.
class CoverFan final : public UIItemBase {
public:
    std::array<Ref<Image>, 3> cover;
    FIELDS(cover)

    void Show(const SongList& songs);
};
