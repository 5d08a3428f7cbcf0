/*
 * Names the friend in its question and, on OK, sends the delete request and closes without waiting
 * for an answer. Cancel is a second close button, so it needs no handler here.
 */
#include "data/popups/FriendPopups.h"
#include "net/NetProxy.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// Asks whether a friend is really to be deleted.
class FriendsDeletePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override;
    void Start() override;

private:
    void Delete();

    engine::Bound<StaticLabel> m_TextContent{*this, "TextContent"};
    CloseButton m_CloseBtn{*this, "CloseBtn"}, m_BtnCancel{*this, "BtnCancel"};
    engine::Bound<ExButton> m_BtnOk{*this, "BtnOk"};
    Record<pb::PlayerSimpleInfo> playerSimpleInfo;
};

COMPONENT(FriendsDeletePopup);

void FriendsDeletePopup::SetParameter(const engine::Payload& parameter) {
    // The record must not be null: its name is read at once, and its id when OK is clicked.
    playerSimpleInfo = ParameterOf(PopupConst::FriendsDeletePopup, parameter);
    m_TextContent.staticLabel->SetParameter(playerSimpleInfo->playername());
}

void FriendsDeletePopup::Start() { m_BtnOk.exButton->onClick += engine::Call<&FriendsDeletePopup::Delete>(*this); }

void FriendsDeletePopup::Delete() {
    // The friend's row is not touched here; this only asks the server.
    NetProxy::ReqFriendsDelete(playerSimpleInfo->playerid());
    ClosePopup();
}

}  // namespace VX
