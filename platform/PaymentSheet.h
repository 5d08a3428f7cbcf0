#pragma once
#include <functional>
#include <string>

namespace platform {

// What the phone's shop shows before it takes money: the product, its price, buy or not.
void AskToBuy(const std::string& productId, std::function<void(bool buys)> answer);

}  // namespace platform
