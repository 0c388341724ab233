#pragma once
#include "engine/object/Node.h"
#include "engine/object/SceneObject.h"

/// Templates are read once, and copied whenever one is needed:
///
///     { "is": "PrepareWnd", "children": [
///       { "name": "btnHome", "is": "Button", "kind": "icon", "icon": "home", "left": 48, "top": 40 },
///       { "name": "btnWeapon", "use": "BallTile", "left": 48, "top": 560 } ] }
///
/// `is` names one component or a list of them; the other keys are fields of the object or of the first of these
/// components that has them. `use` puts another template there; keys beside it change its root, and a key with the name
/// of something inside changes that: `{ "use": "BallTile", "label": { "text": "Lantern" } }`. What can't be read is
/// logged with file and line, and the rest stands.
namespace Templates {

/// The object that copies are made from: it never lives in a scene. Nothing for a template that is not there.
Ref<SceneObject> Get(std::string_view name);
/// All of them are read again when they are next needed: their files have changed.
void Forget();

/// For text that is no file of its own.
Ref<SceneObject> Build(const Node& from);
/// From now on that text is the template of this name.
void Put(std::string_view name, const Node& from);

} // namespace Templates

/// A copy below `parent`, or in the active scene. References inside the copy point into the copy. When the call
/// returns, `OnCreate` and `OnEnable` have run, unless it was made asleep: then it is inactive and has run nothing.
Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent = {},
                             bool asleep = false);
Ref<SceneObject> Instantiate(std::string_view templateName, const Ref<SceneObject>& parent = {}, bool asleep = false);
