#pragma once
#include "engine/base/Job.h"
#include "engine/store/Files.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextField.h"
#include "home/CoverPreview.h"
#include "home/DIYSongRows.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// A sound file or a song of the player's. Its cover lets it be heard, any other press leads onto its road.
class DIYSongItem final : public UIItemBase {
public:
    Ref<Record> mRecord;
    Ref<CoverPreview> heard;
    Ref<Text> mSongName, mUnlockStateText;
    Ref<Button> mBtnEnter, btnTryPlay, mBtnRemove;
    Ref<SceneObject> words;
    FIELDS(mRecord, heard, mSongName, mUnlockStateText, mBtnEnter, btnTryPlay, mBtnRemove, words)

    /// `more` tells where it lies; a problem why it can't be played.
    void Show(const std::string& name, const Files::Path& file, const std::string& more,
              const std::string& problem = "");
    /// One that has its road.
    void Show(SongData& song);

protected:
    void OnCreate() override;
    void OnFrame() override { heard->Follow(mData); }

private:
    void ShowRemove(bool on);

    SongData mData; ///< no more of it than can be heard
};

/// The sound of a song on the horizon, with the ball on it.
class SongWave final : public UIItemBase {
public:
    Ref<Image> laid, mirrored;
    Ref<BallModel> ball;
    FIELDS(laid, mirrored, ball)

    void Show(float share);
};

/// The player's own sound files. While one of them becomes a road he sees how far it is, or looks around meanwhile.
class DIYSearchWnd final : public WindowBase<DIYSearchWnd> {
public:
    Ref<TextField> mInput;
    Ref<Button> mBtnClear, mBtnClose, mBtnLookAround;
    Ref<InfiniteScroll> scroll;
    Ref<SongWave> mWave, mMakingWave;
    Ref<SceneObject> masker;
    Ref<Text> mMakingName;
    Ref<Panel> night;
    FIELDS(mInput, mBtnClear, mBtnClose, mBtnLookAround, scroll, mWave, mMakingWave, masker, mMakingName, night)

    /// Whether a file stands in the list, which then says what became of it.
    bool Shows(const Files::Path& file) const;

protected:
    void OnOpen() override;
    void OnFrame() override;
    void OnFocus(bool here) override;
    void ShowSample() override;

private:
    struct Sound {
        Files::Path file;
        std::string name;
        Files::Path place; ///< below the music folder
        std::string artist = {};
        std::string known = {}; ///< by what it is found
        void Know();
        std::string About() const;
    };
    static std::vector<Sound> Played();
    static std::vector<Sound> Find(const Files::Path& folder, const std::vector<Sound>& played, JobStatus& status);

    void Look();
    void ReadTags(size_t from);
    void Search(const std::string& typed);
    std::vector<const Sound*> Found() const;
    void ShowFound();
    void Fill(DIYSongItem& row, const Sound& sound);

    std::vector<Sound> sounds;
    Ref<Job> search;
    float crossing = 0; ///< of the ball, on its way over the wave
};
