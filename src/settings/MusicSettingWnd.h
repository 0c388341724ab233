#pragma once
#include "engine/ui/Image.h"
#include "settings/SettingRow.h"
#include "ui/WindowBase.h"

/// An older page for the volume of music and sounds, with the song that plays at home. Only the workshop opens it.
class MusicSettingWnd final : public WindowBase<MusicSettingWnd> {
public:
    Ref<Image> cover;
    Ref<Text> songName, artist;
    Ref<SettingRow> music, sound, hitSound;
    FIELDS(cover, songName, artist, music, sound, hitSound)

protected:
    void OnOpen() override;
    void OnActive() override;
};
