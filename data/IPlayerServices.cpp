/*
 * Holds the one set of services that the model calls; SetServices must come before the first use,
 * and a second call destroys the former set.
 */
#include "data/IPlayerServices.h"

#include <stdexcept>

namespace VX {
namespace {

std::unique_ptr<IPlayerServices>& Current() {
    static std::unique_ptr<IPlayerServices> services;
    return services;
}

}  // namespace

IPlayerServices& Services() {
    if (!Current()) throw std::logic_error("the player's services are not set");
    return *Current();
}

void SetServices(std::unique_ptr<IPlayerServices> services) { Current() = std::move(services); }

}  // namespace VX
