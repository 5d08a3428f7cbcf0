#pragma once
#include "core/ScreenName.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// One card on its own.
struct CardShowParam {
    int groupId = 0, index = 0;
    bool canShare = false;  // with the buttons to send and to ask for it
};

}  // namespace VX

namespace VX::PopupConst {

inline constexpr ScreenName<int> CardsPreviewPopup{"CardsPreviewPopup"};  // the group
inline constexpr ScreenName<Record<pb::STC_CARD_LOTTO_MSG>> CardsGachaRewardPopup{"CardsGachaRewardPopup"};
inline constexpr ScreenName<Record<pb::STC_CARD_PACKAGE_COMPLETE_MSG>> CardGroupRewardPopup{"CardGroupRewardPopup"};
inline constexpr ScreenName<CardShowParam> CardShowPopup{"CardShowPopup"};
inline constexpr ScreenName<> CardRecTotalPopup{"CardRecTotalPopup"};
inline constexpr ScreenName<Record<pb::CardRecycle>> CardRecyclePopup{"CardRecyclePopup"};
inline constexpr ScreenName<> BuyThemeCardsPopup{"BuyThemeCardsPopup"};
inline constexpr ScreenName<> CardsWindow{"CardsWindow"};

}  // namespace VX::PopupConst
