/*
 * Hands out copies of templates and takes them back. Each template has a `Kind` with two lists:
 * `Spawn` moves a copy from `pooled` to `spawned`, or makes one if none is free, and `Recycle`
 * moves it back, inactive and under the pool's own object. Objects can be destroyed while they are
 * listed, so both lists may hold empty references, which `Spawn` drops.
 */
#include "core/ObjectPool.h"

#include "engine/base/Global.h"
#include "engine/object/Register.h"
#include "engine/object/Scenes.h"

#include <algorithm>

REGISTER(ObjectPool)

static Global<Ref<ObjectPool>> pool;

ObjectPool& ObjectPool::instance() {
    if (!*pool) SceneObject::New("(object pool)")->Add<ObjectPool>();
    return **pool;
}

void ObjectPool::OnCreate() {
    *pool = this;
    // `pool` must be set by now, because `CreateStartupPools` calls `instance()`, which would
    // otherwise make a second pool.
    if (startupPoolMode == WhenCreated) CreateStartupPools();
}

void ObjectPool::OnStart() {
    if (startupPoolMode == WhenStarted) CreateStartupPools();
}

void ObjectPool::CreateStartupPools() {
    ObjectPool& all = instance();
    if (std::exchange(all.hasStartupPools, true)) return;
    for (const auto& name : all.startupPools) CreatePool(Templates::Get(name), all.copies);
}

ObjectPool::Kind& ObjectPool::KindOf(const Object& original, int copiesInAdvance) {
    for (Kind& kind : kinds)
        if (kind.original == original) return kind;
    Kind& kind = kinds.emplace_back(Kind{original, {}, {}});
    // Only a new kind gets copies in advance: a first `Spawn` with 3 makes three, hands out one
    // and leaves two.
    for (int i = 0; i < copiesInAdvance; ++i) kind.pooled.push_back(Copy(kind));
    return kind;
}

ObjectPool::Object ObjectPool::Copy(Kind& kind) { return Instantiate(kind.original, &object(), true); }

ObjectPool::Kind* ObjectPool::KindOfSpawned(const Object& copy) {
    for (Kind& kind : kinds)
        if (std::ranges::count(kind.spawned, copy)) return &kind;
    return nullptr;
}

void ObjectPool::CreatePool(const Object& original, int initialPoolSize) {
    if (original) instance().KindOf(original, initialPoolSize);
}

ObjectPool::Object ObjectPool::Spawn(const Object& original, const Object& parent, vec3 position, quat rotation,
                                     int copiesInAdvance) {
    if (!original) return {};
    ObjectPool& all = instance();
    Kind& kind = all.KindOf(original, copiesInAdvance);
    std::erase_if(kind.spawned, [](const Object& one) { return !one; }); // some were destroyed with their parent
    Object copy;
    while (!copy && !kind.pooled.empty()) {
        copy = kind.pooled.front(); // the copy that has been free the longest
        kind.pooled.erase(kind.pooled.begin());
    }
    if (!copy) copy = all.Copy(kind);
    kind.spawned.push_back(copy);
    copy->SetParent(parent, false);
    copy->position = position;
    copy->rotation = rotation;
    // Replaces even a scale that the template sets itself.
    copy->scale = vec3(1);
    // Comes last, so that the copy is never active in its old place.
    copy->SetActive(true);
    return copy;
}

void ObjectPool::Recycle(const Object& copy) {
    if (!copy) return;
    ObjectPool& all = instance();
    Kind* kind = all.KindOfSpawned(copy);
    // This also destroys a copy that is recycled twice, because the first time took it out of
    // `spawned`.
    if (!kind) return copy->Destroy();
    std::erase(kind->spawned, copy);
    kind->pooled.push_back(copy);
    copy->SetActive(false);
    copy->SetParent(&all.object(), false);
}

void ObjectPool::RecycleAll(const Object& original) {
    auto& kind = instance().KindOf(original, 0);
    // `Recycle` takes the copy out of `spawned`, so each pass shortens the list.
    while (!kind.spawned.empty())
        if (Object copy = kind.spawned.back())
            Recycle(copy);
        else
            kind.spawned.pop_back();
}

void ObjectPool::RecycleAll() {
    for (size_t i = 0; i < instance().kinds.size(); ++i) RecycleAll(instance().kinds[i].original);
}

bool ObjectPool::IsSpawned(const Object& copy) { return copy && instance().KindOfSpawned(copy); }
// An unknown template gets an empty kind. Don't keep the reference: adding another template can
// move all kinds.
const std::vector<ObjectPool::Object>& ObjectPool::Pooled(const Object& original) {
    return instance().KindOf(original, 0).pooled;
}
const std::vector<ObjectPool::Object>& ObjectPool::Spawned(const Object& original) {
    return instance().KindOf(original, 0).spawned;
}
