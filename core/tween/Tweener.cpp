/*
 * Owns the tweeners until the program ends and lends them out by type: tweeners holds them all,
 * cached_tweeners only points to those given back.
 */
#include "core/tween/Tweener.h"

#include <deque>
#include <unordered_map>

namespace VX {
namespace {

std::deque<std::unique_ptr<TweenerBase>> tweeners;  // all there are
std::unordered_map<std::type_index, std::deque<TweenerBase*>> cached_tweeners;

}  // namespace

TweenerBase& Tweener::Keep(std::unique_ptr<TweenerBase> tweener) { return *tweeners.emplace_back(std::move(tweener)); }

TweenerBase* Tweener::GetCachedTweener(std::type_index kind) {
    auto& cached = cached_tweeners[kind];
    if (cached.empty()) return nullptr;
    TweenerBase* tweener = cached.front();
    cached.pop_front();
    return tweener;
}

void Tweener::CacheTweener(TweenerBase& tweener) {
    tweener.Clear();
    // Gives the derived class, the same key that Get asks for.
    cached_tweeners[typeid(tweener)].push_back(&tweener);
}

}  // namespace VX
