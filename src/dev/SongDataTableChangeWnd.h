#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/WindowBase.h"

/// A row with the name of a song table.
class SongDataTableItem final : public UIItemBase {
public:
    Ref<Text> label;
    FIELDS(label)
};

/// Chooses which song table the game uses. The choice is saved.
class SongDataTableChangeWnd final : public WindowBase<SongDataTableChangeWnd, WindowKind::Cover> {
public:
    Ref<SceneObject> list;
    Ref<Button> btnConfirm, btnClose;
    FIELDS(list, btnConfirm, btnClose)

protected:
    void OnOpen() override;

private:
    void Confirm();

    std::optional<std::string> chosen; ///< name of the table; "" if country and language decide, nullopt if unchanged
};
