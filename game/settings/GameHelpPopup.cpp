/*
 * Builds the whole help book once, in Start, from the rows of CfgHelp. A single pass makes each
 * page together with its tab, so both lists keep the order of the table and a tab needs only a
 * number to find its page.
 */
#include "data/CfgData.h"
#include "data/tables/PresentationTables.h"
#include "engine/scene/Need.h"
#include "ui/lists/AddCell.h"
#include "ui/lists/ScrollViewNevigation.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/Tab.h"

namespace VX {
namespace {

using engine::Bound, engine::Text;

// A page of the help book.
class GameHelpPopup_GameHelpInfoItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const CfgHelpItem& row, bool isFirst) {
        constexpr float kWidth = 520, kTitle = 70, kLine = 50, kMargin = 10;
        // The line separates a page from the one above it, which the first page lacks.
        m_line.node->SetActive(!isFirst);
        m_title.text->text = CfgData::GetText(row.title());
        m_info.text->text = CfgData::GetText(row.info());
        // The height follows the text, so the text has to be set first: an info 200 high makes a
        // page of 200 + 70 + 50 + 10 = 330.
        node.transform.SetSize({kWidth, m_info.text->PreferredHeight() + kTitle + kLine + kMargin});
    }

private:
    Bound<> m_line{*this, "line"};
    Bound<Text> m_title{*this, "title"}, m_info{*this, "info"};
};

COMPONENT(GameHelpPopup_GameHelpInfoItem);

}  // namespace

// The help book: all its pages one below the other, and a tab for each that leads to it.
class GameHelpPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override {
        int page = 0;  // the hidden template comes before the first one
        for (const auto& row : CfgData::CfgHelp->items()) {
            AddCell<GameHelpPopup_GameHelpInfoItem>(*m_GameHelpInfoItem.node, *m_Content.node).SetData(row, page == 0);
            // Raised before it is passed on, so the first tab gets 1 and scrolls past the template
            // at 0.
            AddTab(row, ++page);
        }
    }

private:
    void AddTab(const CfgHelpItem& row, int page) {
        Tab& tab = AddCell<Tab>(*m_HelpBtnItem.node, *m_LayOutGroup.node);
        engine::Need<Text>(tab.node, "Label").text = CfgData::GetText(row.title());
        // Switched on before its handler is added, so opening the book does not start a scroll.
        if (page == 1) tab.SetIsOn(true);
        tab.onSwitchedOn += {*this, [this, page] { m_ScrollView.scrollViewNevigation->ScrollTo(page); }};
    }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    Bound<ScrollViewNevigation> m_ScrollView{*this, "ScrollView"};
    Bound<> m_LayOutGroup{*this, "LayOutGroup"}, m_HelpBtnItem{*this, "HelpBtnItem"}, m_Content{*this, "Content"},
        m_GameHelpInfoItem{*this, "GameHelpInfoItem"};
};

COMPONENT(GameHelpPopup);

}  // namespace VX
