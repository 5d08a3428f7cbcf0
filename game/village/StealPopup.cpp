/*
 * Runs a raid from the arrival of the holes to its result. A click only sends the hole's number to
 * the server; the answer comes as an event and starts Dig, which updates spades, holes and sum at
 * once and then waits for the animations. After the third dig it goes on to the pet, if that found
 * coins, and to the result. mPosList, mSpadesLeft and mTotalCoin carry the state from dig to dig,
 * and two flags keep clicks out during the arrival and after the end.
 */
#include <algorithm>
#include <array>
#include <vector>

#include "core/CoroutineRunner.h"
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/Villages.h"
#include "data/events/FightEvents.h"
#include "data/popups/FightPopups.h"
#include "engine/motion/Animation.h"
#include "engine/program/Log.h"
#include "game/village/VillageBuildings.h"
#include "game/village/VillagePicture.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/screens/UIManager.h"
#include "ui/sound/SoundConst.h"
#include "ui/sound/SoundManager.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Animation, engine::Bound, engine::Call, engine::Node, engine::Routine, engine::Seconds, engine::Text;

// The village of the richest rival, with four holes. The player digs in three of them, a pet perhaps in the last.
class StealPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;
    void OnMessage(std::string_view method, const std::string& text) override;

private:
    // The raid, in its order
    void ShowRival();
    void ShowChapter(int chapter);
    Routine Arrive();
    void OnStealAction(int posId);
    void StealSuccess(const Record<pb::STC_STEAL_DIG_MSG>& reply) { StartRoutine(Dig(reply)); }
    // Takes the record by value, so that the routine keeps it over its waits; a reference to the
    // event's could be gone by then.
    Routine Dig(Record<pb::STC_STEAL_DIG_MSG> reply);
    Routine PetDig(int64_t coins);
    Routine ShowResult(Record<pb::STC_STEAL_DIG_MSG> reply);
    Routine Close();

    // What a dig looks like
    void TakeSpades(int left);
    void CloseHoles(const pb::STC_STEAL_DIG_MSG& reply);
    Routine ShowFind(int posId, int64_t coins);
    Routine ShowCoins(int64_t coins);
    Routine ShowNothing();
    Animation& AddEffect(const Node& original, const Node& place);

    struct Hole : Bound<ExButton, Animation> {
        using Bound::Bound;
    };
    // Holes count from 1. A number out of range falls to the nearest hole, 0 to the first and 7 to
    // the fourth, so the array is never left.
    const Hole& HoleAt(int posId) const { return mHoleList[size_t(std::clamp(posId, 1, 4) - 1)]; }

    std::array<Hole, 4> mHoleList{
        {{*this, "StealTarget1"}, {*this, "StealTarget2"}, {*this, "StealTarget3"}, {*this, "StealTarget4"}}};
    std::array<Bound<Animation>, 3> m_Spades{{{*this, "spade1"}, {*this, "spade2"}, {*this, "spade3"}}};
    Bound<engine::RawImage> m_CityContainer{*this, "CityContainer"}, m_CityContainer_Icon{*this, "CityContainer_Icon"};
    Bound<> m_SkeNode{*this, "SkeNode"};
    Bound<VillageBuildings> m_VillageBuildings{*this, "VillageBuildings"};
    Bound<Animation> m_Top{*this, "Top"}, m_Bottom{*this, "Bottom"}, m_PlayerInfo_Node_01{*this, "PlayerInfo_Node_01"},
        m_Steal_Glow{*this, "Steal_Glow"}, m_Fx_StealTarget_NoCoins_01{*this, "Fx_StealTarget_NoCoins_01"};
    Bound<> m_PlayersTreasure{*this, "PlayersTreasure"}, m_TextTotalCoin{*this, "TextTotalCoin"};
    Bound<Text> m_TextPlayersTreasure{*this, "TextPlayersTreasure"}, m_TextBet{*this, "TextBet"},
        m_TextStealCoin{*this, "TextStealCoin"};
    Bound<engine::Image> m_PlayerIcon{*this, "PlayerInfoSelf/IconBG/Icon"}, m_HeadBox{*this, "HeadBox"};
    Bound<> m_Streamer{*this, "Fx_StealPopup_Top_Streamer_01"}, m_ImgPet{*this, "ImgPet"};
    Bound<StaticLabel> m_TextStealDesc{*this, "TextStealDesc"}, m_TextStealDesc1{*this, "TextStealDesc1"};
    Bound<ExButton> m_BtnSure{*this, "BtnSure"};
    Bound<> m_HoleEffectContainer{*this, "HoleEffectContainer"}, m_FxCoinEffNode{*this, "FxCoinEffNode"};
    Bound<> m_FxDigHole{*this, "FxDigHole"}, m_FxCoinSpray{*this, "FxCoinSpray"},
        m_StealRewardView{*this, "StealRewardView"};  // to be copied

    Record<pb::Richling> mRichling;
    std::vector<int> mPosList{1, 2, 3, 4};  // the holes not yet dug
    int64_t mTotalCoin = 0;                 // found by the player, for a bet of one
    // Counts the spades still shown. It only goes down, and TakeSpades alone changes it.
    int mSpadesLeft = int(m_Spades.size());
    // The first is set only during the arrival, not during a dig; the second from the start of the
    // result on.
    bool mIsPlayingStealAnim = false, mIsBattleEnd = false;
};

COMPONENT(StealPopup);

namespace {

// The server numbers the digs from 1, so a digid of 3 is the last.
constexpr int kDigs = 3;

// Plays a clip, its own one unless told otherwise, and waits for its end.
engine::Until Play(Animation& animation, const std::string& clip = {}) {
    const std::string played = clip.empty() ? animation.OwnClip() : clip;
    animation.Play(played);
    // The clip has started by now whether or not the caller waits; only co_await makes the caller
    // stay for its length.
    return Seconds(animation.Length(played));
}

// One after another. Each plays its own clip when it appears.
template <class Parts>
void ShowInTurn(const Parts& parts) {
    float delay = 0;
    for (const auto& part : parts) {
        // Only plans the appearances and returns at once: three spades come after 0, 0.2 and 0.4
        // seconds.
        CoroutineRunner::DelayCall(delay, {*part.node, [node = part.node] { node->SetActive(true); }});
        delay += 0.2f;
    }
}

void SetTexts(const Node& copies, const std::string& text) {
    // A text may consist of several Text parts below one node, and they have to say the same.
    for (auto* copy : copies.GetAll<Text>()) copy->text = text;
}

}  // namespace

void StealPopup::Start() {
    ShowRival();
    // Puts the holes in their places, so it has to come before Arrive shows them.
    ShowChapter(RivalChapter(Global::playerData->RaidTarget));
    StartRoutine(Arrive());
    for (int posId = 1; posId <= int(mHoleList.size()); ++posId)
        HoleAt(posId).exButton->onClick += {*this, [this, posId] { OnStealAction(posId); }};
    m_BtnSure.exButton->onClick += {*this, [this] { StartRoutine(Close()); }};
    EventManager::Listen(EventIds::Event_Steal_Success, Call<&StealPopup::StealSuccess>(*this));
}

void StealPopup::ShowRival() {
    const PlayerData& player = *Global::playerData;
    // An empty record stands in for a missing rival, so that ShowResult too can read mRichling
    // without a check.
    mRichling = player.RichlingData ? player.RichlingData : NewRecord<pb::Richling>();
    for (auto* label : m_PlayersTreasure.node->GetAll<StaticLabel>()) label->SetParameter(mRichling->playername());
    player.SetPlayerNameColor(m_TextPlayersTreasure.text, mRichling->vip());
    SetTexts(*m_TextTotalCoin.node, std::to_string(mRichling->totalcoin()));
    player.LoadOtherHeadImg(RECORD(mRichling, headimage), m_PlayerIcon.image);
    player.LoadHeadBox(m_HeadBox.image, mRichling->vip());
    m_TextBet.text->text = std::to_string(player.ResultBet);
}

void StealPopup::ShowChapter(int chapter) {
    const CfgCivilizationItem& row = CfgData::CfgCivilization->Row(chapter);
    ShowVillage(row, *m_CityContainer.rawImage, *m_CityContainer_Icon.rawImage, *m_SkeNode.node);
    // Without the rival's village the background and the holes are still set; only the buildings
    // are left out.
    if (const auto& village = Global::playerData->TargetCivilizationData)
        m_VillageBuildings.villageBuildings->Show(chapter, *village);
    const std::string places[] = {row.stealTargetPos1(), row.stealTargetPos2(), row.stealTargetPos3(),
                                  row.stealTargetPos4()};
    for (size_t i = 0; i < mHoleList.size(); ++i)
        mHoleList[i].node->transform.SetLocalPosition(Tool::Str2Vector3(places[i], '|'));
}

Routine StealPopup::Arrive() {
    mIsPlayingStealAnim = true;
    ShowInTurn(m_Spades);
    ShowInTurn(mHoleList);
    m_Top.animation->Play("Ani_StealPopup_Top_Start");
    // The spades and holes appear while this clip plays, and its length decides from when on a
    // click counts.
    co_await Play(*m_PlayerInfo_Node_01.animation);
    mIsPlayingStealAnim = false;
}

void StealPopup::OnStealAction(int posId) {
    // Ignores clicks during the arrival, after the end and on a hole already dug. The hole leaves
    // mPosList only with the server's answer.
    if (mIsPlayingStealAnim || mIsBattleEnd || std::ranges::find(mPosList, posId) == mPosList.end()) return;
    NetProxy::ReqStealCtrl(posId);
}

// From the server's answer to what was found, and after the last dig to the result. The next dig may begin
// meanwhile.
Routine StealPopup::Dig(Record<pb::STC_STEAL_DIG_MSG> reply) {
    constexpr int kCoins = 1;
    const int digId = reply->digid();
    // std::erase tells how many it removed: 1 for a hole still open here, 0 for one already marked
    // as dug.
    const bool isOpen = std::erase(mPosList, reply->posid()) > 0;
    if (!digId) {  // dug before, and the reply to that was lost
        // The answer has no dig number here, so the spades follow from the holes: with one of four
        // dug, three are open and two spades are left.
        if (isOpen) TakeSpades(int(mPosList.size()) - 1), CloseHoles(*reply);
        co_return;
    }
    // Only coins go into the sum; another kind of item leaves it as it is.
    if (reply->digitem().type() == kCoins) mTotalCoin += reply->digitem().value();
    if (digId >= kDigs) Global::playerData->UpdateKingPlayer(RECORD(reply, richling));
    // The first dig leaves two spades, the third none.
    TakeSpades(kDigs - digId);
    CloseHoles(*reply);
    // Spades, holes and sum are up to date before this first wait, so an answer that comes
    // meanwhile finds them right.
    co_await ShowFind(reply->posid(), reply->digitem().value());
    if (digId < kDigs) co_return;
    if (reply->raidpetcoin() != 0) co_await PetDig(reply->raidpetcoin());
    co_await ShowResult(reply);
}

// Its coins are not part of the sum that the screen shows.
Routine StealPopup::PetDig(int64_t coins) {
    constexpr int kRaidPet = 1;
    // The pet's own popup covers the raid; its dig starts once that has closed.
    co_await UIManager::ShowUntilClosed(PopupConst::AttackElfAnimationPopup, kRaidPet);
    // The effects lie in a container of their own and take only the position from a hole, so they
    // show although the holes are hidden.
    for (const Hole& hole : mHoleList) hole.node->SetActive(false);
    // The first hole left: after 1, 2 and 4 this is 3. It isn't waited for to its end; the result
    // begins a second later, while the find still plays.
    if (!mPosList.empty()) StartRoutine(ShowFind(mPosList.front(), coins));
    co_await Seconds(1);
}

Routine StealPopup::ShowResult(Record<pb::STC_STEAL_DIG_MSG> reply) {
    // The server's sums are for a bet of one: 500 coins at a bet of 3 show as 1500.
    const auto amount = [&reply](int64_t coins) { return GameUtils::ConvertNumberToString(coins * reply->bet()); };
    SoundManager::PlayFx(SoundConst::RaidEnd);
    // Set before the first wait, so that no click gets through while the top part leaves.
    mIsBattleEnd = true;
    Tool::FixEffectDepth(*m_Streamer.node, GetBaseOrderId());
    m_Streamer.node->SetActive(true);
    const std::string clip = "Ani_StealPopup_Top_End";
    m_Top.animation->Play(clip);
    // The top is switched off a tenth of a second before its clip ends, and the bottom part takes
    // over.
    co_await Seconds(m_Top.animation->Length(clip) - 0.1);

    m_Top.node->SetActive(false);
    m_Bottom.node->SetActive(true);
    m_ImgPet.node->SetActive(false);
    m_TextStealDesc.staticLabel->SetParameter(mRichling->playername());
    // The pet's share is a second part with a plus sign, and stays empty if it found nothing.
    m_TextStealDesc1.staticLabel->SetParameter(amount(reply->totalcoin()),
                                               reply->raidpetcoin() < 1 ? "" : "+" + amount(reply->raidpetcoin()));
}

Routine StealPopup::Close() {
    // A second click during the clip would start this routine again.
    m_BtnSure.exButton->interactable = false;
    co_await Play(*m_Bottom.animation, "Ani_StealPopup_BottomDown_End");
    ClosePopup();  // ends the spin
}

void StealPopup::TakeSpades(int left) {
    // Spades go from the last to the first: with three shown and two to be left, index 2 plays its
    // clip. If as many or fewer are shown already, nothing happens, so a repeated call does no
    // harm.
    while (mSpadesLeft > std::max(left, 0))
        m_Spades[size_t(--mSpadesLeft)].animation->Play("Ani_StealPopup_DownThreSpade_End");
}

void StealPopup::CloseHoles(const pb::STC_STEAL_DIG_MSG& reply) {
    // After the last dig no hole can be clicked any more, but if the pet is still to dig they stay
    // visible, and PetDig hides them later.
    const bool last = reply.digid() >= kDigs, hide = last && reply.raidpetcoin() < 1;
    for (const Hole& hole : mHoleList) {
        if (last) hole.exButton->interactable = false;
        if (hide) hole.node->SetActive(false);
    }
    const Hole& dug = HoleAt(reply.posid());
    dug.exButton->interactable = false;
    dug.animation->Play("Ani_StealTarget_End");
}

Routine StealPopup::ShowFind(int posId, int64_t coins) {
    const Node& hole = *HoleAt(posId).node;
    SoundManager::PlayFx(SoundConst::Dig);
    // The sound of the outcome has to wait until the digging is over, or it would give the find
    // away.
    co_await Play(AddEffect(*m_FxDigHole.node, hole));
    SoundManager::PlayFx(coins > 0 ? SoundConst::DigCoins : SoundConst::DigNothing);
    if (coins > 0) {
        AddEffect(*m_FxCoinSpray.node, hole);
        co_await Seconds(0.8);
    }
    co_await (coins != 0 ? ShowCoins(coins) : ShowNothing());
}

Routine StealPopup::ShowCoins(int64_t coins) {
    // Each find gets its own copy, as the next dig may begin while this one is still in the air.
    Node& reward = Node::Copy(*m_StealRewardView.node, *m_FxCoinEffNode.node);
    Tool::ResetLocalTrans(reward);
    SetTexts(reward, GameUtils::ConvertNumberToString(coins));
    reward.SetActive(true);
    co_await Seconds(0.9);
    reward.Destroy();
    // The total moves only once the reward has been seen. It is read at this moment, so it may
    // already hold the coins of a dig answered meanwhile.
    m_TextStealCoin.text->text = GameUtils::ConvertNumberToString(mTotalCoin);
    m_Steal_Glow.animation->Play();
    // Dig waits for this as well, so the result doesn't cut off the glow after the last find.
    co_await Seconds(0.5);
}

Routine StealPopup::ShowNothing() {
    Animation& nothing = *m_Fx_StealTarget_NoCoins_01.animation;
    nothing.node.SetActive(true);
    co_await Play(nothing);
    co_await Seconds(0.2);
    // There is a single node for this, not a copy, so it is switched off again for the next empty
    // hole.
    nothing.node.SetActive(false);
    co_await Seconds(0.3);
}

Animation& StealPopup::AddEffect(const Node& original, const Node& place) {
    Node& effect = Node::Copy(original, *m_HoleEffectContainer.node);
    Tool::FixEffectDepth(effect, GetBaseOrderId());
    Tool::ResetLocalTrans(effect);
    // Has to follow the reset, which would otherwise undo the position. It is a world position, as
    // the hole and the container have different parents.
    effect.transform.SetPosition(place.transform.Position());
    effect.SetActive(true);
    return *effect.Get<Animation>();
}

// For whoever arranges a new chapter's village: shows it, and tells where its holes are.
void StealPopup::OnMessage(std::string_view method, const std::string& text) {
    // The text is the number of the chapter to show; std::atoi makes 0 of one that isn't a number.
    if (method == "Test") ShowChapter(std::atoi(text.c_str()));
    if (method == "PrintCfgParam")
        engine::Log::Error("{}  {}  {}  {}", PlaceText(*mHoleList[0].node), PlaceText(*mHoleList[1].node),
                           PlaceText(*mHoleList[2].node), PlaceText(*mHoleList[3].node));
}

}  // namespace VX
