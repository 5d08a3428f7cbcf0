/*
 * Shows one hint from its table row and leads to the matching place when tapped. SetData picks the
 * row, and each time the item is enabled its sentence slides out and back.
 */
#include "game/main/GameAssistantItem.h"

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/events/PlayerEvents.h"
#include "data/tables/PresentationTables.h"
#include "engine/tween/Tween.h"
#include "game/main/Leaving.h"

namespace VX {

COMPONENT(GameAssistantItem);

void GameAssistantItem::Awake() {
    // The type is read at the tap, so the button can be connected before SetData has set it.
    LeaveBy(*node.Get<ExButton>(), "game_assistant_item", [this] { GameAssistantUtils::GoTo(mType); });
    EventManager::Listen(EventIds::Event_Language_Change, engine::Call<&GameAssistantItem::SetText>(*this));
}

void GameAssistantItem::SetData(GameAssistantType type) {
    mType = type;
    Tool::LoadImage(*m_ImgIcon.image, CfgData::CfgGameAssistant->Row(int(type)).icon(), true);
    SetText();
}

void GameAssistantItem::SetText() {
    m_TextGo.text->text = CfgData::GetText(CfgData::CfgGameAssistant->Row(int(mType)).noticeKey());
}

engine::Routine GameAssistantItem::ShowSentence() {
    engine::Transform& banner = m_TextBg.node->transform;
    const float hidden = -banner.Size().x;
    // Puts the banner back first, in case it was left halfway. At a width of 300 it goes from -300
    // to 0 in one second, stays for five and returns in one.
    banner.SetLocalPosition({hidden, banner.LocalPosition().y});
    co_await engine::Tween::MoveX(*m_TextBg.node, 0, 1);
    co_await engine::Seconds(5);
    co_await engine::Tween::MoveX(*m_TextBg.node, hidden, 1);
}

}  // namespace VX
