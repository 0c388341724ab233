/*
 * Looks up the address of a page in the switches and opens it in another program. Exists, Open and
 * Bind all rely on Address, so an address that it rejects counts as missing everywhere.
 */
#include "services/Links.h"

#include "core/Switches.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "services/OpenAdManager.h"

/// Ignores addresses that aren't web pages, such as files on this computer.
std::string Links::Address(Page page) {
    const auto& now = Switches::Now();
    // Has to keep the order of the enum Page, whose value is the index: Terms is 2 and picks
    // addressTerms.
    const std::string* const addresses[] = {&now.addressShop,    &now.addressPrivacy, &now.addressTerms,
                                            &now.addressConsent, &now.addressContent, &now.addressCountry};
    const std::string& address = *addresses[page];
    return address.starts_with("https://") || address.starts_with("http://") ? address : "";
}

bool Links::Exists(Page page) { return !Address(page).empty(); }

void Links::Open(Page page) {
    if (Exists(page)) Open(Address(page));
}

void Links::Open(const std::string& address) {
    // Set before the player leaves, because OpenAdManager::OnPause reads it when the game goes
    // into the background.
    OpenAdManager::isSentAway = true;
    Device::OpenAddress(address);
}

void Links::Bind(Button& button, Page page) {
    button.SetActive(Exists(page));
    button.onClick = [page] { Open(page); };
}
