#pragma once
#include <string>

#include "data/CfgData.h"
#include "data/tables/ShopTables.h"
#include "protocol/Protocol.h"

namespace VX {

// Pays for an offer of CfgShop in the phone's store. The server hears of it from there, and pushes the goods.
void Pay(int shopId);

// What keeps an offer from being bought once its time is over, for ExButton::SetObstacle.
std::string OverText(int64_t leftMs);

// Card boxes are paid with coins.
void BuyCardBox(const CfgShopItem& offer);

std::string PriceText(int64_t cents);              // $ 4.99
std::string ShortPriceText(int64_t cents);         // $4.99, but $5
std::string PriceText(const pb::ShopItem& offer);  // in what it is paid with

}  // namespace VX
