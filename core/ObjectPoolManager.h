#pragma once
#include <map>
#include <string>

#include "engine/scene/Node.h"

namespace VX {

// Objects that are used again in place of new ones, by the name of their asset. Nothing uses it yet.
class ObjectPoolManager {
public:
    using Pool = std::map<int, engine::Ref<engine::Node>>;  // by id
    using Pools = std::map<std::string, Pool>;              // by name

    // A returned object, else a new one. Without a parent it stands at the scene's root.
    static void GetPooledObjectAsync(const std::string& name, engine::Node* parent,
                                     engine::Callback<engine::Node*> callBack, bool isSetActive = true);
    static void GetPooledObjectAsync(const engine::Node& original, engine::Node* parent,
                                     engine::Callback<engine::Node*> callBack, bool isSetActive = true);
    static void RecycleToPool(engine::Node& object, bool isSetInactive = true);  // else it lies far outside
    static void DestroyPooledObject(engine::Node& object);
    static void CleanPoolByName(const std::string& name);  // destroys what was returned
    static void CleanPool();

    static bool IsExist(const std::string& name);
    static bool IsExist(const engine::Node& object) { return IsExist(object.name); }
    static const Pools& GetCreatePool() { return createPools; }    // handed out
    static const Pools& GetRecyclePool() { return recyclePools; }  // returned
    static engine::Node& PoolParent();                             // of what was returned

    // New objects that the pool doesn't know. A load that fails is logged, and nothing called.
    static engine::Node& ObjectInstantiate(const engine::Node& original, engine::Node* parent);
    static void LoadPooledObjectAsync(const std::string& name, engine::Callback<engine::Node*> callBack,
                                      engine::Node* parent = nullptr);

private:
    static bool GetReturned(const std::string& name, engine::Node* parent,
                            const engine::Callback<engine::Node*>& callBack, bool isSetActive);
    static void Deliver(engine::Node& object, engine::Node* parent, const engine::Callback<engine::Node*>& callBack,
                        bool isSetActive);
    static inline Pools createPools, recyclePools;
};

}  // namespace VX
