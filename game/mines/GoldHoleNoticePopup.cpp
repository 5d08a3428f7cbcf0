#include "data/Global.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Call;

// Tells who enters the game that what the mines made can be exchanged.
class GoldHoleNoticePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override { m_BtnOk.exButton->onClick += Call<&GoldHoleNoticePopup::OnJumpTo>(*this); }

private:
    void OnJumpTo() {
        ClosePopup();
        Global::playerData->isAutoOpenExchange = true;
        NetProxy::onPlayerMineQuery(QueryScene::OpenScreen);
    }

    CloseButton m_CloseBtn{*this, "CloseBtn"}, m_BtnCancel{*this, "BtnCancel"};
    engine::Bound<ExButton> m_BtnOk{*this, "BtnOk"};
};

COMPONENT(GoldHoleNoticePopup);

}  // namespace VX
