#include "core/ObjectPoolManager.h"

#include "core/ResourceManager.h"
#include "engine/Log.h"
#include "engine/Scene.h"

namespace VX {

using engine::Log, engine::Node;

namespace {

Node& PoolParent() {
    static engine::Ref<Node> parent;
    if (!parent) parent = &engine::Scene::Kept().AddChild("ObjectPool");
    return *parent;
}

void Tell(const Node& object, void (PoolObject::*what)()) {
    auto* pooled = object.Get<PoolObject>();
    if (pooled) engine::Guarded("pooled object", [&] { (pooled->*what)(); });
}

}  // namespace

void ObjectPoolManager::GetPooledObjectAsync(const std::string& name, Node* parent, engine::Callback<Node*> callBack,
                                             bool isSetActive) {
    if (GetReturned(name, parent, callBack, isSetActive)) return;
    const engine::Ref<Node> place(parent ? parent : &engine::Scene::Root());
    ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
        name, {engine::Process(), [=](std::shared_ptr<const engine::ObjectTemplate> asset) {
                   if (!asset) return Log::Error("no asset for the pool: {}", name);
                   if (place) Deliver(Node::Make(asset->layout, name, *place), place.Get(), callBack, isSetActive);
               }});
}

void ObjectPoolManager::GetPooledObjectAsync(const Node& original, Node* parent, engine::Callback<Node*> callBack,
                                             bool isSetActive) {
    if (GetReturned(original.name, parent, callBack, isSetActive)) return;
    Deliver(Node::Copy(original, parent ? *parent : engine::Scene::Root()), parent, callBack, isSetActive);
}

// Skips what was destroyed while it lay in the pool.
bool ObjectPoolManager::GetReturned(const std::string& name, Node* parent, const engine::Callback<Node*>& callBack,
                                    bool isSetActive) {
    auto& returned = recyclePools[name];
    while (!returned.empty()) {
        const engine::Ref<Node> object = returned.begin()->second;
        returned.erase(returned.begin());
        if (!object) continue;
        Deliver(*object, parent, callBack, isSetActive);
        return true;
    }
    return false;
}

void ObjectPoolManager::Deliver(Node& object, Node* parent, const engine::Callback<Node*>& callBack, bool isSetActive) {
    createPools[object.name][object.id] = &object;
    Tell(object, &PoolObject::OnFetch);
    if (isSetActive) object.SetActive(true);
    object.SetParent(parent ? *parent : engine::Scene::Root(), false);
    callBack(&object);
}

void ObjectPoolManager::RecycleToPool(Node& object, bool isSetInactive) {
    auto& returned = recyclePools[object.name];
    if (returned.contains(object.id)) return Log::Error("{} was returned twice", object.name);
    returned[object.id] = &object;
    if (isSetInactive) object.SetActive(false);
    object.SetParent(PoolParent(), false);
    if (!isSetInactive) object.transform.SetPosition({9000, 9000, 9000});
    Tell(object, &PoolObject::OnRecycle);
    if (!createPools[object.name].erase(object.id))
        Log::Error("creat pool non-existent !details->{0}<- ..It can't be recycled ", object.name);
}

void ObjectPoolManager::DestroyPooledObject(Node& object) {
    Tell(object, &PoolObject::OnObjectDestroy);
    createPools[object.name].erase(object.id);
    object.Destroy();
}

void ObjectPoolManager::CleanPoolByName(const std::string& name) {
    Log::Info("CleanPool :{}", name);
    for (auto& [id, object] : std::exchange(recyclePools[name], {})) {
        if (!object) continue;
        Tell(*object, &PoolObject::OnObjectDestroy);
        object->Destroy();
    }
}

void ObjectPoolManager::CleanPool() {
    for (auto& [name, returned] : Pools(recyclePools)) CleanPoolByName(name);
    recyclePools.clear();
    std::erase_if(createPools, [](const auto& pool) { return pool.second.empty(); });
}

bool ObjectPoolManager::IsExist(const std::string& name) {
    if (name.empty()) Log::Error("the object's name is empty");
    const auto holds = [&](const Pools& pools) { return pools.contains(name) && !pools.at(name).empty(); };
    return holds(recyclePools) || holds(createPools);
}

}  // namespace VX
