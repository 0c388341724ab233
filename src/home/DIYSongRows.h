#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/InfiniteScroll.h"
#include "ui/Record.h"
#include "ui/UIItemBase.h"

// The player's own music on the home screen.

/// Leads to the player's own music. While a file becomes a road it says how far that is.
class DIYSongTipsItem final : public UIItemBase {
public:
    Ref<Button> mBtnScan;
    Ref<Progress> mMaking;
    Ref<Text> mTitle, mInfo, mMakingShare;
    FIELDS(mBtnScan, mMaking, mTitle, mInfo, mMakingShare)

    /// So many songs have their road already: the card leads to them.
    void ShowCount(size_t songs);
    void ShowMaking(const std::string& song, float share);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    size_t count = 0;
};

/// One of these songs, ready to be played.
class DIYSongCell final : public UIItemBase {
public:
    Ref<Record> mRecord;
    Ref<Text> mSongName, mBest;
    Ref<Button> mBtnEnter, mBtnRemove;
    FIELDS(mRecord, mSongName, mBest, mBtnEnter, mBtnRemove)

    void Show(SongData& song);
};

/// All of them side by side, and the way to more.
class DIYSongShelf final : public UIItemBase {
public:
    Ref<Button> mBtnScan;
    Ref<InfiniteScroll> mDIYSongCarousel;
    FIELDS(mBtnScan, mDIYSongCarousel)

    void Show(const SongList& songs);

protected:
    void OnCreate() override;
};
