#pragma once
#include <string>

class Button;

/// Places on the web that belong to the game: pages, and servers that it asks by itself. Their addresses stand in the
/// configuration (core/Switches.h). None is built in; what has no address is not shown, and nobody is asked.
namespace Links {

enum Page { Shop, Privacy, Terms, Consent, Content, Country };

std::string Address(Page page); ///< empty when there is none

bool Exists(Page page);
void Open(Page page);
/// Opens a web page, or a folder of this computer, in another program.
void Open(const std::string& address);
/// A button that leads there, or goes.
void Bind(Button& button, Page page);

} // namespace Links
