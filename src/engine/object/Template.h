#pragma once
#include "engine/object/Node.h"
#include "engine/object/SceneObject.h"

/// Templates describe objects and everything below them. Each file is read once, and copies are made from it.
///
///     { "is": "PrepareWnd", "children": [
///       { "name": "btnHome", "is": "Button", "kind": "icon", "icon": "home", "left": 48, "top": 40 },
///       { "name": "record0", "use": "Prize", "width": 92 } ] }
///
/// `is` names a component or a list of them. Other keys are fields of the object, or of the first of its components
/// that has such a field. `use` inserts another template. Other keys then change the fields of its root, or the object
/// inside it with that name: `{ "use": "ResourceChip", "count": { "text": "87" } }`. Anything invalid is skipped, and
/// the log names its file and line.
namespace Templates {

/// Returns the original that copies are made from. It is never in a scene itself. Returns an empty `Ref` if there is no
/// such template.
Ref<SceneObject> Get(std::string_view name);
/// Forgets all templates, so that changed files are read again.
void Forget();

/// Builds an original without a template file.
Ref<SceneObject> Build(const Node& from);
/// Adds or replaces a template.
void Put(std::string_view name, const Node& from);

} // namespace Templates

/// Creates a copy below `parent`, or in the active scene. References inside the copy point into the copy. When this
/// returns, `OnCreate` and `OnEnable` have run for everything that is shown. With `isInactive`, the copy is inactive,
/// and no hook has run.
Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent = {},
                             bool isInactive = false);
Ref<SceneObject> Instantiate(std::string_view templateName, const Ref<SceneObject>& parent = {},
                             bool isInactive = false);
