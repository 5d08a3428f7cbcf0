/*
 * Two popups that ask how to pay for an ad reward, on a common base that handles the ticket button
 * and the number of tickets owned. The asker's callback waits in the player data, and a popup
 * either takes it out and answers, takes it out and drops it, or leaves it there after sending the
 * cost request.
 */
#include "data/Global.h"
#include "data/popups/ShopPopups.h"
#include "net/NetProxy.h"
#include "services/IronSourceBridge.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// Offers to pay for an ad reward with tickets. Whoever asked waits in PlayerData::AdCardUseBack.
class AdTicketCostPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        commonParam = ParameterOf(PopupConst::CommonAdTicketCostPopup, parameter);
    }
    void Awake() override { ShowOpenEffect(); }
    void Start() override {
        m_BtnYes.exButton->onClick += Call<&AdTicketCostPopup::DoSure>(*this);
        m_TextNum.text->text = std::to_string(Global::playerData->AdCard);
    }

protected:
    virtual void DoSure() {
        NetProxy::ReqCostAdCard(commonParam.costNum, commonParam.sceneId, commonParam.adid);
        ClosePopup();
    }
    // Taking the callback also empties the slot, so one question can't be answered twice.
    static engine::Callback<AdTicketUseType> TakeAsker() {
        return std::exchange(Global::playerData->AdCardUseBack, {});
    }

    AdTicketParam commonParam;

private:
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_BtnYes{*this, "BtnYes"};
    Bound<engine::Text> m_TextNum{*this, "TextNum"};
};

}  // namespace

// A ticket or a video.
class CommonAdTicketCostPopup : public AdTicketCostPopup {
public:
    using AdTicketCostPopup::AdTicketCostPopup;
    void Start() override {
        AdTicketCostPopup::Start();
        m_BtnAds.exButton->onClick += Call<&CommonAdTicketCostPopup::DoNo>(*this);
    }

private:
    void DoSure() override {
        // For other scenes the base sends the cost request here and leaves the asker in its slot.
        if (commonParam.sceneId != ModuleId::Travel) return AdTicketCostPopup::DoSure();
        ClosePopup();
        TakeAsker()(AdTicketUseType::UseTicket);  // its own request pays
    }
    void DoNo() {
        ClosePopup();
        // The asker moves into the video's callback as that is built, so the slot is already empty
        // while the video runs. The callback is tied to the player data because this popup has
        // closed by then.
        IronSourceBridge::Instance().ShowRewardedVideo(
            {*Global::playerData, [asker = TakeAsker()] { asker(AdTicketUseType::WatchAds); }});
    }

    Bound<ExButton> m_BtnAds{*this, "BtnAds"};
};

COMPONENT(CommonAdTicketCostPopup);

// So many tickets, or nothing.
class TravelAdTicketCostPopup : public AdTicketCostPopup {
public:
    using AdTicketCostPopup::AdTicketCostPopup;
    void SetParameter(const engine::Payload& param) override {
        AdTicketCostPopup::SetParameter(param);
        // The text names the price, which is known only once the base has read the parameter.
        m_TextContent.staticLabel->SetParameter(commonParam.costNum);
    }
    void Start() override {
        AdTicketCostPopup::Start();
        m_BtnNo.exButton->onClick += {*this, [this] {
                                          ClosePopup();
                                          // The callback is dropped without a call, so a refusal
                                          // gives the asker no answer.
                                          TakeAsker();
                                      }};
    }

private:
    Bound<StaticLabel> m_TextContent{*this, "TextContent"};
    Bound<ExButton> m_BtnNo{*this, "BtnNo"};
};

COMPONENT(TravelAdTicketCostPopup);

}  // namespace VX
