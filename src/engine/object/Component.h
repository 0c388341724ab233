#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Living.h"
#include "engine/time/Delay.h"
#include "engine/time/Routine.h"

class SceneObject;
class Component;
struct ComponentType;

/// What a scene object can do. A component is added to its object from code or by a template that names it:
///
///     /// A star over a block, beating until it is collected.
///     class StarPulse final : public Component {
///     public:
///         float size = 1.2f;
///         float seconds = 0.4f;
///         FIELDS(size, seconds)          // what templates may set
///
///     protected:
///         void OnEnable() override { Run(Beat()); }
///
///     private:
///         Routine Beat();
///     };
///
/// and once in its source file: `REGISTER(StarPulse)` (Register.h).
///
/// A member `Ref<Button> btnHome` in the field list is the child of that name; `Maybe<Button>` may be missing without
/// a word; `std::array<Ref<Image>, 3> star` is star0 to star2; a member type with a list of its own finds its controls
/// below the child of its name. All of it is there before `OnCreate`.
class Component : public Living {
public:
    FIELDS()

    Component() = default;

    /// Nowhere when this is what an empty `Ref` gives.
    SceneObject& object() const { return owner ? *owner : Nowhere(); }
    void SetEnabled(bool on);
    /// Enabled, and its object is shown.
    bool running() const { return isRunning; }

    /// Takes this component alone from its object, at once.
    void Remove();

    /// Runs a routine up to its first wait, now; it goes on after the frame hooks until it ends, is stopped, or this
    /// component ends or is hidden.
    Ref<Running> Run(Routine routine);
    void StopAll();

    /// Calls later, hidden or not.
    Ref<Delay> After(float seconds, Function<void()> call, Repeat repeat = {});
    /// Calls later unless this is hidden before. Repeats make up for missed ticks.
    Ref<Delay> WhileShown(float seconds, Function<void()> call, Repeat repeat = {});

private:
    // Called by the engine, each in a guard. An override replaces the inherited hook unless it calls it.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {} ///< once, before its first frame, after the code that made the object has set it up
    virtual void OnFixedStep() { hooks &= ~fixedStep; }
    virtual void OnFrame() { hooks &= ~frame; }
    virtual void OnLateFrame() { hooks &= ~lateFrame; }
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool) {}
    virtual void OnFocus(bool) {}

    // The three hooks above that come in every frame take themselves off the list when nobody overrides them.
    enum Hook : uint8_t { fixedStep = 1, frame = 2, lateFrame = 4 };
    friend class SceneObject;
    friend class Hooks;
    friend struct ComponentType;
    friend class Cloning;

    static SceneObject& Nowhere();
    void Wake();
    void Enable();
    void Disable();
    void End(); ///< its object has let go of it

    SceneObject* owner = nullptr;
    const ComponentType* type = nullptr;
    uint8_t hooks = fixedStep | frame | lateFrame;
    bool isEnabled = true;
    bool isCreated = false;
    bool isRunning = false;
    bool isStarted = false;
    uint32_t listed = 0; ///< its place in the list of running components
};
