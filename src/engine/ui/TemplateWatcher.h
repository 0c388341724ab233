#pragma once
#include "engine/base/Signal.h"

/// Shows changes to templates and the style sheet as soon as they are saved.
///
///     TemplateWatcher::OnSaved().Add(*this, [this] { OpenAgain(); });
namespace TemplateWatcher {

/// Raised between two frames after such a change; new windows then use the new files. Files are only watched once this
/// has been called.
Signal<>& OnSaved();

} // namespace TemplateWatcher
