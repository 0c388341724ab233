/*
 * Builds trees of objects from JSON nodes, keeps each named tree as an original, and makes copies
 * of it for scenes. Originals stay outside the scenes, so their components don't start; a copy
 * starts when Instantiate attaches it. Builder sets fields first, then resolves references by
 * name, then binds controls that are still empty. Cloning copies the objects first and the fields
 * second, and in between each original points to its copy, so that CounterpartOf can redirect
 * references.
 */
#include "engine/object/Template.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/object/ComponentType.h"
#include "engine/object/Read.h"
#include "engine/object/Scenes.h"
#include "engine/store/Files.h"

#include <map>

namespace {

// A template that failed is kept as an empty Ref, so its file isn't read again until Forget.
std::map<std::string, Ref<SceneObject>, std::less<>> originals;
const OnReset forget([] { Templates::Forget(); });
/// Names of the templates being built, from the outermost to the innermost.
Global<std::vector<std::string>> building;

} // namespace

/// Creates and copies objects that aren't in a scene yet.
class Cloning {
public:
    static Ref<SceneObject> NewObject() { return new SceneObject; }

    // All objects must exist before fields are copied, because a field may refer to any part of
    // the tree. Forget clears the links, so that a reference looked up later isn't redirected to
    // this copy. The result has no parent and hasn't started.
    static SceneObject* Copy(const SceneObject& original) {
        SceneObject* copy = CopyObjects(original);
        CopyFields(original);
        Forget(original);
        return copy;
    }

    static void AddToScene(SceneObject& object, SceneObject* parent) {
        object.Attach(parent ? *parent : Scenes::ActiveRoot());
    }

    /// Adds an object to a tree that is still being built, without starting its components.
    static void AddChild(SceneObject& object, SceneObject& parent) {
        object.above = &parent;
        parent.below.push_back(&object);
    }

    static Component& AddComponent(SceneObject& object, const ComponentType& type) { return object.AddUnstarted(type); }
    static bool Has(const SceneObject& object, const ComponentType& type) { return object.Has(type); }

    static void SetActive(SceneObject& object, bool on) { object.isEnabled = on; }
    static const ComponentType& TypeOf(const Component& component) { return *component.type; }
    static SceneObject* Counterpart(const SceneObject& original) { return original.copy; }

private:
    static SceneObject* CopyObjects(const SceneObject& from) {
        auto* to = new SceneObject;
        to->name = from.name;
        to->tag = from.tag;
        to->position = from.position;
        to->rotation = from.rotation;
        to->scale = from.scale;
        to->layer = from.layer;
        to->isTemplateRoot = from.isTemplateRoot;
        to->isEnabled = from.isEnabled;
        from.copy = to;
        // Components are made in the original's order, because CopyFields and CounterpartOf match
        // them by index. Needed ones aren't added, since the loop copies those the original has.
        for (const Component* part : from.parts) AddComponent(*to, *part->type).isEnabled = part->isEnabled;
        for (const SceneObject* child : from.below) AddChild(*CopyObjects(*child), *to);
        return to;
    }

    static void CopyFields(const SceneObject& from) {
        for (size_t i = 0; i < from.parts.size(); ++i) from.parts[i]->type->copy(*from.parts[i], *from.copy->parts[i]);
        for (const SceneObject* child : from.below) CopyFields(*child);
    }

    static void Forget(const SceneObject& from) {
        from.copy = nullptr;
        for (const SceneObject* child : from.below) Forget(*child);
    }
};

SceneObject* CounterpartOf(const SceneObject* original) {
    SceneObject* copy = Cloning::Counterpart(*original);
    return copy ? copy : const_cast<SceneObject*>(original);
}

Component* CounterpartOf(const Component* original) {
    const SceneObject& holder = original->object();
    SceneObject* copy = Cloning::Counterpart(holder);
    if (!copy) return const_cast<Component*>(original);
    auto all = holder.components();
    // The copy's components have the same order, so the position in the original's list finds the
    // counterpart.
    return copy->components()[size_t(std::find(all.begin(), all.end(), original) - all.begin())];
}

namespace {

/// Builds the objects of one template.
class Builder {
public:
    Ref<SceneObject> BuildAll(const Node& from) {
        Ref<SceneObject> object = Build(from);
        // Waits until the whole tree exists, so a field can name an object that comes later in the
        // file. A name that isn't found gives a null target, which refer answers with Invalid.
        for (auto& [component, field, node] : references) {
            auto target = object->Find(node->text);
            auto result = Cloning::TypeOf(*component).refer(*component, field, target.get());
            if (result != ComponentType::SetResult::Done)
                Log::Error("{}: \"{}\" is not an object that \"{}\" can refer to", node->where(), node->text, field);
        }
        // Comes after the references, because binding leaves fields that are set. Components from
        // nested templates were bound when those were built, and copying kept their controls.
        for (Component* component : own) Cloning::TypeOf(*component).bind(*component);
        return object;
    }

private:
    Ref<SceneObject> Build(const Node& from) {
        Ref<SceneObject> object;
        if (const Node* use = from.Get("use")) {
            // If a uses b and b uses a, `building` holds a and b when a is asked for again, and
            // this check stops the endless loop.
            if (std::find(building->begin(), building->end(), use->text) != building->end())
                Log::Error("{}: the template \"{}\" contains itself", use->where(), use->text);
            else if (auto original = Templates::Get(use->text))
                object = Cloning::Copy(*original);
            else
                Log::Error("{}: the template \"{}\" can't be used", use->where(), use->text);
        }
        if (!object) object = Cloning::NewObject();

        // Components come before the fields, because Set offers each field to the components that
        // exist.
        if (const Node* is = from.Get("is")) {
            if (is->kind == Node::List)
                for (const Node& one : is->items) AddComponent(*object, one);
            else
                AddComponent(*object, *is);
        }
        SetAll(*object, from);
        return object;
    }

    void SetAll(SceneObject& object, const Node& from) {
        auto isLook = [](const Node& entry) { return entry.key == "style" || entry.key == "kind"; };
        for (bool look : {true, false}) // a style or kind comes first, because other keys may override parts of it
            for (const Node& entry : from.items)
                if (isLook(entry) == look) Set(object, entry);
        // Children come last: a field may have added the Rect that sets `placing`, and a key that
        // names an object below is meant for those of the used template, not for these.
        const Node* children = from.Get("children");
        if (!children) return;
        for (const Node& node : children->items) {
            auto child = Build(node);
            if (object.placing && child->components().empty()) AddComponent(*child, Rectangle());
            Cloning::AddChild(*child, object);
        }
    }

    void AddComponent(SceneObject& to, const Node& name) {
        if (const ComponentType* type = ComponentType::Find(name.text))
            AddComponent(to, *type);
        else
            Log::Error("{}: there is no component \"{}\"", name.where(), name.text);
    }

    void AddComponent(SceneObject& to, const ComponentType& type) {
        // Puts a needed component before the one that needs it, as SceneObject::Add does, but runs
        // no hooks and leaves binding to BuildAll.
        if (auto* needed = type.needs(); needed && !Cloning::Has(to, *needed)) AddComponent(to, *needed);
        own.push_back(&Cloning::AddComponent(to, type));
    }

    /// Returns the type `Rect`, which everything in the interface needs, even if its template doesn't ask for it.
    static const ComponentType& Rectangle() {
        static const ComponentType& type = *ComponentType::Find("Rect");
        return type;
    }

    bool IsRectField(const Node& entry) {
        static auto sample = [] {
            auto object = Cloning::NewObject();
            return &Cloning::AddComponent(*object, Rectangle());
        }();
        // Tries the entry on a spare Rect that isn't in a scene. Invalid counts as well, because
        // then the field exists and only its value is wrong.
        return Rectangle().read(*sample, entry.key, entry) != ComponentType::SetResult::Unknown;
    }

    // Offers the entry to the object, then to its components in order, and the first that knows
    // the key decides. After that it may be a reference, a field of a Rect that isn't there yet,
    // or the name of an object below. A value that doesn't fit is logged and not offered further.
    void Set(SceneObject& object, const Node& entry) {
        if (entry.key == "use" || entry.key == "is" || entry.key == "children") return;
        auto result = SetObjectField(object, entry);
        auto parts = object.components();
        for (size_t i = 0; i < parts.size() && result == ComponentType::SetResult::Unknown; ++i)
            result = Cloning::TypeOf(*parts[i]).read(*parts[i], entry.key, entry);
        if (result == ComponentType::SetResult::Invalid)
            Log::Error("{}: \"{}\" can't have this value{}", entry.where(), entry.key,
                       entry.text.empty() ? "" : fmt::format(": \"{}\"", entry.text));
        if (result != ComponentType::SetResult::Unknown) return;
        // Referring to null tests the field: Unknown means that it can't hold a reference, while a
        // Ref or Maybe gives Invalid and is left empty until BuildAll. The node is kept by
        // pointer, so it must live until then.
        for (Component* part : parts)
            if (entry.kind == Node::Text &&
                Cloning::TypeOf(*part).refer(*part, entry.key, nullptr) != ComponentType::SetResult::Unknown) {
                references.push_back({part, entry.key, &entry}); // its target may not exist yet
                return;
            }
        if (!object.placing && IsRectField(entry)) {
            AddComponent(object, Rectangle());
            // Now the new Rect takes the field. Adding it may have moved the list behind `parts`,
            // which the new call reads afresh.
            Set(object, entry);
        } else if (auto child = object.Find(entry.key); child && entry.kind == Node::Object) {
            // Changes an object that is already there, for example when the key "title" names an
            // object of the used template.
            SetAll(*child, entry);
        } else {
            Log::Error("{}: unknown field \"{}\"", entry.where(), entry.key);
        }
    }

    static ComponentType::SetResult SetObjectField(SceneObject& object, const Node& entry) {
        auto read = [&entry](auto& member) {
            return ReadValue(entry, member) ? ComponentType::SetResult::Done : ComponentType::SetResult::Invalid;
        };
        if (entry.key == "name") return read(object.name);
        if (entry.key == "tag") return read(object.tag);
        if (entry.key == "position") return read(object.position);
        if (entry.key == "scale") return read(object.scale);
        if (entry.key == "layer") return read(object.layer);
        if (entry.key == "rotation") {
            vec3 degrees;
            auto result = read(degrees);
            if (result == ComponentType::SetResult::Done) object.SetEuler(degrees);
            return result;
        }
        if (entry.key == "active") {
            // Sets only the flag, because nothing starts until the tree is attached.
            if (entry.kind == Node::Flag) Cloning::SetActive(object, entry.flag);
            return entry.kind == Node::Flag ? ComponentType::SetResult::Done : ComponentType::SetResult::Invalid;
        }
        return ComponentType::SetResult::Unknown;
    }

    struct Reference {
        Component* component;
        std::string field;
        const Node* node;
    };
    std::vector<Reference> references;
    std::vector<Component*> own; ///< components of this template, but not of the templates nested in it
};

} // namespace

Ref<SceneObject> Templates::Build(const Node& from) { return Builder().BuildAll(from); }

static Ref<SceneObject> BuildNamed(std::string_view name, const Node& from) {
    building->emplace_back(name);
    auto original = Templates::Build(from);
    building->pop_back();
    if (original->name.empty()) original->name = name;
    original->isTemplateRoot = true;
    return original;
}

void Templates::Put(std::string_view name, const Node& from) {
    auto& original = originals[std::string(name)];
    original->Destroy();
    original = BuildNamed(name, from);
}

Ref<SceneObject> Templates::Get(std::string_view name) {
    if (auto known = originals.find(name); known != originals.end()) return known->second;
    std::string file = fmt::format("{}.json", name);
    Ref<SceneObject> original;
    // "star" is read from templates/star.json, but "scenes/level" from scenes/level.json, because
    // a name with a slash already has its folder.
    if (auto text = Files::Read(Files::Assets((name.find('/') == name.npos ? "templates/" : "") + file))) {
        if (auto node = Node::Parse(*text, file)) original = BuildNamed(name, *node);
    } else {
        Log::Error("{}: the template is missing", name);
    }
    originals.emplace(name, original);
    return original;
}

void Templates::Forget() {
    for (auto& [name, original] : originals) original->Destroy();
    originals.clear();
}

Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent, bool isInactive) {
    if (!original) return {};
    Ref<SceneObject> copy = Cloning::Copy(*original);
    // Comes before attaching, because that would start the components.
    if (isInactive) Cloning::SetActive(*copy, false);
    Cloning::AddToScene(*copy, parent.get());
    return copy;
}

Ref<SceneObject> Instantiate(std::string_view templateName, const Ref<SceneObject>& parent, bool isInactive) {
    return Instantiate(Templates::Get(templateName), parent, isInactive);
}
