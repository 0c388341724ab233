#pragma once
#include "engine/base/Global.h"
#include "engine/base/Names.h"
#include "engine/object/Scenes.h"

#include <memory>

/// A component that exists once. If no scene contains one, the first call to `Instance` creates it.
///
///     class ScoreBoard final : public ComponentSingleton<ScoreBoard> { … };
///     ScoreBoard::Instance().Show(12);
template <class T>
class ComponentSingleton : public Component {
public:
    static T& Instance() {
        if (!instance) instance = Scenes::Any<T>();
        if (!instance) {
            auto object = SceneObject::New(Names::Readable(typeid(T)) + " (one)");
            object->SurviveSceneChanges();
            instance = &object->Add<T>();
        }
        instance->InitOnce();
        return *instance;
    }
    /// Returns true if there is one. Doesn't create it.
    static bool Exists() { return bool(instance); }

protected:
    /// Runs once, when the component is created or first used.
    virtual void Init() {}

    /// Removes this component if there is already another one.
    void OnCreate() override {
        if (instance && instance != static_cast<T*>(this)) return Remove();
        instance = static_cast<T*>(this);
        if (!isInitialised) object().SurviveSceneChanges();
        InitOnce();
    }

private:
    void InitOnce() {
        (void)&onReset; // used here, because compilers leave out unused members of class templates
        if (!std::exchange(isInitialised, true)) Init();
    }

    static inline Ref<T> instance;
    static inline bool isInitialised = false;
    static inline const OnReset onReset{[] { isInitialised = false; }};
};

/// A plain object that exists once. The first call to `Instance` creates it.
template <class T>
class Singleton {
public:
    static T& Instance() {
        static Global<std::unique_ptr<T>> instance;
        if (!*instance) *instance = std::make_unique<T>();
        return **instance;
    }

protected:
    Singleton() = default;
    ~Singleton() = default;
};
