#pragma once
#include "engine/ui/Image.h"
#include "settings/SettingRow.h"
#include "ui/WindowBase.h"

/// Shows the song that plays at home, and lets the player set the volume of music and sounds.
class MusicSettingWnd final : public WindowBase<MusicSettingWnd> {
public:
    Ref<Image> cover;
    Ref<Text> songName, author;
    Ref<SettingRow> music, sound, hitSound;
    FIELDS(cover, songName, author, music, sound, hitSound)

protected:
    void OnOpen() override;
    void OnActive() override;
};
