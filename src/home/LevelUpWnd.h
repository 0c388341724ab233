#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/SongSleeve.h"
#include "ui/WindowBase.h"

/// Celebrates a new player level, and plays a preview of the song that the level has unlocked.
class LevelUpWnd final : public WindowBase<LevelUpWnd, WindowKind::Cover> {
public:
    Ref<Text> mLevelText, mNameText, mAuthorText;
    Ref<SongSleeve> mCoverImage;
    Ref<Button> mPlayButton, mCloseButton;
    FIELDS(mLevelText, mNameText, mAuthorText, mCoverImage, mPlayButton, mCloseButton)

    void OnValue(SongData* song);

protected:
    void OnOpen() override;
    void OnFrame() override;
    void ShowSample() override;

private:
    Routine EnableButtons();

    SongData* shownSong = nullptr;
};
