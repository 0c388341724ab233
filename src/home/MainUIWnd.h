#pragma once
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Touch.h"
#include "home/Carousel.h"
#include "home/StarTaskPlane.h"
#include "ui/InfiniteScroll.h"
#include "ui/Stars.h"
#include "ui/UITabMenus.h"
#include "ui/WindowBase.h"

/// The home screen, where players hear, unlock and play every song.
class MainUIWnd final : public WindowBase<MainUIWnd> {
public:
    Ref<SceneObject> mAllSongPage, mHotSongPage, mFavoritePage, mFestivalPage, ModeRoot, mCardPanel, mBackToTop;
    Ref<InfiniteScroll> songScroller, mHotSongList, mFavoriteSongList, mFestivalSongList;
    Ref<Group> night, head;
    Ref<UITabMenus> mTabMenus;
    Ref<StarTaskPlane> mStarTaskPlane;
    Ref<Carousel> mWeaponCarousel;
    Ref<Button> mBtnWeapon, mBtnSearch, mBtnPlay;
    Ref<Touch> mSongCard;
    Ref<Button> mBtnOpenCard;
    Ref<Progress> mCardFill;
    Ref<SceneObject> mCardCount, mCardReady;
    Ref<Image> mSongCover, FullCombo;
    Ref<Panel> mSongCardTint;
    Ref<Text> mSongName, mSongAuthor, mSongBestScore;
    Ref<SceneObject> mBest;
    Ref<UIStarList> mStarList;
    FIELDS(mAllSongPage, mHotSongPage, mFavoritePage, mFestivalPage, ModeRoot, mCardPanel, mBackToTop, songScroller,
           mHotSongList, mFavoriteSongList, mFestivalSongList, night, head, mTabMenus, mStarTaskPlane, mWeaponCarousel,
           mBtnWeapon, mBtnSearch, mBtnPlay, mBtnOpenCard, mCardFill, mCardCount, mCardReady, mSongCard, mSongCover,
           FullCombo, mSongCardTint, mSongName, mSongAuthor, mSongBestScore, mBest, mStarList)

    enum Tab : int { All, Hot, Favourites, Festivals };

    void SetBackToTop();      ///< scrolls the open tab to its top
    void ShowTop();           ///< opens the tab with all songs, at its top
    void ShowOwnSongs();      ///< opens the tab with the player's own songs
    static void BeginAtTop(); ///< forgets where the player was on the last visit

protected:
    void OnOpen() override;
    void OnActive() override;
    void OnInactive() override;
    void OnClose() override;
    void OnBack() override {} ///< there is no page to go back to
    void OnEnable() override { Run(ShakePresents()); }
    void OnFrame() override;
    void ShowSample() override;

private:
    Routine ShakePresents();
    void Arrive();
    bool CanGreet() const;
    void TellLevel();
    bool IsUppermost() const;
    void Fill();
    void FillAll();
    void FillFavourites();
    void FillFestival();
    void ShowBalls();
    void ShowLastSong();
    void ShowPage(int tab);
    void FollowList();
    void FollowGroup();

    int mCurrentTab = 0;
    Ref<Delay> greeting;
    bool hasGreeted = false;
    Ref<InfiniteScroll> list;       ///< in the open tab
    std::vector<WeaponData*> balls; ///< all that the player can use now
};
