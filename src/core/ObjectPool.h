#pragma once
#include "engine/object/SceneObject.h"
#include "engine/object/Template.h"

#include <map>

/// Keeps copies of templates that are shown and hidden all the time: blocks, hit effects, flying icons.
///
///     auto block = ObjectPool::Spawn(Templates::Get("DefaultBlock"), road, {0, 0, 17});
///     ObjectPool::Recycle(block);
///
/// A copy comes back as it was left, but for its place: whoever takes one sets alpha, colour and text. The pool ends
/// with the scene in which it was first used.
class ObjectPool final : public Component {
public:
    using Object = Ref<SceneObject>;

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
    static int CountPooled(const Object& original);
    static int CountSpawned(const Object& original);

private:
    struct Kind {
        Object original;
        std::vector<Object> pooled, spawned;
    };

    static ObjectPool& instance();
    Kind& KindOf(const Object& original, int size);
    Kind* HandedOut(const Object& copy);
    Object Copy(Kind& kind);

    std::vector<Kind> kinds;
};
