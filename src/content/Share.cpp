#include "content/Share.h"

#include "content/Localize.h"
#include "core/Windows.h"
#include "engine/device/Device.h"

void Share::Invite() {
    if (Device::CopyText(Localize::Name("share_text"))) Windows::Open("HintBoxWnd", Localize::Name("share_copied"));
}
