#pragma once
#include "engine/base/Job.h"
#include "engine/store/Files.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextField.h"
#include "home/DIYSongRows.h"
#include "home/SoundFinder.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// Shows progress as a sound wave on the horizon. The ball moves along its top.
class SongWave final : public UIItemBase {
public:
    Ref<Image> laid, mirrored;
    Ref<BallModel> ball;
    FIELDS(laid, mirrored, ball)

    void Show(float progress);
};

/// Lists the player's sound files. While the game makes a road for one of them, the window shows the progress, and
/// players can close it and look around.
class DIYSearchWnd final : public WindowBase<DIYSearchWnd> {
public:
    Ref<TextField> input;
    Ref<Button> btnClear, btnClose, btnLookAround;
    Ref<InfiniteScroll> scroll;
    Ref<SongWave> wave, makingWave;
    Ref<SceneObject> making;
    Ref<Text> makingName;
    Ref<Panel> night;
    FIELDS(input, btnClear, btnClose, btnLookAround, scroll, wave, makingWave, making, makingName, night)

    /// Returns true if the row of this file is in view. If the file couldn't become a song, that row says why.
    bool Shows(const Files::Path& file) const;
    /// Lists what players have just dropped on the window, too.
    void ListDropped() { hasNewFiles = true; }

protected:
    void OnOpen() override;
    void OnFrame() override;
    void OnFocus(bool hasFocus) override;
    void ShowSample() override;

private:
    void ReadFolders();
    void WatchDrive();
    void ReadTitles(size_t from);
    void ShowTitles(size_t from, std::vector<SoundFile> read);
    void Search();
    std::vector<const SoundFile*> Matches() const;
    void ShowMatches();
    bool MayMoveRows() const;
    void AddRow(const SoundFile& sound);
    void AddFolder();
    void ShowProgress();

    Ref<Job> reading;
    bool hasNewFiles = false; ///< players have dropped files since the folders were read
    bool isStuck = false;     ///< the drive of the music folder didn't respond
    std::vector<SoundFile> sounds;
    bool isSorted = true;    ///< false if titles have been read since the rows were placed
    Files::Path firstFile;   ///< in the first row, or empty; Enter plays it, even if a better match was found later
    float makingSeconds = 0; ///< how long the game has been making a road; 0 if it isn't
    float crossed = 0;       ///< how far the ball has crossed the wave, 0 to 1
};
