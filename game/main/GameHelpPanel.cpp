/*
 * Shows a help button on the slot page while a hint applies, and fills a panel with the hints when
 * it is pressed. OnTap keeps track of the page, and Watch repeats the test every second because
 * hints come and go with the player's data. ShowImgHelper builds the icons afresh at each opening;
 * HideImghelper removes them on a tap beside them, a change of page or a skip to another place.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/events/MainEvents.h"
#include "engine/motion/Animation.h"
#include "engine/tween/Tween.h"
#include "game/main/GameHelpTipItem.h"
#include "game/main/Leaving.h"
#include "game/main/MainWindow.h"
#include "ui/lists/AddCell.h"

namespace VX {

using engine::Call;

// The help button beside the slot machine, there while the game assistant has a hint, and the panel with an
// icon for each hint that it opens. It stands on the main window.
class GameHelpPanel : public engine::Component {
public:
    using Component::Component;
    void Awake() override;
    void Start() override;

private:
    void OnTap(MainWindowType page);
    engine::Routine Watch();
    void Refresh() { m_ImgHelper.node->SetActive(mIsAtSlots && GameAssistantUtils::CheckShowTip()); }
    void ShowImgHelper();
    void HideImghelper();

    engine::Bound<ExButton, engine::Animation> m_ImgHelper{*this, "ImgHelper"};
    engine::Bound<engine::Image> m_ImgHelperHightLight{*this, "ImgHelperHightLight"};
    engine::Bound<ExButton> m_BoxTipNode{*this, "BoxTipNode"};
    engine::Bound<> m_ImgTipBg{*this, "ImgTipBg"}, m_HelpContent{*this, "HelpContent"},
        m_GameHelpTipItem{*this, "GameHelpTipItem"};
    // False until the main window reports a tap for the slot page, so the button stays hidden
    // before that.
    bool mIsAtSlots = false;
};

WIDGET(GameHelpPanel);

void GameHelpPanel::Awake() {
    node.Get<MainWindow>()->onTap += Call<&GameHelpPanel::OnTap>(*this);
    // Choosing a hint sends this event through GameAssistantUtils::GoTo, which closes the panel as
    // well.
    EventManager::Listen(EventIds::Event_SkipToAnywhere, Call<&GameHelpPanel::HideImghelper>(*this));
}

void GameHelpPanel::Start() {
    LeaveBy(*m_ImgHelper.exButton, "game_assistant_item", [this] { ShowImgHelper(); });
    m_BoxTipNode.exButton->onClick += Call<&GameHelpPanel::HideImghelper>(*this);
    engine::Tween::Fade(*m_ImgHelperHightLight.image, 0, 2).BackAndForth();
    StartRoutine(Watch());
}

engine::Routine GameHelpPanel::Watch() {
    // The wait stands in the loop's last part, so the first Refresh happens at once.
    for (;; co_await engine::Seconds(1)) Refresh();
}

void GameHelpPanel::OnTap(MainWindowType page) {
    mIsAtSlots = page == MainWindowType::SlotMachine;
    Refresh();
    m_ImgHelper.animation->Play();
    HideImghelper();
}

void GameHelpPanel::ShowImgHelper() {
    m_HelpContent.node->DestroyChildren();  // pressed twice
    m_BoxTipNode.node->SetActive(true);
    int count = 0;
    for (int type = 1; type < int(GameAssistantType::End); ++type) {
        if (!GameAssistantUtils::IsAdvised(GameAssistantType(type))) continue;
        AddCell<GameHelpTipItem>(*m_GameHelpTipItem.node, *m_HelpContent.node).SetData(GameAssistantType(type));
        ++count;
    }
    constexpr float kWidest = 680, kLargest = 1.6f;  // few hints are shown larger
    // Each icon takes 105, with 20 for the edges. Two hints give 230, where 680 / 230 is about
    // 2.96 and the limit of 1.6 applies; six give 650 and a scale of about 1.05. The width is at
    // least 20, so the division always works.
    const float width = float(105 * count + 20);
    m_ImgTipBg.node->transform.SetSize({width, 120});
    m_ImgTipBg.node->transform.localScale = engine::Vector3(1, 1, 1) * std::min(kLargest, kWidest / width);
}

void GameHelpPanel::HideImghelper() {
    m_HelpContent.node->DestroyChildren();
    m_BoxTipNode.node->SetActive(false);
}

}  // namespace VX
