/*
 * Lets the player pick a built-in picture and sends the choice only on confirmation. The pick
 * lives in Global::playerData->RoleHeadChoiceId, which the items and the popup share. A click on
 * an item writes its id there and broadcasts ChoiceHeadIcon; every item listens and compares
 * again, so the old tick goes out as the new one appears. Confirm sends the id, while Cancel
 * resets the choice from the current picture.
 */
#include "core/EventManager.h"
#include "core/ResNameConst.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/PresentationTables.h"
#include "net/NetProxy.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

// A built-in picture to choose.
class RoleHeadItem : public engine::Component {
public:
    using Component::Component;
    // Call it once for each item, as it adds a click handler and a listener. CurId has to be set
    // before Refresh compares it.
    void SetData(const CfgRoleHeadIconItem& row) {
        CurId = row.id();
        Tool::LoadImage(*m_Icon.image, ResNameConst::BaseHeadName + row.icon());
        Refresh();
        m_PlayerInfoSelf.exButton->onClick += engine::Call<&RoleHeadItem::ChoiceIcon>(*this);
        EventManager::Listen(EventIds::ChoiceHeadIcon, engine::Call<&RoleHeadItem::Refresh>(*this));
    }

private:
    void Refresh() { m_ImgChoice.node->SetActive(CurId == Global::playerData->RoleHeadChoiceId); }
    void ChoiceIcon() {
        // Written before the broadcast, because the listeners read it there.
        Global::playerData->RoleHeadChoiceId = CurId;
        EventManager::Broadcast(EventIds::ChoiceHeadIcon);
    }

    int CurId = 0;
    engine::Bound<ExButton> m_PlayerInfoSelf{*this, "PlayerInfoSelf"};
    engine::Bound<engine::Image> m_Icon{*this, "Icon"};
    engine::Bound<> m_ImgChoice{*this, "ImgChoice"};
};

COMPONENT(RoleHeadItem);

}  // namespace

// The built-in pictures, one of which the player wears.
class RoleHeadChoicePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override {
        m_CloseBtn.exButton->onClick += engine::Call<&RoleHeadChoicePopup::Cancel>(*this);
        m_BtnSure.exButton->onClick += engine::Call<&RoleHeadChoicePopup::Confirm>(*this);
        for (const auto& row : CfgData::CfgRoleHeadIcon->items())
            AddCell<RoleHeadItem>(*m_RoleHeadItem.node, *m_Content.node).SetData(row);
        // Shown only when the table has no pictures at all.
        m_TetNoSmelt.node->SetActive(CfgData::CfgRoleHeadIcon->items().empty());
    }

private:
    void Confirm() {
        const int choice = Global::playerData->RoleHeadChoiceId;
        // -1 means that no built-in picture is chosen, so there is nothing to send and the popup
        // stays open.
        if (choice == -1) return;
        const auto image = NewRecord<pb::HeadImage>();
        image->set_type(1);
        // The id travels as decimal text in the url field: choice 7 becomes \"7\".
        image->set_headurl(std::to_string(choice));
        ClosePopup();
        NetProxy::ReqSetHeadImage(image);
    }
    void Cancel() {  // the tick goes back to the picture that the player wears
        Global::playerData->UpdateHeadImg(Global::playerData->HeadImage);
        ClosePopup();
    }

    engine::Bound<> m_Content{*this, "Content"}, m_RoleHeadItem{*this, "RoleHeadItem"},
        m_TetNoSmelt{*this, "TetNoSmelt"};
    // The close button is a plain ExButton here, so that pressing it runs Cancel and not just the
    // closing.
    engine::Bound<ExButton> m_BtnSure{*this, "BtnSure"}, m_CloseBtn{*this, "CloseBtn"};
};

COMPONENT(RoleHeadChoicePopup);

}  // namespace VX
