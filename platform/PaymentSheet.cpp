/*
 * Builds a purchase dialog from a product's row in the shop table and passes on which button was
 * pressed. AskToBuy looks up the product, fills a template with its title and price, makes the
 * node under the kept scene and hooks both buttons. It returns without waiting; the answer comes
 * with the click.
 */
#include "platform/PaymentSheet.h"

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/assets/Assets.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"

namespace platform {
namespace {

using engine::Layout;

// The shop knows its products by itself.
Layout Product(const std::string& id) {
    const auto table = engine::Assets::Named<engine::DataAsset>("CfgShop");
    // Without the table the list is empty, so the search below ends in the same exception as for
    // an unknown id.
    const Layout products = table ? Layout::parse(table->text).at("_Items") : Layout::array();
    const auto found = std::ranges::find_if(
        products, [&](auto& product) { return product["_GoogleProductId"] == id || product["_IosProductId"] == id; });
    if (found == products.end()) throw std::invalid_argument("the phone's shop has no " + id);
    return *found;
}

}  // namespace

void AskToBuy(const std::string& productId, std::function<void(bool buys)> answer) {
    const Layout product = Product(productId);
    // The table's price is in hundredths: 499 shows as "$ 4.99".
    const Layout sheet{{"@use", "PaymentSheet"},
                       {"Sheet",
                        {{"Product", {{"@textId", product["_TitleName"]}}},
                         {"Price", {{"@text", fmt::format("$ {:.2f}", product["_Price"].get<double>() / 100)}}}}}};
    const auto layout = engine::ObjectTemplate("payment", sheet.dump()).layout;
    engine::Node& node = engine::Node::Make(layout, "PaymentSheet", engine::Scene::Kept());
    // Both buttons share this code; each handler keeps its own copy of buys and so gives its own
    // answer.
    for (const bool buys : {true, false})
        engine::Need<engine::Button>(node, buys ? "BtnBuy" : "BtnCancel").onClick +=
            engine::Callback<>(node, [&node, answer, buys] {
                node.Destroy();
                answer(buys);
            });
}

}  // namespace platform
