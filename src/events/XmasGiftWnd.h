/*
 * Splits the festival gifts into a window with the counters and items that each look after one
 * gift. The window only creates the items under `gifts`; they redraw themselves.
 */
#pragma once
#include "data/SmallTables.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"
#include "ui/WindowBase.h"

/// A festival gift behind the window of a house.
class XmasGiftItem final : public UIItemBase {
public:
    Ref<Panel> glass;
    Ref<Pop> light;
    Ref<SceneObject> iconRoot, limited, locked, received;
    Ref<Text> amount, lockedText;
    Ref<Button> btnClaim;
    FIELDS(glass, light, iconRoot, limited, locked, received, amount, lockedText, btnClaim)

    void SetData(const XmasGiftData& gift);

private:
    void Refresh();
    void Claim();

    // Points to the table's row, not to a copy. SetData must come first, as Refresh and Claim use
    // it unchecked.
    const XmasGiftData* shownGift = nullptr;
};

/// Shows the festival's six gifts.
class XmasGiftWnd final : public WindowBase<XmasGiftWnd, WindowKind::Cover> {
public:
    Ref<Text> countText, nextText;
    Ref<SceneObject> gifts;
    Ref<Button> btnRank;
    FIELDS(countText, nextText, gifts, btnRank)

protected:
    void OnOpen() override;
    void ShowSample() override;
};
