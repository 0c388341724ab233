#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "home/SongOffer.h"
#include "services/RewardAd.h"
#include "ui/Stars.h"

/// The card of a song: shows what the player has won in it, lets it be heard, and leads into it, at once or for what
/// it still asks.
///
///     UIItemBase::Create<UISongItem>(list)->Show(*song);
class UISongItem final : public UIItemBase, public IAdRewarded {
public:
    Ref<Image> cover;
    Ref<SceneObject> preview, playing, titleLine, bars, words, won, medal, lock, badge, dot;
    Ref<UIStarList> stars;
    Ref<Progress> playingTime;
    Ref<Text> title, type, artist, gemCount, missing, lockCount, number;
    Ref<Button> btnPlay, btnUnlock, btnTryPlay;
    bool afterLevel = false; ///< below a result a video opens whatever is locked
    FIELDS(cover, preview, playing, titleLine, bars, words, won, stars, medal, lock, badge, dot, playingTime, title,
           type, artist, gemCount, missing, lockCount, number, btnPlay, btnUnlock, btnTryPlay, afterLevel)

    void Show(SongData& song);
    SongData* song() const { return mData; }

    /// A press anywhere on it: plays the song, or opens it first.
    void OnClickCard();
    void OnClickTryPlay();
    void OnAdRewarded() override;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowOffer();
    const Rect& ShowWay();
    void ShowTags();
    void ShowMusic();
    void MoveBars();
    void ShowTimeLeft();
    void AskForVideo();
    void Pay();

    SongData* mData = nullptr;
    SongOffer offer;
    int shownMusic = -1; ///< what the card shows of the music; see ShowMusic

    SongData* asked = nullptr; ///< what the video is watched for
    bool forGood = false;
};
