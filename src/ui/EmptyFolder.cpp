#include "ui/EmptyFolder.h"

#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "services/OpenAdManager.h"

REGISTER(EmptyFolder)

void EmptyFolder::Show(const Files::Path& folder, std::string_view problem, std::string_view help) {
    title->text = problem;
    info->text = help;
    info->SetActive(!help.empty());
    place->text = Text::Plain(folder.string());
    btnOpen->onClick = [folder] {
        std::error_code refused; // then the desktop says so
        std::filesystem::create_directories(folder, refused);
        OpenAdManager::isSentAway = true;
        Device::OpenAddress(folder.string());
    };
}
