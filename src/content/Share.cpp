/*
 * Copies an invitation, confirms it with a hint if that worked, and raises `Invited` either way.
 */
#include "content/Share.h"

#include "content/Localize.h"
#include "core/Windows.h"
#include "engine/device/Device.h"

void Share::Invite() { Invite(Localize::Text("share_text")); }

void Share::Invite(const std::string& words) {
    if (Device::CopyText(words)) Windows::HintBoxWnd.Open(Localize::Text("share_copied"));
    Invited();
}
