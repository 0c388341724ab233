#pragma once
#include "data/SongTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

// About the hard roads of songs, which bring crowns.

/// Tells how a song that wants crowns is opened.
class HardSongDescWnd final : public WindowBase<HardSongDescWnd, WindowKind::Cover> {
public:
    Ref<Button> mGoTopButton, mCloseButton;
    FIELDS(mGoTopButton, mCloseButton)

protected:
    void OnOpen() override;
};

/// After the first medal, once: the same song has a hard road too.
class HardSongTipWnd final : public WindowBase<HardSongTipWnd, WindowKind::Cover> {
public:
    Ref<Image> mCoverImage;
    Ref<Text> mNameText, mAuthorText;
    Ref<Button> mChallengeButton, mLaterButton, mCloseButton;
    FIELDS(mCoverImage, mNameText, mAuthorText, mChallengeButton, mLaterButton, mCloseButton)

    static bool IsDue();
    void OnValue(SongData* song);

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    SongData* mSong = nullptr;
};
