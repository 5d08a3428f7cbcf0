/*
 * Declares the tables for the shop, gifts, subscriptions, discounts, growth plans and the
 * carnival. Rows are read by column name, not by position, so the order of columns here needn't
 * match the file. The declared type must match, though: a number in quotes is refused for an int
 * column.
 */
#pragma once
#include "data/tables/Table.h"

namespace VX {

// price: in cents
TABLE(CfgShop, (int, id), (string, name), (string, googleProductId), (string, iosProductId), (int, itemType),
      (int, itemId), (int, itemCount), (int, costType), (int, price), (int, diamondValue), (int, rebates),
      (int, buyLimit), (int, sortValue), (int, isShow), (int, openLevel), (int, percent), (int, adCard), (string, icon),
      (string, titleBg), (string, titleName), (string, itemName), (string, itemColor), (string, itemLineColor),
      (int, isHot));

TABLE(CfgShopGift, (int, id), (int, shopId), (int, giftType), (int, triggerMinValue), (int, triggerMaxValue),
      (string, triggerDate), (int, duration), (int, buyLimit), (int, percent), (string, btnIcon), (string, bg));

TABLE(CfgSubscribe, (int, id), (string, name), (int, shopId), (int, day), (int, drop));

// The key in the file is _Dicount, made from the name as it is spelled here. Renaming one without
// the other makes loading fail.
TABLE(CfgUndineShop, (int, id), (string, desc), (int, activityId), (int, buyCount), (int, giftId), (int, giftType),
      (string, icon), (int, dicount), (string, giftName), (string, buffInfo));

TABLE(CfgMiaoSha, (int, id), (string, desc), (int, shopId), (int, inventory), (int, buyLimit), (int, shopId2),
      (int, inventory2), (int, buyLimit2));

TABLE(CfgShopDiscount, (int, id), (int, activityId), (int, levelMin), (int, levelMax), (int, earning));

TABLE(CfgGrowthPlan, (int, id), (int, condition), (int, value), (int, shopId), (string, title), (string, bg),
      (string, rate));

TABLE(CfgGrowthPlanAward, (int, id), (int, packId), (int, condition), (int, value), (int, freeDropId),
      (int, extraDropId));

// shopId is a text here but an int in the tables above, so the file has to put it in quotes. The
// same goes for rebate, which is an int in CfgShop.
TABLE(CfgCarnival, (int, id), (string, shopId), (string, titleDes), (string, rebate), (string, titleIcon),
      (string, info), (string, btnIcon), (string, helpInfo));

TABLE(CfgCarnivalAward, (int, id), (string, desc), (int, carnivalId), (int, score), (int, dropFree), (int, dropPay),
      (int, index), (int, step), (string, titleDes), (string, rebate));

TABLE(CfgCarnivalScore, (int, id), (int, carnivalId), (int, taskId), (int, score));

}  // namespace VX
