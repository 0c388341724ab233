#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/SongSleeve.h"
#include "ui/WindowBase.h"

/// Celebrates a new player level, and plays a preview of the song that the level has unlocked.
class LevelUpWnd final : public WindowBase<LevelUpWnd, WindowKind::Cover> {
public:
    Ref<Text> levelText, songName, artist;
    Ref<SongSleeve> cover;
    Ref<Button> btnPlay, btnClose;
    FIELDS(levelText, songName, artist, cover, btnPlay, btnClose)

    void OnValue(SongData* song);

protected:
    void OnOpen() override;
    void OnFrame() override;
    void ShowSample() override;

private:
    Routine EnableButtons();

    SongData* shownSong = nullptr;
};
