#pragma once
#include "engine/base/Signal.h"

/// For whoever writes templates: what is saved is on the screen at once.
///
///     Workshop::OnSaved().Add(*this, [this] { OpenAgain(); });
namespace Workshop {

/// Raised between two frames when templates or the style sheet have changed; from then on the new ones are used.
/// Nobody looks for changes until somebody asks for this.
Signal<>& OnSaved();

} // namespace Workshop
