#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Living.h"
#include "engine/time/Delay.h"
#include "engine/time/Routine.h"

class SceneObject;
class Component;
class Control;
struct ComponentType;

/// A part of a scene object that makes it do something. Components are added from code, or by templates that name them.
///
///     /// A star that pulses above a block.
///     class StarPulse final : public Component {
///     public:
///         float size = 1.2f;
///         float seconds = 0.4f;
///         FIELDS(size, seconds)          // templates can set these
///
///     protected:
///         void OnEnable() override { Run(Beat()); }
///
///     private:
///         Routine Beat();
///     };
///
/// Its source file also needs the line `REGISTER(StarPulse)` (Register.h).
///
/// A field `Ref<Button> btnHome` is set to the button with this name below the component's object, and
/// `std::array<Ref<Image>, 3> star` to star0, star1 and star2. A `Maybe<Button>` may be missing. If a field's type has
/// FIELDS of its own, its controls are searched for below the object with the field's name. All fields are set before
/// `OnCreate`.
class Component : public Living {
public:
    FIELDS()

    Component() = default;

    /// Returns the component's object. A component that only stands in for an empty `Ref` has a dummy object.
    SceneObject& object() const { return owner ? *owner : DummyObject(); }
    void SetEnabled(bool on);
    /// True while the component is enabled and its object is shown.
    bool isRunning() const { return isEnabledAndShown; }

    /// Returns this component as a `Control`, or nullptr if it isn't one. The interface needs this for every component
    /// several times a frame, and a dynamic_cast would take much longer.
    virtual Control* AsControl() { return nullptr; }

    /// Removes this component from its object, at once.
    void Remove();

    /// Starts a routine, which runs at once up to its first wait. It is stopped when this component ends, or is hidden
    /// or disabled.
    Ref<Running> Run(Routine routine);
    void StopAll(); ///< stops all routines of this component

    /// Calls a function later, even if this component is hidden by then.
    Ref<Delay> After(float seconds, Function<void()> call, Repeat repeat = {});
    /// Calls a function later, unless this component is hidden or disabled first. Repeated calls that fall due during
    /// one long frame are all made in that frame.
    Ref<Delay> WhileShown(float seconds, Function<void()> call, Repeat repeat = {});

private:
    // Hooks. The engine calls them and catches their exceptions. An override that also needs the hook of its base class
    // has to call it.
    virtual void OnCreate() {} ///< once, when its object is shown for the first time
    virtual void OnEnable() {} ///< each time the component starts to run, see `isRunning`
    virtual void OnStart() {}  ///< once, before its first frame, when the object has been set up
    virtual void OnFixedStep() { hooks &= ~fixedStep; }
    virtual void OnFrame() { hooks &= ~frame; }
    virtual void OnLateFrame() { hooks &= ~lateFrame; }
    virtual void OnDisable() {}   ///< each time the component stops running
    virtual void OnDestroy() {}   ///< once, at the end, but only after an `OnCreate`
    virtual void OnPause(bool) {} ///< true: the game goes to the background; false: it returns
    virtual void OnFocus(bool) {} ///< true: the window gets the keyboard; false: it loses it

    // The default versions of `OnFixedStep`, `OnFrame` and `OnLateFrame` clear their bit in `hooks`, so that they
    // aren't called again.
    enum Hook : uint8_t { fixedStep = 1, frame = 2, lateFrame = 4 };
    friend class SceneObject;
    friend class Hooks;
    friend struct ComponentType;
    friend class Cloning;

    static SceneObject& DummyObject();
    void Create();
    void Enable();
    void Disable();
    void End(); ///< doesn't remove the component from its object; has no effect the second time

    SceneObject* owner = nullptr;
    const ComponentType* type = nullptr;
    uint8_t hooks = fixedStep | frame | lateFrame;
    bool isEnabled = true;
    bool isCreated = false;
    bool isEnabledAndShown = false;
    bool isStarted = false;
    bool isEnding = false;
    uint32_t hookIndex = 0; ///< index in the list of running components when it was added; it may be lower now
};
