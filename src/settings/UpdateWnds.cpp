/*
 * Fills two boxes, one for a missing connection and one that offers a new version. The offer is
 * due while `OnlineFacts` names a new version. Opening it records that version as known, and the
 * opening and both answers are logged with the two version numbers.
 */
#include "settings/UpdateWnds.h"

#include "content/OnlineFacts.h"
#include "engine/device/Device.h"
#include "engine/object/Register.h"
#include "services/EventLog.h"
#include "services/Links.h"

REGISTER(NotNetPopWnd)
REGISTER(UpdatePopupWnd)
const auto Windows::NotNetPopWnd = ::NotNetPopWnd::Name();

void NotNetPopWnd::OnOpen() {
    layer = UILayer::Guide;
    ball->ShowPlayersBall();
    for (auto& button : {btnOk, btnClose}) button->onClick = [this] { Close(); };
}

bool UpdatePopupWnd::IsDue() { return !OnlineFacts::NewVersion().empty(); }

void UpdatePopupWnd::OnOpen() {
    layer = UILayer::Guide;
    ball->ShowPlayersBall();
    oldVersion->text = Device::Version();
    newVersion->text = OnlineFacts::NewVersion();
    // Noted on opening, so it doesn't matter which button the player chooses.
    OnlineFacts::knownVersion = newVersion->text;
    Track("update_shown");
    btnUpdate->onClick = [this] {
        Track("update_chosen");
        Links::Open(Links::Shop);
    };
    btnLater->onClick = [this] {
        Track("update_put_off");
        Close();
    };
}

// Reads the versions from the two labels, so `OnOpen` has to fill them before the first call.
void UpdatePopupWnd::Track(std::string_view event) {
    EventLog::AddPlain(event, {{"own", oldVersion->text}, {"newest", newVersion->text}});
}
