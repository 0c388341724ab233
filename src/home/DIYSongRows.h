#pragma once
#include "data/SongTable.h"
#include "engine/store/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "flow/CoverPreview.h"
#include "ui/InfiniteScroll.h"
#include "ui/Record.h"
#include "ui/UIItemBase.h"

// Rows for the player's own songs.

/// The row of a sound file or of one of the player's songs. A press on the cover plays a preview. A press on the row
/// starts the song, after making a road for it if it has none.
class DIYSongItem final : public UIItemBase {
public:
    Ref<Record> record;
    Ref<CoverPreview> heard;
    Ref<Text> songName, stateText;
    Ref<Button> btnEnter, btnPreview, btnRemove;
    Ref<SceneObject> words;
    FIELDS(record, heard, songName, stateText, btnEnter, btnPreview, btnRemove, words)

    /// `details` are the artist and the folder. `problem` is the key of a text that says why the file can't be played.
    void Show(const std::string& name, const Files::Path& file, const std::string& details,
              const std::string& problem = "");
    /// Shows a song that already has a road.
    void Show(SongData& song);
    const std::string& file() const { return previewSong.File; }

protected:
    void OnCreate() override;
    void OnFrame() override { heard->Follow(previewSong); }

private:
    void ShowRemoveButton(bool isShown);

    SongData previewSong; ///< has only what a preview needs
};

/// A row with a button for adding the player's own music. While the game makes a road for a new song, the row shows the
/// progress.
class DIYSongTipsItem final : public UIItemBase {
public:
    Ref<Button> btnFind;
    Ref<Progress> making;
    Ref<Text> title, info, makingPercent;
    FIELDS(btnFind, making, title, info, makingPercent)

    /// If the player has several songs of their own, shows how many. Pressing the row then lists them. The button opens
    /// the list of their sound files, and searches it for `query`.
    void Show(size_t songs, const std::string& query = "");
    void ShowProgress(const std::string& song, float progress);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowCount();

    size_t count = 0;
};

/// One of the player's own songs. It is grey if its sound file is missing.
class DIYSongCell final : public UIItemBase {
public:
    Ref<Record> record;
    Ref<Text> songName, bestScore;
    Ref<Button> btnEnter, btnRemove;
    FIELDS(record, songName, bestScore, btnEnter, btnRemove)

    void Show(SongData& song);
};

/// Shows all of the player's own songs side by side, with a button that adds more.
class DIYSongShelf final : public UIItemBase {
public:
    Ref<Button> btnFind;
    Ref<InfiniteScroll> carousel;
    FIELDS(btnFind, carousel)

    void Show(const SongList& songs);

protected:
    void OnCreate() override;
};
