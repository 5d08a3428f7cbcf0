/*
 * Builds a cell for each player that the derived popup names in Players, and passes the chosen one
 * back to its Choose. What revenge means is thus left to the derived class.
 */
#include "game/village/RevengeListPopup.h"

#include "data/Global.h"
#include "ui/lists/AddCell.h"

namespace VX {
namespace {

class RevengeItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::PlayerSimpleInfo>& player, engine::Callback<> onChosen) {
        m_TextCup.text->text = std::to_string(player->cup());
        m_TextCoin.text->text = std::to_string(player->maxattackcoin());
        m_NameText.text->text = player->playername();
        Global::playerData->LoadOtherHeadImg(RECORD(player, headimage), m_Icon.image);
        // Assigned, not added: a cell has one handler, and filling it again replaces the old one.
        m_btnAttack.exButton->onClick = std::move(onChosen);
    }

private:
    engine::Bound<engine::Text> m_TextCup{*this, "TextCup"}, m_TextCoin{*this, "TextCoin"},
        m_NameText{*this, "PlayerInfo/NameText"};
    engine::Bound<engine::Image> m_Icon{*this, "PlayerInfo/IconBG/Icon"};
    engine::Bound<ExButton> m_btnAttack{*this, "btnAttack"};
};

COMPONENT(RevengeItem);

}  // namespace

void RevengeListPopup::Start() {
    const auto players = Players();
    // With no players the tip takes the place of the list, and the loop below does nothing.
    m_NoObjectTips.node->SetActive(players.Empty());
    // The handler keeps its own copy of the record, as the loop's variable is gone by the time of
    // the click.
    for (const auto& player : players)
        AddCell<RevengeItem>(*m_RevengeItem.node, *m_Content.node).SetData(player, {*this, [this, player] {
                                                                                        Choose(player);
                                                                                    }});
}

}  // namespace VX
