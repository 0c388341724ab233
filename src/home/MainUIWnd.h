#pragma once
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Touch.h"
#include "home/Carousel.h"
#include "home/StarTaskPlane.h"
#include "ui/InfiniteScroll.h"
#include "ui/Record.h"
#include "ui/Stars.h"
#include "ui/UITabMenus.h"
#include "ui/WindowBase.h"

/// The home screen, where players preview, unlock and play songs.
class MainUIWnd final : public WindowBase<MainUIWnd> {
public:
    Ref<SceneObject> allSongsPage, hotSongsPage, favouritesPage, festivalPage, header, prizeCard, backToTop;
    Ref<InfiniteScroll> allSongs, hotSongs, favouriteSongs, festivalSongs;
    Ref<Group> night, head;
    Ref<UITabMenus> tabMenus;
    Ref<StarTaskPlane> starTask;
    Ref<Carousel> ballCarousel;
    Ref<Button> btnBall, btnSearch, btnPlay;
    Ref<Touch> songCard;
    Ref<Button> btnOpenCard;
    Ref<Progress> cardFill;
    Ref<SceneObject> cardCount, cardDot;
    Ref<Image> medal, bestMode;
    Ref<Record> songCover;
    Ref<Panel> songCardTint;
    Ref<Text> songName, artist, bestScore;
    Ref<SceneObject> bestLine;
    Ref<UIStarList> stars;
    FIELDS(allSongsPage, hotSongsPage, favouritesPage, festivalPage, header, prizeCard, backToTop, allSongs, hotSongs,
           favouriteSongs, festivalSongs, night, head, tabMenus, starTask, ballCarousel, btnBall, btnSearch, btnPlay,
           btnOpenCard, cardFill, cardCount, cardDot, songCard, songCover, medal, bestMode, songCardTint, songName,
           artist, bestScore, bestLine, stars)

    enum Tab : int { All, Hot, Favourites, Festivals };

    void ScrollToTop();        ///< scrolls the list of the open tab
    void ShowAllSongs();       ///< opens the tab with all songs, at its top
    void ShowOwnSongs();       ///< opens the tab with the player's own songs
    static void ForgetPlace(); ///< makes the next visit start at the top of all songs

protected:
    void OnOpen() override;
    void OnActive() override;
    void OnInactive() override;
    void OnClose() override;
    void OnBack() override {} ///< home has no page to go back to
    void OnEnable() override { Run(ShakeGifts()); }
    void OnFrame() override;
    void ShowSample() override;

private:
    Routine ShakeGifts();
    void OpenGreeting();
    bool CanGreet() const;
    void AnnounceLevel();
    bool IsOnTop() const;
    void Fill();
    void FillAll(const SongList& own);
    void FillFavourites(const SongList& own);
    void FillFestival();
    void ShowBalls();
    void ShowLastSong();
    void ShowPage(int tab);
    float headerShift() const;
    void MoveHeader();
    void UseGroupColours();

    int currentTab = 0;
    const SongData* lastSong = nullptr; ///< the song on the large card
    Ref<Delay> greeting;
    bool hasGreeted = false;
    Ref<InfiniteScroll> list;       ///< the list in the open tab
    std::vector<WeaponData*> balls; ///< the balls that the player can use now
};
