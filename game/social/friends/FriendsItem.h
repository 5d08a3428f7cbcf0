/*
 * Declares the row that the friends feature's lists share, with one setter for each kind of list.
 * A row has one layout holding the parts for all kinds, and the type given by the setter decides
 * which are shown. A setter must have run before a click can be handled, since the handlers read
 * the stored player.
 */
#pragma once
#include "engine/scene/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A player in one of the friends feature's lists, with what can be done there.
class FriendsItem : public engine::Component {
public:
    // Picks the parts that InitView shows. SearchData and RecommendData share the stranger part
    // and differ in name only within this class.
    enum FriendsItemType {
        None,
        FriendData,
        SearchData,
        RecommendData,
        SendData,
        CollectCardData,
        RequestData,
        SendCardToFri,
        AskCard,
    };

    using Component::Component;
    void Start() override;

    // Virtual so that a derived row can add to it; an override should call this one, which stores
    // the player.
    virtual void SetFriendData(const Record<pb::Friend>& data);
    void SetSearchData(const Record<pb::PlayerSimpleInfo>& info) { SetPlayer(SearchData, info); }
    void SetRecommendData(const Record<pb::PlayerSimpleInfo>& info) { SetPlayer(RecommendData, info); }
    void SetSendData(const Record<pb::Friend>& data) { SetPlayer(SendData, RECORD(data, info)); }
    void SetCollectData(const Record<pb::Card>& sent, const Record<pb::PlayerSimpleInfo>& sender);
    void SetRequestData(const Record<pb::PlayerSimpleInfo>& info) { SetPlayer(RequestData, info); }
    void SetSendCardToFriData(const Record<pb::Friend>& data) { SetPlayer(SendCardToFri, RECORD(data, info)); }
    void SetFriendAskCardData(const Record<pb::PlayerSimpleInfo>& info);

private:
    // Takes the record by value because a null one is swapped for an empty one inside.
    void SetPlayer(FriendsItemType type, Record<pb::PlayerSimpleInfo> info);
    void InitView();
    void InitFriendState();
    void UpdateFriendState(const Record<pb::PlayerSimpleInfo>& info);
    void Choose();
    // The pointer belongs to the model or to the stored record, so it should be fetched anew after
    // each wait.
    const pb::AskCard* Ask() const;
    engine::Routine CountdownTime();
    void DonateCard();
    // Only such rows follow changes of the friend state after they are filled.
    bool IsStranger() const { return mFriendsItemType == SearchData || mFriendsItemType == RecommendData; }

    engine::Bound<engine::Image> m_Icon{*this, "Icon"}, m_HeadBox{*this, "HeadBox"};
    engine::Bound<engine::Text> m_NameText{*this, "NameText"}, m_TextId{*this, "TextId"},
        m_TextStarNum{*this, "TextStarNum"}, m_TextOnlineStatus{*this, "TextOnlineStatus"},
        m_TextFriendTips{*this, "TextFriendTips"}, m_TextCardTips{*this, "TextCardTips"},
        m_TextLastTime{*this, "TextLastTime"};
    engine::Bound<> m_StarGo{*this, "StarGo"}, m_TextFriend_Bg{*this, "TextFriend_Bg"}, m_ImgChoice{*this, "ImgChoice"};
    engine::Bound<ExButton> m_PlayerInfoSelf{*this, "PlayerInfoSelf"}, m_BtnSend{*this, "BtnSend"},
        m_BtnCollect{*this, "BtnCollect"}, m_BtnAdd{*this, "BtnAdd"}, m_BtnAgree{*this, "BtnAgree"},
        m_BtnRefuse{*this, "BtnRefuse"}, m_BtnSendCard{*this, "BtnSendCard"}, m_BtnCollectCard{*this, "BtnCollectCard"},
        m_BtnChoice{*this, "BtnChoice"}, m_BtnAskCard{*this, "BtnAskCard"};
    // What only some lists show
    engine::Bound<> m_FriendData{*this, "FriendData"}, m_StrangerData{*this, "StrangerData"},
        m_RequestData{*this, "RequestData"}, m_AskCard{*this, "AskCard"};

    // None until the first setter runs.
    FriendsItemType mFriendsItemType = None;
    // Null until a setter runs, and not null after it, as SetPlayer puts an empty record in place
    // of a missing one.
    Record<pb::PlayerSimpleInfo> playerSimpleInfo;
    // Set by SetCollectData alone, so it may be null or left from earlier in other kinds of row.
    Record<pb::Card> card;  // sent by the player
};

}  // namespace VX
