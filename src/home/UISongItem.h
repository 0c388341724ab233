#pragma once
#include "content/SongOffer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "home/CoverPreview.h"
#include "ui/InfiniteScroll.h"
#include "ui/Stars.h"

#include <span>

/// The card of a song: shows what the player has won in it, lets it be heard, and leads into it, at once or for what
/// it still asks.
///
///     UIItemBase::Create<UISongItem>(list)->Show(*song);
class UISongItem final : public UIItemBase {
public:
    Ref<Image> cover, lockIcon, medal;
    Ref<CoverPreview> heard;
    Ref<SceneObject> titleLine, bars, favourite, words, won, crownsWon, lock, badge, dot, unlockEffect;
    Ref<UIStarList> stars;
    Ref<Text> title, type, artist, gemCount, crownCount, missing, lockCount, number;
    Ref<Button> btnPlay, btnUnlock, btnTry, btnTryPlay;
    bool afterLevel = false; ///< below a result a video opens whatever is locked
    FIELDS(cover, heard, titleLine, bars, favourite, words, won, stars, crownsWon, medal, lock, lockIcon, badge, dot,
           unlockEffect, title, type, artist, gemCount, crownCount, missing, lockCount, number, btnPlay, btnUnlock,
           btnTry, btnTryPlay, afterLevel)

    /// One that heads a list is shown to be wanted, also while it is locked.
    void Show(SongData& song, bool headsList = false);
    SongData* song() const { return mData; }
    /// Not above the groups, nor a guest among the songs of another one.
    bool standsInGroup() const { return !isHead && !offer.isFreeToday; }

    /// A card for each of them.
    static void AddTo(InfiniteScroll& list, std::span<SongData* const> songs);

    /// Of a song that was played: lit when nothing of it was missed.
    static void ShowMedal(Image& medal, const SongData& song);

    void OnClickTryPlay();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowOffer();
    float ShowWays();
    void ShowPrice();
    void ShowLock();
    Fill Light() const;
    void ShowTags();
    void ShowMusic();
    void MoveBars();
    void ShowTimeLeft();

    SongData* mData = nullptr;
    bool isHead = false;
    SongOffer offer;
    int shownMusic = -1; ///< what the card shows of the music; see ShowMusic
};
