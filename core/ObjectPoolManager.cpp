/*
 * Lends out objects by name and takes them back for reuse. Objects in use are in createPools,
 * returned ones in recyclePools, both by name and then by id. A request takes a living returned
 * object or else makes a new one, and both ways end in Deliver; RecycleToPool leads back. The name
 * is the key to the pool, so it must not change while an object is out.
 */
#include "core/ObjectPoolManager.h"

#include <algorithm>

#include "core/PoolObject.h"
#include "core/ResourceManager.h"
#include "engine/program/Log.h"
#include "engine/scene/Scene.h"

namespace VX {

using engine::Log, engine::Node;

namespace {

Node& Place(Node* parent) { return parent ? *parent : engine::Scene::Root(); }

void Tell(const Node& object, void (PoolObject::*what)()) {
    auto* pooled = object.Get<PoolObject>();
    if (pooled) engine::Guarded("pooled object", [&] { (pooled->*what)(); });
}

bool Take(ObjectPoolManager::Pools& pools, const Node& object) {
    const auto pool = pools.find(object.name);
    if (pool == pools.end() || !pool->second.erase(object.id)) return false;
    // An emptied pool goes too, so iterators to it are invalid after this.
    if (pool->second.empty()) pools.erase(pool);
    return true;
}

// One that wasn't destroyed meanwhile by others.
Node* FindLiving(const ObjectPoolManager::Pools& pools, const std::string& name) {
    const auto pool = pools.find(name);
    if (pool == pools.end()) return nullptr;
    const auto living = std::ranges::find_if(pool->second, [](const auto& entry) { return bool(entry.second); });
    return living == pool->second.end() ? nullptr : living->second.Get();
}

void DestroyAll(const ObjectPoolManager::Pool& returned) {
    for (const auto& [id, object] : returned) {
        if (!object) continue;
        Tell(*object, &PoolObject::OnObjectDestroy);
        object->Destroy();
    }
}

}  // namespace

Node& ObjectPoolManager::PoolParent() {
    static engine::Ref<Node> parent;
    if (!parent) parent = &engine::Scene::Kept().AddChild("ObjectPool");
    return *parent;
}

Node& ObjectPoolManager::ObjectInstantiate(const Node& original, Node* parent) {
    return Node::Copy(original, Place(parent));
}

void ObjectPoolManager::LoadPooledObjectAsync(const std::string& name, engine::Callback<Node*> callBack, Node* parent) {
    // The parent may be gone before the asset is loaded, so a reference is kept and not the bare
    // pointer.
    const engine::Ref<Node> place(&Place(parent));
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
        name, {engine::Process(), [=](std::shared_ptr<const engine::ObjectTemplate> asset) {
                   if (!asset) return Log::Error("no asset for the pool: {}", name);
                   // When the asset or the parent is missing, nothing is made and the callback
                   // isn't called.
                   if (place && callBack) callBack(&Node::Make(asset->layout, name, *place));
               }});
}

void ObjectPoolManager::GetPooledObjectAsync(const std::string& name, Node* parent, engine::Callback<Node*> callBack,
                                             bool isSetActive) {
    // A returned object is delivered before this method ends, a loaded one through the callback of
    // the load.
    if (GetReturned(name, parent, callBack, isSetActive) || !callBack) return;
    // Takes the parent from the new object, as the pointer passed in may no longer be valid by
    // then.
    const auto deliver = [=](Node* object) { Deliver(*object, object->Parent(), callBack, isSetActive); };
    LoadPooledObjectAsync(name, {*callBack.Owner(), deliver}, parent);
}

void ObjectPoolManager::GetPooledObjectAsync(const Node& original, Node* parent, engine::Callback<Node*> callBack,
                                             bool isSetActive) {
    if (GetReturned(original.name, parent, callBack, isSetActive)) return;
    Deliver(ObjectInstantiate(original, parent), parent, callBack, isSetActive);
}

bool ObjectPoolManager::GetReturned(const std::string& name, Node* parent, const engine::Callback<Node*>& callBack,
                                    bool isSetActive) {
    Node* returned = FindLiving(recyclePools, name);
    if (!returned) return false;
    // Has to come before Deliver: the callback may return the object at once, which would
    // otherwise count as returning it twice.
    Take(recyclePools, *returned);
    Deliver(*returned, parent, callBack, isSetActive);
    return true;
}

void ObjectPoolManager::Deliver(Node& object, Node* parent, const engine::Callback<Node*>& callBack, bool isSetActive) {
    // Recorded before OnFetch and the callback run, so that RecycleToPool finds it even when
    // called from there.
    createPools[object.name][object.id] = &object;
    try {
        if (auto* pooled = object.Get<PoolObject>()) pooled->OnFetch();
    } catch (const std::exception& failure) {
        Log::Error("GetNewObject Error! details->{}<-", failure.what());
    }
    if (isSetActive) object.SetActive(true);
    object.SetParent(Place(parent), false);
    callBack(&object);
}

void ObjectPoolManager::RecycleToPool(Node& object, bool isSetInactive) {
    // A second return stops here, before the object is moved or told again.
    if (!recyclePools[object.name].try_emplace(object.id, &object).second)
        return Log::Error("{} was returned twice", object.name);
    if (isSetInactive) object.SetActive(false);
    object.SetParent(PoolParent(), false);
    // An object that stays active is moved far away instead of being hidden.
    if (!isSetInactive) object.transform.SetPosition({9000, 9000, 9000});
    Tell(object, &PoolObject::OnRecycle);
    if (!Take(createPools, object))
        Log::Error("creat pool non-existent !details->{}<- ..It can't be recycled ", object.name);
}

void ObjectPoolManager::DestroyPooledObject(Node& object) {
    Tell(object, &PoolObject::OnObjectDestroy);
    // Needs the object's name and id, so it comes before Destroy.
    Take(createPools, object);
    object.Destroy();
}

void ObjectPoolManager::CleanPoolByName(const std::string& name) {
    Log::Info("CleanPool :{}", name);
    // The pool leaves the map before its objects are told, so their handlers can use the manager
    // without changing what is being walked. For an unknown name nothing more happens.
    if (const auto returned = recyclePools.extract(name)) DestroyAll(returned.mapped());
}

void ObjectPoolManager::CleanPool() {
    // Drops only pools in which nothing lives any more; objects still in use stay recorded.
    std::erase_if(createPools, [](const auto& pool) { return !FindLiving(createPools, pool.first); });
    // Leaves recyclePools empty first, for the same reason as in CleanPoolByName.
    for (const auto& [name, returned] : std::exchange(recyclePools, {})) DestroyAll(returned);
}

bool ObjectPoolManager::IsExist(const std::string& name) {
    if (name.empty()) Log::Error("the object's name is empty");
    // Counts objects in use as well as returned ones, but not those destroyed meanwhile.
    return FindLiving(recyclePools, name) || FindLiving(createPools, name);
}

}  // namespace VX
