/*
 * Shows how many coins the village makes and has ready, and sends the player's choices to the
 * server. No button changes the numbers itself: setData writes them when the popup opens and again
 * at each of the two coin events. Update only moves the countdown of a running boost.
 */
#include "core/EventManager.h"
#include "core/GameUtils.h"
#include "data/CfgData.h"
#include "data/CoinSpeed.h"
#include "data/Global.h"
#include "data/GlobalParam.h"
#include "data/events/VillageEvents.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call, engine::Text;

// The coins that the village makes by itself: to collect, and to have more of for a while, for diamonds or a video.
class GoldProductPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override;
    void Update() override;

private:
    // Goes to the server with ReqPromoteGoin, so the numbers have to stay as they are.
    enum Payment { Video = 1, Diamonds = 2 };

    void setData();
    void OnVideo();
    void OnOk();

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnDiamond{*this, "BtnDiamond"}, m_BtnVideo{*this, "BtnVideo"}, m_BtnOk{*this, "BtnOk"};
    Bound<Text> m_TxtDiamond{*this, "TxtDiamond"}, m_TxtProduce{*this, "TxtProduce"}, m_TxtValue{*this, "TxtValue"},
        m_TxtDesVideo{*this, "TxtDesVideo"}, m_TxtDesDia{*this, "TxtDesDia"}, m_TxtHotTime{*this, "TxtHotTime"};
    Bound<> m_ImgHotTime{*this, "ImgHotTime"};
};

COMPONENT(GoldProductPopup);

void GoldProductPopup::Start() {
    ShowOpenEffect();
    m_BtnDiamond.exButton->onClick += {*this, [] { NetProxy::ReqPromoteGoin(Diamonds); }};
    m_BtnVideo.exButton->onClick += Call<&GoldProductPopup::OnVideo>(*this);
    m_BtnOk.exButton->onClick += Call<&GoldProductPopup::OnOk>(*this);
    // The first fill comes from the data at hand; the events below repeat it when that data
    // changes.
    setData();
    EventManager::Listen(EventIds::AddVipCoin, Call<&GoldProductPopup::setData>(*this));
    EventManager::Listen(EventIds::RefreshVipCoin, Call<&GoldProductPopup::setData>(*this));
}

void GoldProductPopup::setData() {
    const auto& village = Global::playerData->CivilizationData;
    // Until the village's data is there, the texts stay as they are.
    if (!village) return;
    m_TxtDiamond.text->text = CfgData::GetParam(GlobalParam::CoinBoostPrice);
    m_ImgHotTime.node->SetActive(village->speedvipcoin() > 0);
    m_TxtProduce.text->text = CfgData::GetText("attr_coin_speed_text", CoinSpeed(*village));
    m_TxtValue.text->text = GameUtils::GetFormatAmountString(village->collectcoin());

    // The parameter is in seconds and the text takes whole minutes: 3600 gives 60, and a rest
    // below a minute is dropped.
    const std::string boost =
        CfgData::GetText("zhuye_baoxiang_1hshouyijiacheng", CfgData::GetParamInt(GlobalParam::CoinBoostSeconds) / 60);
    m_TxtDesDia.text->text = boost;
    m_TxtDesVideo.text->text = fmt::format("{} ({}/{})", boost, village->watchadtimes(), village->watchadmaxtimes());
    // The count is of videos still to be watched, so at 0 the button goes off.
    m_BtnVideo.exButton->SetEnable(village->watchadtimes() > 0);
}

void GoldProductPopup::Update() {
    const auto& village = Global::playerData->CivilizationData;
    // Whether the countdown can be seen is decided in setData; here it is only kept up to date
    // while a boost runs.
    if (village && village->speedvipcoin() > 0)
        m_TxtHotTime.text->text = GameUtils::GetTimerString(village->vipcoincdtimems(), true);
}

void GoldProductPopup::OnVideo() {
    // The request goes out only from the callback, once the ticket or video has been dealt with,
    // and not at the click.
    const AdTicketParam offer{.costNum = 1, .sceneId = ModuleId::OfflineGoldSpeed};
    const auto boost = [](AdTicketUseType) { NetProxy::ReqPromoteGoin(Video); };
    Global::playerData->CheckAdCard(offer, {*Global::playerData, boost});  // counts even if this has closed
}

void GoldProductPopup::OnOk() {
    ClosePopup();
    NetProxy::ReqBuildingRewardCollect();
}

}  // namespace VX
