#pragma once
#include "engine/object/SceneObject.h"
#include "engine/object/Template.h"

/// Keeps copies of templates that are shown and hidden all the time, as the rows of long lists are.
///
///     auto row = ObjectPool::Spawn(Templates::Get("UISongItem"), list);
///     ObjectPool::Recycle(row);
///
/// A copy comes back as it was left, but for its place: whoever takes one sets alpha, colour and text. The pool ends
/// with the scene in which it was first used. A scene may have one of its own, with copies made in advance:
///
///     { "is": "ObjectPool", "startupPools": ["UISongItem"], "copies": 8 }
class ObjectPool final : public Component {
public:
    using Object = Ref<SceneObject>;

    enum StartupPoolMode : int { WhenCreated, WhenStarted, CallManually };
    std::vector<std::string> startupPools;
    int copies = 3; ///< of each
    StartupPoolMode startupPoolMode = WhenCreated;
    FIELDS(startupPools, copies, startupPoolMode)

    static void CreateStartupPools();

    static void CreatePool(const Object& original, int initialPoolSize = 0);
    /// `Num` copies are made in advance the first time.
    static Object Spawn(const Object& original, const Object& parent = {}, vec3 position = {},
                        quat rotation = {1, 0, 0, 0}, int Num = 3);
    /// The same by the part of the copy that is wanted.
    template <class T>
    static Ref<T> Spawn(const Object& original, const Object& parent = {}, vec3 position = {}) {
        return Spawn(original, parent, position)->template Get<T>();
    }
    /// Takes a copy back. What the pool did not hand out is destroyed.
    static void Recycle(const Object& copy);
    static void RecycleAll(const Object& original);
    static void RecycleAll();

    static bool IsSpawned(const Object& copy);
    static const std::vector<Object>& Pooled(const Object& original); ///< those that rest
    static const std::vector<Object>& Spawned(const Object& original);

private:
    void OnCreate() override;
    void OnStart() override;

    struct Kind {
        Object original;
        std::vector<Object> pooled, spawned;
    };

    static ObjectPool& instance();
    Kind& KindOf(const Object& original, int size);
    Kind* HandedOut(const Object& copy);
    Object Copy(Kind& kind);

    std::vector<Kind> kinds;
    bool startupDone = false;
};
