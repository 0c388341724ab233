#pragma once
#include "engine/base/Global.h"
#include "engine/base/Names.h"
#include "engine/object/Scenes.h"

#include <memory>

/// A component that exists once: placed in a scene, or made by the first who asks.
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
    /// Without making one.
    static bool Exists() { return bool(instance); }

protected:
    /// Once, whoever comes first: the scene that holds it or the first who asks.
    virtual void Init() {}

    /// A second one removes itself. An own override replaces this.
    void OnCreate() override {
        if (instance && instance != static_cast<T*>(this)) return Remove();
        instance = static_cast<T*>(this);
        if (!initDone) object().SurviveSceneChanges();
        InitOnce();
    }

private:
    void InitOnce() {
        (void)&anew; // a template makes only what is used
        if (!std::exchange(initDone, true)) Init();
    }

    static inline Ref<T> instance;
    static inline bool initDone = false;
    static inline const OnReset anew{[] { initDone = false; }};
};

/// A plain object that exists once, made by the first who asks.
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
