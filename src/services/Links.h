#pragma once

class Button;

/// Pages on the web that belong to the game. Their addresses stand in the configuration (core/Switches.h); none is
/// built in, and what has no address is not shown.
namespace Links {

enum Page { Shop, Privacy, Terms, Consent };

bool Exists(Page page);
void Open(Page page);
/// A button that leads there, or goes.
void Bind(Button& button, Page page);

} // namespace Links
