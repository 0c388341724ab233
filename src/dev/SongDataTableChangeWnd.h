#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/WindowBase.h"

/// One of the song tables that the game carries.
class SongDataTableItem final : public UIItemBase {
public:
    Ref<Text> m_text;
    FIELDS(m_text)
};

/// Which of its song tables the game uses, also after the next start.
class SongDataTableChangeWnd final : public WindowBase<SongDataTableChangeWnd, WindowKind::Cover> {
public:
    Ref<SceneObject> list;
    Ref<Button> btnConfirm, btnClose;
    FIELDS(list, btnConfirm, btnClose)

protected:
    void OnOpen() override;

private:
    void Confirm();

    std::optional<std::string> chosen; ///< empty: by country and language
};
