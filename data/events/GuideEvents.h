/*
 * Declares the signals that mark steps of the guide. The first brings an int, the others bring
 * nothing, so a listener knows the step by the event alone.
 */
#pragma once
#include "core/EventId.h"

namespace VX::EventIds {

// The others have no sender: NewPlayerGuide leads from step to step.
inline constexpr EventId<int> MysteryGuide{180020};  // the step over
inline constexpr EventId<> GuideTower{180021};
// The numbers around 20004 are spread over several headers: 20002 is ChangeName, 20006 is
// ShowRanActBox and 20008 is RefreshNews.
inline constexpr EventId<> ShowFind1{20004};
inline constexpr EventId<> OverFind1{20007};
inline constexpr EventId<> ShowHome2{20005};
inline constexpr EventId<> OverHome3{20003};
inline constexpr EventId<> ShowBet1{21000};
inline constexpr EventId<> ShowBet2{21001};
inline constexpr EventId<> OverBet1{21002};
inline constexpr EventId<> ShowTask1{100001};
inline constexpr EventId<> ShowFriend1{100002};
inline constexpr EventId<> ShowPetGuide{100003};
inline constexpr EventId<> ShowPetGuide2{100004};
// 100005 is taken by HideSpinBtnFinger among the slot events, hence the gap.
inline constexpr EventId<> ShowGuideSteal2{100006};
inline constexpr EventId<> ShowGuideSteal3{100007};
inline constexpr EventId<> ShowGuideTask3{100008};
inline constexpr EventId<> ShowGuideBind{100009};
inline constexpr EventId<> ShowGuideOneKey1{100010};
inline constexpr EventId<> ShowGuideOneKey2{100011};
// The digit in a name doesn't follow the number.
inline constexpr EventId<> ShowGuideOneKey4{100012};
inline constexpr EventId<> ShowGuideTech2{100013};
inline constexpr EventId<> ShowGuideGoldHole4{100014};
inline constexpr EventId<> ShowGuideGoldHole5{100015};
inline constexpr EventId<> ShowGuideGoldHole7{100016};
inline constexpr EventId<> ShowGuideGoldHole8{100017};
// Its number continues those of the three events below, 190001 to 190003.
inline constexpr EventId<> ShowGuide22{190004};
inline constexpr EventId<> OneGoldHole1{190001};
inline constexpr EventId<> OneGoldHoleExchange{190002};
inline constexpr EventId<> OneGoldHoleExchangeOver{190003};

}  // namespace VX::EventIds
