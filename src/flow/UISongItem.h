#pragma once
#include "content/SongOffer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "flow/CoverPreview.h"
#include "ui/InfiniteScroll.h"
#include "ui/Stars.h"

#include <span>

/// The card of a song. Shows what the player has won, plays a preview, and starts the song or offers a way to unlock
/// it.
///
///     UIItemBase::Create<UISongItem>(list)->Show(*song);
class UISongItem final : public UIItemBase {
public:
    Ref<Image> cover, lockIcon, medal;
    Ref<CoverPreview> heard;
    Ref<SceneObject> titleLine, bars, favourite, words, won, crownsWon, lock, badge, dot, unlockEffect;
    Ref<UIStarList> stars;
    Ref<Text> title, type, artist, gemCount, crownCount, missing, lockCount, number;
    Ref<Button> btnPlay, btnUnlock, btnBorrow, btnPreview;
    bool afterLevel = false; ///< true on cards below a result, where a video unlocks or lends any song
    FIELDS(cover, heard, titleLine, bars, favourite, words, won, stars, crownsWon, medal, lock, lockIcon, badge, dot,
           unlockEffect, title, type, artist, gemCount, crownCount, missing, lockCount, number, btnPlay, btnUnlock,
           btnBorrow, btnPreview, afterLevel)

    /// Dims locked songs, except for the one that heads the list.
    void Show(SongData& song, bool headsList = false);
    SongData* song() const { return shownSong; }
    /// Returns false for the song that heads the list, and for today's free songs, which are listed in another group.
    bool isInOwnGroup() const { return !isHead && !offer.isFreeToday; }

    /// Adds a card for each song.
    static void AddTo(InfiniteScroll& list, std::span<SongData* const> songs);

    /// Returns the colours for this kind of song: calm, driving or fast.
    static Fill LightOf(const SongData& song);
    /// Shows the medal of a song that has been played. It is faint until the first full combo.
    static void ShowMedal(Image& medal, const SongData& song);

    void TogglePreview();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowOffer();
    float ShowButtons();
    void ShowPrice();
    void ShowLock();
    Fill Background() const;
    void ShowTags();
    void ShowMusic();
    void AnimateBars();
    void ShowTimeLeft();

    SongData* shownSong = nullptr;
    bool isHead = false;
    SongOffer offer;
    enum class Music { None, AtHome, Preview };
    std::optional<Music> shownMusic; ///< what `ShowMusic` showed last, or nullopt if the card has changed since
};
