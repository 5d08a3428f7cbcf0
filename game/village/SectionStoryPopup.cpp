/*
 * Types out the story of one chapter. SetParameter has to come before Start, which looks the
 * chapter up and fills a single cell with its title and text. A click on the text goes to GoOn,
 * which first finishes the typing and at the next click closes the popup.
 */
#include "data/CfgData.h"
#include "data/popups/VillagePopups.h"
#include "data/tables/VillageTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/LayoutGroup.h"
#include "ui/lists/AddCell.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/TypeEffect.h"
#include "ui/widgets/ExButton.h"

namespace VX {
namespace {

class StoryItem : public engine::Component {
public:
    using Component::Component;
    void SetTitle(const std::string& title) { m_Title.text->text = title; }
    void SetContext(const std::string& context) { m_Context.text->text = context; }

private:
    engine::Bound<engine::Text> m_Title{*this, "Title"}, m_Context{*this, "Context"};
};

COMPONENT(StoryItem);

}  // namespace

// The story of a chapter.
class SectionStoryPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        currSectionId = ParameterOf(PopupConst::SectionStoryPopup, parameter);
    }
    void Awake() override { ShowOpenEffect(); }
    void Start() override {
        m_ScrollView.button->onClick += engine::Call<&SectionStoryPopup::GoOn>(*this);
        const auto& chapter = CfgData::CfgCivilization->Row(currSectionId);
        // The same condition shows the story button on the chapter's card. If it isn't met, the
        // popup stays without a story.
        if (chapter.storyIsOn() != 1) return;
        auto& story = AddCell<StoryItem>(*m_StoryItem.node, *m_Content.node);
        story.SetTitle(CfgData::GetText(chapter.civiName()));
        story.SetContext(CfgData::GetText(chapter.storyLang()));
        // The size of the content depends on the texts just set, so the layout is worked out after
        // them.
        engine::LayoutGroup::Rebuild(*m_Content.node);
    }

private:
    void GoOn() {  // first to the end of the story
        bool wasTyping = false;
        // The |= calls FinishEffect on each text even after one has said yes; a || here would
        // leave the later ones typing.
        for (auto* text : node.GetAll<TypeEffect>()) wasTyping |= text->FinishEffect();
        if (!wasTyping) ClosePopup();
    }

    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<engine::Button> m_ScrollView{*this, "ScrollView"};
    engine::Bound<> m_StoryItem{*this, "StoryItem"}, m_Content{*this, "Content"};
    int currSectionId = 0;
};

COMPONENT(SectionStoryPopup);

}  // namespace VX
