/*
 * Edits the name, notice, icon and level limit of a union and sends them as a creation or as a
 * change. m_EditUnion decides which: null means a new union, and this choice runs through the
 * titles, the starting values and the final request. Start hooks up the buttons, builds the icons
 * and then fills the fields. The icon and the level are kept in mIcon and mNeedLv, while name and
 * notice are read from the inputs only when CreatOrEdit runs.
 */
#include <map>

#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/popups/UnionPopups.h"
#include "engine/base/Random.h"
#include "engine/base/Utf8.h"
#include "engine/widgets/InputField.h"
#include "net/NetProxy.h"
#include "ui/boxes/ToastManager.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Call;

// Founds a union, or changes the player's own.
class CreateUnionPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void SetParameter(const engine::Payload& parameter) override {
        m_EditUnion = ParameterOf(PopupConst::CreateUnionPopup, parameter);
    }
    void Start() override;

private:
    static constexpr const char* unionnIconNames[] = {"huiqi_1", "huiqi_2", "huiqi_3", "huiqi_4", "huiqi_5", "huiqi_6"};
    // Each press moves the limit by this much, starting from whatever the union has, so the limit
    // need not be a multiple of it.
    static constexpr int kNeedLvStep = 10;

    void SetIcon(const std::string& name);
    void AddIcons();
    void SetNeedLv(int level);
    void LowerNeedLv() { SetNeedLv(mNeedLv - kNeedLvStep); }
    void RaiseNeedLv() { SetNeedLv(mNeedLv + kNeedLvStep); }
    void CreatOrEdit();

    Bound<engine::Text> m_TextTitle{*this, "TextTitle"}, m_NeedLvTex{*this, "NeedLvTex"},
        m_NeedDiamondText{*this, "NeedDiamondText"};
    Bound<engine::InputField> m_UnioInput{*this, "UnioInput"},
        m_UnionDescribeInputField{*this, "UnionDescribeInputField"};
    Bound<engine::Image, ExButton> m_SeleIconBtn{*this, "SeleIconBtn"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ExButton> m_NeedLv_L{*this, "NeedLv_L"}, m_NeedLv_R{*this, "NeedLv_R"},
        m_CreatOrEditBtn{*this, "CreatOrEditBtn"};
    Bound<> m_Diamond{*this, "Diamond"}, m_BtnDescri{*this, "BtnDescri"};
    // The icons to choose from, which stay open until what lies behind them is pressed
    Bound<> m_SelectUnionIcon{*this, "SelectUnionIcon"}, m_Icons{*this, "Icons"},
        m_SelectUnionIconItem{*this, "SelectUnionIconItem"};
    Bound<ExButton> m_Mask{*this, "IconsMask"};

    Record<pb::Guild> m_EditUnion;  // null: a new one
    std::string mIcon;
    // Node of the tick for each icon name, filled by AddIcons and switched by SetIcon.
    std::map<std::string, engine::Node*> mMarks;  // of the chosen one
    int mNeedLv = 0;
};

COMPONENT(CreateUnionPopup);

void CreateUnionPopup::Start() {
    m_NeedLv_L.exButton->onClick += Call<&CreateUnionPopup::LowerNeedLv>(*this);
    m_NeedLv_R.exButton->onClick += Call<&CreateUnionPopup::RaiseNeedLv>(*this);
    m_CreatOrEditBtn.exButton->onClick += Call<&CreateUnionPopup::CreatOrEdit>(*this);
    m_SeleIconBtn.exButton->onClick += {*this, [this] { m_SelectUnionIcon.node->SetActive(true); }};
    m_Mask.exButton->onClick += {*this, [this] { m_SelectUnionIcon.node->SetActive(false); }};
    // Has to precede SetIcon below, which can only set the ticks that are already in mMarks.
    AddIcons();

    const bool isNew = !m_EditUnion;
    m_TextTitle.text->text = CfgData::GetText(isNew ? "gonghui_chuangjiangongui" : "gonghui_bianjigonghui");
    m_NeedDiamondText.text->text = std::to_string(CfgData::GetCreatUnionNeedDiamond());
    m_Diamond.node->SetActive(isNew);
    m_BtnDescri.node->SetActive(!isNew);

    // The default message stands in for a new union, so the same lines fill the fields with empty
    // texts and the default limit. It outlives this function, as does the edited record, so the
    // reference is good for both.
    const pb::Guild& guild = isNew ? pb::Guild::default_instance() : *m_EditUnion;
    m_UnioInput.inputField->SetText(guild.guildname());
    m_UnionDescribeInputField.inputField->SetText(guild.notice());
    SetNeedLv(guild.limitlevel());
    // A new union starts with a random icon: Below is given 6, the number of names, to pick an
    // index from 0 to 5.
    SetIcon(isNew ? unionnIconNames[engine::Random::Below(int(std::size(unionnIconNames)))] : guild.icon());
}

void CreateUnionPopup::AddIcons() {
    for (const char* name : unionnIconNames) {
        auto& choice = AddCell<ExButton>(*m_SelectUnionIconItem.node, *m_Icons.node);
        Tool::LoadImage(*choice.node.Get<engine::Image>(), name);
        // Capturing the bare pointer is enough, as the names are string literals that last as long
        // as the program.
        choice.onClick += {*this, [this, name] { SetIcon(name); }};
        mMarks[name] = choice.node.Find("Chosen");
    }
}

// Keeps the name for the request, shows the icon on the button and moves the tick. An icon that is
// not among the offered ones is still shown and kept, but no tick is lit.
void CreateUnionPopup::SetIcon(const std::string& name) {
    mIcon = name;
    Tool::LoadImage(*m_SeleIconBtn.image, name);
    for (const auto& [icon, mark] : mMarks) mark->SetActive(icon == name);
}

void CreateUnionPopup::SetNeedLv(int level) {
    // Stops at 0: from 5, one step down would give -5 and becomes 0.
    mNeedLv = std::max(level, 0);
    m_NeedLvTex.text->text = std::to_string(mNeedLv);
    m_NeedLv_L.exButton->SetEnable(mNeedLv > 0);
    // The upper end is kept by the button alone, not by clamping. If the highest building level
    // were 35, a limit of 20 could still rise to 30, but at 30 the button goes off because 40 is
    // too much.
    m_NeedLv_R.exButton->SetEnable(mNeedLv + kNeedLvStep <= CfgData::GetMaxBuildingLv());
}

void CreateUnionPopup::CreatOrEdit() {
    // Blanks at the end are dropped first, so a name made only of blanks counts as empty, and
    // adding some to an unchanged text is no edit.
    const std::string name(engine::TrimEnd(m_UnioInput.inputField->GetText())),
        notice(engine::TrimEnd(m_UnionDescribeInputField.inputField->GetText()));
    if (name.empty()) return ToastManager::ShowToastWithTextKey("gonghui_Name_tips_kong");
    if (!m_EditUnion) {
        // Having exactly the price is enough. The diamonds are only compared here, not taken.
        if (Global::playerData->Diamond < CfgData::GetCreatUnionNeedDiamond())
            return ToastManager::ShowToastWithTextKey("error_code_121");
        return NetProxy::ReqCreateUnion(name, notice, mIcon, mNeedLv);
    }
    const pb::Guild& old = *m_EditUnion;
    // Nothing is sent unless at least one of the four values differs from the union's record.
    if (name == old.guildname() && notice == old.notice() && mIcon == old.icon() && mNeedLv == old.limitlevel())
        return ToastManager::ShowToastWithTextKey("gonghui_edit_tips_kong");
    // All four values go out together, including those that did not change.
    NetProxy::ReqEditUnion(name, notice, mIcon, mNeedLv);
}

}  // namespace VX
