#pragma once
#include <string>

class Button;

/// The game's web pages and servers. Their addresses come from the configuration (core/Switches.h), and none is built
/// in. Buttons for pages without an address are hidden, and servers without one are never contacted.
namespace Links {

enum Page { Shop, Privacy, Terms, Consent, Content, Country };

std::string Address(Page page); ///< returns an empty text if the page has no address

bool Exists(Page page);
void Open(Page page);
/// Opens a web page, or a folder on this computer, in another program.
void Open(const std::string& address);
/// Makes the button open this page, or hides it if there is no address.
void Bind(Button& button, Page page);

} // namespace Links
