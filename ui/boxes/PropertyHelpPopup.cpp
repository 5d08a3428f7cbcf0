/*
 * Builds a list of explanations from a fixed table when the popup starts. Each table row becomes a
 * cell made from the PropertyItem node and placed under Content; the cell fills itself, and the
 * list is laid out once all cells are there. The popup takes no parameter and changes nothing in
 * the player's data.
 */
#include "core/Tool.h"
#include "data/CfgData.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/LayoutGroup.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

// One row of the list: an icon, a name, an explanation and a line that separates it from the next
// row.
class PropertyItem : public engine::Component {
public:
    using Component::Component;
    // The name and the explanation are text keys, not the words themselves; the icon is given by
    // its image name.
    void SetData(const std::string& iconName, const char* name, const char* explanation) {
        Tool::LoadImage(*m_Icon.image, iconName);
        m_PropertyName.text->text = CfgData::GetText(name);
        m_PropertyExplain.text->text = CfgData::GetText(explanation);
        // The new texts may change the size of the row, so its layout is done again after they are
        // set.
        engine::LayoutGroup::Rebuild(node);
    }
    void ShowLine(bool active) { m_Line.node->SetActive(active); }

private:
    engine::Bound<engine::Image> m_Icon{*this, "Icon"};
    engine::Bound<engine::Text> m_PropertyName{*this, "PropertyName"}, m_PropertyExplain{*this, "PropertyExplain"};
    engine::Bound<> m_Line{*this, "Line"};
};

COMPONENT(PropertyItem);

}  // namespace

// What the numbers in a player's profile mean.
class PropertyHelpPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override {
        // The order here is the order on screen. A new property needs only a new row, as the loop
        // and the check for the last row follow the table's length.
        static constexpr struct {
            const char *icon, *name, *explanation;
        } kRows[] = {{"icon_cup_Re_Item", "cup_text", "shuom_jiangbei"},
                     {"icon_power", "paihangbang_biaoti_zhanli", "shuom_zhanli"},
                     {"yellow_star", "paihangbang_biaoti_xingji", "shuom_xingxing"},
                     {"icon_hp_Re_Item", "hp_text", "shuom_shengming"},
                     {"gongji_0_Re_SlotMachine", "attack_text", "shuom_gongji"},
                     {"icon_denfense_Re_Item", "defense_text", "shuom_fangyu"},
                     {"jinbichanchu_Re_Item", "coin_produce_text", "shuom_jinbichanchu"},
                     {"xingyun_Re_Item", "lucky_text", "shuom_xingyun"}};
        for (const auto& row : kRows) {
            auto& item = AddCell<PropertyItem>(*m_PropertyItem.node, *m_Content.node);
            item.SetData(row.icon, row.name, row.explanation);
            // The loop goes by reference, so the address tells the last row, which has nothing
            // below it to be separated from.
            if (&row == std::end(kRows) - 1) item.ShowLine(false);
        }
        // Comes after the loop, when each cell has its texts and the number of cells is final.
        engine::LayoutGroup::Rebuild(*m_Content.node);
    }

private:
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<> m_Content{*this, "Content"}, m_PropertyItem{*this, "PropertyItem"};
};

COMPONENT(PropertyHelpPopup);

}  // namespace VX
