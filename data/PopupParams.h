#pragma once
// What popups are opened with, where it is more than a record or a number.
#include <string>
#include <variant>

#include "data/AdTicket.h"
#include "engine/assets/Asset.h"
#include "engine/scene/Node.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A question with an OK button and perhaps a Cancel button. Empty texts stand for the usual ones.
struct MessageTipBoxParameter {
    enum BtnType { OK, OKAndCancel };
    enum class Click { OK, Cancel };
    BtnType SelBtnType = OK;
    std::string Title, Context, BtnOkName, BtnCancelName;
    engine::Callback<Click> OnClickCallback;
};

// A text with one action behind its OK button.
struct SureParam {
    engine::Callback<> action;
    std::string contentStr;
    bool isCallbackAndClose = false;  // OK closes the box too
};

// What flies to its counter, beside the items 1 to 3.
struct RewardEffectType {
    enum { Coin = 1'000'000, Leaf = 2'000'000 };
};

// What a tip is about.
struct ToolTip {
    enum Kind { None, Tech, Card, Item } kind = None;
    int id = 0;
};

// Why a village is entered.
enum class EnterCivilizationType { Self, Attack, Revenge, Steal, Watch };

// Why the player is asked for a name.
enum class ChangeNickNameType { ChangeNickname, CreateNickname };

// The floor of the challenge tower to fight for, and what is behind it.
struct TowerFight {
    int layer = 0;
    std::shared_ptr<const engine::Texture> texture;
};

// One card on its own.
struct CardShowParam {
    int groupId = 0, index = 0;
    bool canShare = false;  // with the buttons to send and to ask for it
};

// A set of cards to choose from for a friend.
struct SendCardParam {
    int64_t playerId = 0;
    int groupId = 0;
};

// What the roulette of the tech adventure brought beside rewards.
using SpecialItem = std::variant<Record<pb::Technology>, Record<pb::TechnologyEvent>>;

// What the tech adventure has opened: an area, or a zone of the area where the player is.
struct UnlockedPlace {
    int areaId = 0, zoneId = 0;
};

// The zone whose progress to show, and its box on the map.
struct ZoneProgressParam {
    int zoneId = 0;
    engine::Ref<engine::Node> box;
};

// A member of a union. One of the player's own can be sent away by its leader.
struct UnionMemberParam {
    Record<pb::PlayerSimpleInfo> info;
    bool IsMineUnion = false;
};

// A set of cards to choose from for an ask.
struct AskCardParam {
    int groupId = 0;
    engine::Callback<int> onChosen;  // with the card
};

// Which step of the new-player guide to show.
struct GuideParam {
    int guideType = 0;
    engine::Ref<engine::Node> button;   // to press
    engine::Ref<engine::Node> subject;  // to explain
};

}  // namespace VX
