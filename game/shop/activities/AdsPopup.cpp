/*
 * Lists the rewards for watching videos, a row for each advertisement in the player data. A press
 * on a row goes through the ticket check, which hands back how the player pays, and only then is
 * the reward requested. The rows change when the update event makes the popup fill its list again.
 */
#include <fmt/core.h>

#include "core/EventManager.h"
#include "data/Global.h"
#include "data/events/ShopEvents.h"
#include "engine/widgets/Slider.h"
#include "game/quests/QuestItemInfo.h"
#include "net/NetProxy.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/ShowProgress.h"

namespace VX {

using engine::Bound, engine::Call;

namespace {

// A reward for watching videos, so many times.
class AdsItem : public engine::Component {
public:
    using Component::Component;
    // Added once here, while SetData may run again for the same row; the handler reads the data at
    // the time of the press.
    void Start() override { m_BtnCollect.exButton->onClick += Call<&AdsItem::OnCollectReward>(*this); }
    void SetData(const Record<pb::Advertisement>& ad);

private:
    void OnCollectReward();

    Record<pb::Advertisement> data;
    Bound<engine::Slider> m_Progress{*this, "Progress"};
    Bound<engine::Text> m_TextProgress{*this, "TextProgress"};
    Bound<ExButton> m_BtnCollect{*this, "BtnCollect"};
    Bound<> m_ImgComplete{*this, "ImgComplete"};
    Bound<QuestItemInfo> m_QuestItemInfo{*this, "QuestItemInfo"};
};

COMPONENT(AdsItem);

void AdsItem::SetData(const Record<pb::Advertisement>& ad) {
    data = ad;
    ShowProgress(*m_Progress.slider, *m_TextProgress.text, ad->value(), ad->maxvalue());
    if (const auto reward = RECORD(ad, item)) m_QuestItemInfo.questItemInfo->SetData(reward);
    // The button and the mark exclude each other: at 3 of 5 the button shows, at 5 of 5 the mark.
    m_BtnCollect.node->SetActive(ad->value() < ad->maxvalue());
    m_ImgComplete.node->SetActive(ad->value() >= ad->maxvalue());
}

void AdsItem::OnCollectReward() {
    // The list may be made anew while the video runs.
    const auto claim = [id = data->id()](AdTicketUseType paid) { NetProxy::ReqAdvertisementReward(id, paid); };
    // Tied to the player data and holding only the id, the claim doesn't depend on this row still
    // being there when the payment is settled.
    Global::playerData->CheckAdCard({.costNum = 1, .sceneId = ModuleId::FreeAds, .adid = 0},
                                    {*Global::playerData, claim});
}

}  // namespace

// What the player can have for watching videos.
class AdsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override {
        EventManager::Listen(EventIds::Event_Update_AdsData, Call<&AdsPopup::UpdateItems>(*this));
        UpdateItems();
    }

private:
    void UpdateItems() { m_AdsItems.Fill(LIST(Global::playerData->mAdsData, advertisements), &AdsItem::SetData); }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    RowList<AdsItem> m_AdsItems{*this, "AdsItem", "Content"};
};

COMPONENT(AdsPopup);

}  // namespace VX
