#pragma once
#include "data/SongTable.h"
#include "engine/base/Job.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Touch.h"
#include "home/StarTaskPlane.h"
#include "shop/ComWeapon.h"
#include "ui/InfiniteScroll.h"
#include "ui/Stars.h"
#include "ui/UITabMenus.h"
#include "ui/WindowBase.h"

struct DIYSong;

/// The home screen: every song, ready to be heard, opened and played.
class MainUIWnd final : public WindowBase<MainUIWnd> {
public:
    Ref<SceneObject> mAllSongPage, mHotSongPage, mFavoritePage, mFestivalPage, ModeRoot, mCardPanel;
    Ref<InfiniteScroll> songScroller, mHotSongList, mFavoriteSongList, mFestivalSongList;
    Ref<Group> night, head;
    Ref<UITabMenus> mTabMenus;
    Ref<StarTaskPlane> mStarTaskPlane;
    Ref<ComWeapon> mSelectedCell;
    Ref<Button> mBtnWeapon, mBtnSearch, mBtnPlay;
    Ref<Touch> mSongCard;
    Ref<Image> mSongCover, FullCombo;
    Ref<Panel> mSongCardTint;
    Ref<Text> mSongName, mSongAuthor, mSongBestScore;
    Ref<SceneObject> mBest;
    Ref<UIStarList> mStarList;
    FIELDS(mAllSongPage, mHotSongPage, mFavoritePage, mFestivalPage, ModeRoot, mCardPanel, songScroller, mHotSongList,
           mFavoriteSongList, mFestivalSongList, night, head, mTabMenus, mStarTaskPlane, mSelectedCell, mBtnWeapon,
           mBtnSearch, mBtnPlay, mSongCard, mSongCover, FullCombo, mSongCardTint, mSongName, mSongAuthor,
           mSongBestScore, mBest, mStarList)

    /// Makes a level of a sound file and plays it. The player may drop one on the window.
    void StartDIY(const std::string& path);

protected:
    void OnOpen() override;
    void OnReturnClick() override {} ///< there is nothing behind it
    void OnFrame() override;
    void ShowSample() override;

private:
    void Fill();
    void FillAll();
    void FillFavourites();
    void ShowLastSong(SongData& song);
    void ShowPage(int tab);
    void FollowList();
    void Play(const DIYSong& song);

    Ref<InfiniteScroll> list; ///< of the tab that is open
    Ref<Job> import;
};
