#pragma once
#include <map>
#include <string>

#include "engine/Node.h"

namespace VX {

// What pooled objects may carry to hear of their comings and goings.
class PoolObject : public engine::Component {
public:
    using Component::Component;
    virtual void OnFetch() {}
    virtual void OnRecycle() {}
    virtual void OnObjectDestroy() {}
};

// Objects that are used again in place of new ones, by the name of their asset.
class ObjectPoolManager {
public:
    // A returned object, else a new one. A load that fails is logged, and nothing called.
    static void GetPooledObjectAsync(const std::string& name, engine::Node* parent,
                                     engine::Callback<engine::Node*> callBack, bool isSetActive = true);
    static void GetPooledObjectAsync(const engine::Node& original, engine::Node* parent,
                                     engine::Callback<engine::Node*> callBack, bool isSetActive = true);
    static void RecycleToPool(engine::Node& object, bool isSetInactive = true);  // else it lies far outside
    static void DestroyPooledObject(engine::Node& object);
    static void CleanPoolByName(const std::string& name);  // destroys what was returned
    static void CleanPool();
    static bool IsExist(const std::string& name);

private:
    using Pools = std::map<std::string, std::map<int, engine::Ref<engine::Node>>>;  // by name, then by id
    static bool GetReturned(const std::string& name, engine::Node* parent,
                            const engine::Callback<engine::Node*>& callBack, bool isSetActive);
    static void Deliver(engine::Node& object, engine::Node* parent, const engine::Callback<engine::Node*>& callBack,
                        bool isSetActive);
    static inline Pools createPools, recyclePools;
};

}  // namespace VX
