#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

// Windows about hard roads, where players win crowns.

/// Explains how to win the crowns that unlock a song.
class HardSongDescWnd final : public WindowBase<HardSongDescWnd, WindowKind::Cover> {
public:
    Ref<Button> btnShowSongs, btnClose;
    FIELDS(btnShowSongs, btnClose)

protected:
    void OnOpen() override;
};

/// Suggests the hard road of a song in which the player has a full combo. Opens only once.
class HardSongTipWnd final : public WindowBase<HardSongTipWnd, WindowKind::Cover> {
public:
    Ref<Image> cover;
    Ref<Text> songName, artist;
    Ref<Button> btnPlay, btnLater, btnClose;
    FIELDS(cover, songName, artist, btnPlay, btnLater, btnClose)

    static bool IsDue();
    void OnValue(SongData* song);

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    SongData* shownSong = nullptr;
};
