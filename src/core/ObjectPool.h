#pragma once
#include "engine/object/SceneObject.h"
#include "engine/object/Template.h"

/// Reuses copies of templates that often appear and disappear, such as the rows of long lists.
///
///     auto row = ObjectPool::Spawn(Templates::Get("UISongItem"), list);
///     ObjectPool::Recycle(row);
///
/// Copies keep their alpha, colour and text from the last use, so set these after every `Spawn`. The pool ends with the
/// scene in which it was first used. A scene can have its own pool, with copies made in advance:
///
///     { "is": "ObjectPool", "startupPools": ["UISongItem"], "copies": 8 }
class ObjectPool final : public Component {
public:
    using Object = Ref<SceneObject>;

    enum StartupPoolMode : int { WhenCreated, WhenStarted, CallManually };
    std::vector<std::string> startupPools;
    int copies = 3; ///< how many copies of each template to make in advance
    StartupPoolMode startupPoolMode = WhenCreated;
    FIELDS(startupPools, copies, startupPoolMode)

    static void CreateStartupPools();

    static void CreatePool(const Object& original, int initialPoolSize = 0);
    /// Returns an active copy. The first call for a template makes `copiesInAdvance` copies.
    static Object Spawn(const Object& original, const Object& parent = {}, vec3 position = {},
                        quat rotation = {1, 0, 0, 0}, int copiesInAdvance = 3);
    /// Like the function above, but returns the copy's component of type `T`.
    template <class T>
    static Ref<T> Spawn(const Object& original, const Object& parent = {}, vec3 position = {}) {
        return Spawn(original, parent, position)->template Get<T>();
    }
    /// Takes a copy back. Destroys objects that aren't from the pool.
    static void Recycle(const Object& copy);
    static void RecycleAll(const Object& original);
    static void RecycleAll();

    static bool IsSpawned(const Object& copy);
    static const std::vector<Object>& Pooled(const Object& original); ///< copies that are free
    static const std::vector<Object>& Spawned(const Object& original);

private:
    void OnCreate() override;
    void OnStart() override;

    struct Kind {
        Object original;
        std::vector<Object> pooled, spawned;
    };

    static ObjectPool& instance();
    Kind& KindOf(const Object& original, int copiesInAdvance);
    Kind* KindOfSpawned(const Object& copy);
    Object Copy(Kind& kind);

    std::vector<Kind> kinds;
    bool hasStartupPools = false;
};
