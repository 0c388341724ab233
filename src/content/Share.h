#pragma once
#include "core/Event.h"

#include <string>

namespace Share {

/// Copies an invitation to the clipboard, so that players can paste it into a message.
void Invite();
void Invite(const std::string& words);
inline Event<> Invited; ///< also reports invitations that couldn't be copied

} // namespace Share
