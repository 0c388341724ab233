#include "content/Share.h"

#include "content/Localize.h"
#include "core/Windows.h"
#include "engine/device/Device.h"

void Share::Invite() {
    Copy(Localize::Name("share_text"));
    Invited();
}

void Share::Copy(const std::string& text) {
    if (Device::CopyText(text)) Windows::Open("HintBoxWnd", Localize::Name("share_copied"));
}
