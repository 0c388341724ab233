/*
 * Fills in the texts and lets the button create the folder before opening it.
 */
#include "ui/EmptyFolder.h"

#include "engine/object/Register.h"
#include "services/Links.h"

REGISTER(EmptyFolder)

void EmptyFolder::Show(const Files::Path& folder, std::string_view heading, std::string_view help) {
    title->text = heading;
    info->text = help;
    info->SetActive(!help.empty());
    place->text = Text::Plain(folder.string());
    // Captures a copy of the path, because the click comes long after this call.
    btnOpen->onClick = [folder] {
        std::error_code refused; // ignored, because the file manager reports a missing folder
        std::filesystem::create_directories(folder, refused);
        Links::Open(folder.string());
    };
}
