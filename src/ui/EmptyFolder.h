#pragma once
#include "engine/store/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Says where players can put their own files, or that the folder can't be read. Names the folder, and has a button
/// that opens it in the file manager.
class EmptyFolder final : public UIItemBase {
public:
    Ref<Text> title, info, place;
    Ref<Button> btnOpen;
    FIELDS(title, info, place, btnOpen)

    void Show(const Files::Path& folder, std::string_view heading, std::string_view help = "");
};
