#include "data/CfgData.h"
#include "data/Global.h"
#include "game/village/VillagePicture.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// Every building stands at the top of the chapter: the only way is on to the next one, which a fire unveils.
class AlertNextTimesPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Start() override {
        m_next.exButton->onClick += engine::Call<&AlertNextTimesPopup::OnNext>(*this);
        const auto& completed = CfgData::CfgCivilization->Row(Global::playerData->CivilizationId);
        m_Content.staticLabel->SetParameter(CfgData::GetText(completed.civiName()));
        const auto& next = CfgData::CfgCivilization->Row(Global::playerData->CivilizationId + 1);
        Tool::LoadImage(*m_CardArtBg.rawImage, next.civiIconBg());
        ShowStill(next, *m_CardArtIcon.rawImage);
    }

private:
    void OnNext() {
        ClosePopup();
        NetProxy::ReqOpenNextCivilization();
    }

    engine::Bound<ExButton> m_next{*this, "next"};
    engine::Bound<StaticLabel> m_Content{*this, "Content"};
    engine::Bound<engine::RawImage> m_CardArtBg{*this, "CardArtBg"}, m_CardArtIcon{*this, "CardArtIcon"};
};

COMPONENT(AlertNextTimesPopup);

}  // namespace VX
