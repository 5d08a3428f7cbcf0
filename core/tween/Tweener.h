#pragma once
#include <memory>
#include <typeindex>

#include "core/tween/Tweeners.h"

namespace VX {

// Hands out tweeners, used ones first. Whoever got one gives it back when it is done with it:
//     auto& tweener = Tweener::Get<ScaleTweener>(node);    tweener.To({2, 2, 2}, 0.5f);
class Tweener {
public:
    template <class T, class Kind>
    static T& Get(Kind& target) {
        auto* cached = static_cast<T*>(GetCachedTweener(typeid(T)));
        T& tweener = cached ? *cached : static_cast<T&>(Keep(std::make_unique<T>()));
        tweener.Bind(target);
        return tweener;
    }
    static void CacheTweener(TweenerBase& tweener);

private:
    static TweenerBase* GetCachedTweener(std::type_index kind);  // the one that has waited longest
    static TweenerBase& Keep(std::unique_ptr<TweenerBase> tweener);
};

}  // namespace VX
