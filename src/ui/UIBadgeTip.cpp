#include "ui/UIBadgeTip.h"

#include "content/Songs.h"

REGISTER(UIBadgeTip)

void UIBadgeTip::MoveDisPlay(bool show) {
    constexpr float hiddenY = 97, seconds = 0.5f, stays = 3;
    if (show) {
        if (const SongData* song = Songs::present) mNameText->text = song->Name;
        mMover->position.y = hiddenY;
        group().alpha = 0;
        After(stays, [this] { MoveDisPlay(false); });
    }
    mMover->MoveTo({0, show ? 0 : hiddenY, 0}, seconds);
    Fade(show ? 1 : 0);
}
