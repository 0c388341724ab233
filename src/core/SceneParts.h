#pragma once
#include "core/Values.h"
#include "engine/object/SceneObject.h"

// Small components for templates that don't need a class of their own.

/// Keeps its object when the scene changes.
class DontDestroyOnLoad final : public Component {
    void OnCreate() override { object().SurviveSceneChanges(); }
};

/// Reports when an object that was created inactive becomes active for the first time.
class MonoEvent final : public Component {
public:
    Callback<> onAwake, onStart;

private:
    void OnCreate() override { onAwake(); }
    void OnStart() override { onStart(); }
};

/// Shows one child a few seconds after the others.
///
///     { "is": "DelayEnableAnim", "target": "btnGiveUp", "delay": 2, "children": [ { "name": "btnGiveUp", … } ] }
class DelayEnableAnim final : public Component {
public:
    Ref<SceneObject> target;
    float delay = 0; ///< seconds
    FIELDS(target, delay)

private:
    void OnCreate() override { target->SetActive(false); }
    void OnStart() override {
        After(delay, [this] { target->SetActive(true); });
    }
};

/// Shows only one of its children, so that developers can compare designs. The workshop chooses which.
///
///     { "is": "SceneVariantSwitch", "children": [ { … }, { … } ] }
class SceneVariantSwitch final : public Component {
public:
    static inline Value<int> chosen{0}; ///< index of the child; only affects objects created later

private:
    void OnCreate() override;
};

/// Shows or hides the child "UIElement" each time another object comes near.
///
///     { "is": "ToggleBehaviourByTrigger", "comer": "ball", "reach": 5, "children": [ { "name": "UIElement", … } ] }
class ToggleBehaviourByTrigger final : public Component {
public:
    Maybe<SceneObject> UIElement;
    std::string comer = "ball"; ///< name of the other object
    float reach = 3;            ///< units
    FIELDS(UIElement, comer, reach)

private:
    void OnFrame() override;

    bool isNear = false;
};
