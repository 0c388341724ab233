#pragma once
#include "content/PrizeCards.h"
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"

/// A song on a prize card. If it is the only one there, its preview starts at once and its record turns.
class CardRewardSongTryPlay final : public UIItemBase {
public:
    Ref<Image> cover, record;
    Ref<Progress> loadProgress;
    Ref<Button> btnPreview, btnPause;
    FIELDS(cover, record, loadProgress, btnPreview, btnPause)

    void Show(const SongData& song, bool isAlone);

protected:
    void OnFrame() override;

private:
    const SongData* previewSong = nullptr;
};

/// A prize card, face down until `Turn`.
class RewardCard final : public UIItemBase {
public:
    Ref<Image> light, back;
    Ref<Panel> face;
    Ref<SceneObject> iconRoot, glow, granted, buttons;
    Ref<CardRewardSongTryPlay> song;
    Ref<Text> itemName, info, grantedText;
    Ref<Button> btnCard, btnVideo;
    FIELDS(light, back, face, iconRoot, glow, granted, buttons, song, itemName, info, grantedText, btnCard, btnVideo)

    /// Returns how many diamonds a video adds to those on the card.
    static int DiamondsForVideo(const Reward& gift) { return 5 * gift.amount; }

    void Turn(const PrizeCards::Card& card);
    bool isTurned() const { return face->object().isActive(); }
    /// Shows the diamonds that a video has brought, instead of the buttons.
    void ShowGranted(int diamonds);

private:
    void Show(const PrizeCards::Card& card);
};
