#pragma once
#include "engine/base/Signal.h"

/// Reloads templates and the style sheet when they are saved, and tells listeners.
///
///     TemplateWatcher::OnSaved().Add(*this, [this] { OpenAgain(); });
namespace TemplateWatcher {

/// Sent after the files have changed. Windows that are opened from then on use the new ones. Files are only watched
/// once this function has been called.
Signal<>& OnSaved();

} // namespace TemplateWatcher
