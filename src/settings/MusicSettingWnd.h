#pragma once
#include "engine/ui/Image.h"
#include "settings/SettingRow.h"
#include "ui/WindowBase.h"

/// The song that plays at home, as large as a record, and how loud everything is.
class MusicSettingWnd final : public WindowBase<MusicSettingWnd> {
public:
    Ref<Image> cover;
    Ref<Text> songName, author;
    Ref<SettingRow> music, sound, hitSound;
    FIELDS(cover, songName, author, music, sound, hitSound)

protected:
    void OnOpen() override;
    void Active() override;
};
