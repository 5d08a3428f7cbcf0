#pragma once
#include <string>
#include <typeinfo>

#include "engine/program/Application.h"
#include "engine/scene/Scene.h"

namespace VX {

std::string FullName(const std::type_info& type);  // "VX.UserData"

// The one component of its class: the one in the scene, or a new one on an object of its own. It survives
// the change of scenes.
template <class T>
class MonoSingleton : public engine::Component {
public:
    using Component::Component;

    static T* Instance() {  // null once the application quits and none is left
        if (_instance || !engine::Application::running) return _instance.Get();
        engine::Node& kept = engine::Scene::Kept();
        T* found = engine::Scene::FindComponent<T>();  // also the one being made, when its creation asks for it
        if (found) {
            found->node.SetParent(kept);
        } else {
            found = &kept.AddChild("[MonoSingleton]" + FullName(typeid(T))).template Add<T>();
        }
        _instance = found;
        return found;
    }
    static bool InstanceExists() { return bool(_instance); }
    static T* ReInstance() {
        if (_instance) _instance->node.Destroy();
        return Instance();
    }

private:
    static inline engine::Ref<T> _instance;
};

}  // namespace VX
