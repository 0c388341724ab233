#pragma once
#include "engine/base/Signal.h"
#include "engine/object/SceneObject.h"

// Small parts for templates that need no class of their own.

/// Its object stays when the scenes change.
class DontDestroyOnLoad final : public Component {
    void OnCreate() override { object().SurviveSceneChanges(); }
};

/// Lets code take part in the life of an object that was made asleep.
class MonoEvent final : public Component {
public:
    Callback<> onAwake, onStart;

private:
    void OnCreate() override { onAwake(); }
    void OnStart() override { onStart(); }
};

/// Shows a part of its object some seconds after the rest.
///
///     { "is": "DelayEnableAnim", "target": "giveUp", "delay": 2, "children": [ { "name": "giveUp", … } ] }
class DelayEnableAnim final : public Component {
public:
    Ref<SceneObject> target;
    float delay = 0;
    FIELDS(target, delay)

private:
    void OnCreate() override { target->SetActive(false); }
    void OnStart() override {
        After(delay, [this] { target->SetActive(true); });
    }
};

/// Each time that something comes near, its child "UIElement" appears, or goes again.
///
///     { "is": "ToggleBehaviourByTrigger", "comer": "ball", "reach": 5, "children": [ { "name": "UIElement", … } ] }
class ToggleBehaviourByTrigger final : public Component {
public:
    Maybe<SceneObject> UIElement;
    std::string comer = "ball"; ///< the name of an object
    float reach = 3;
    FIELDS(UIElement, comer, reach)

private:
    void OnFrame() override;

    bool isNear = false;
};
