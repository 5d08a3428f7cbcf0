/*
 * Declares the item that shows the pieces of one technology and hands out its click signal, so
 * that the owner decides what a click does.
 */
#pragma once
#include "engine/scene/Bound.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The pieces that the player has of a technology.
class TechPieceItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Technology>& technology, bool isShowNum);
    engine::Signal<>& OnClick() { return m_Node.exButton->onClick; }
    // The member's name is the one by which a Bound<TechPieceItem> reaches the item, as in
    // m_TipTechPieceItem.techPieceItem.
    struct Slot {
        TechPieceItem* techPieceItem;
    };

private:
    engine::Bound<ExButton> m_Node{*this, "Node"};
    engine::Bound<engine::Image> m_ImgQuality{*this, "ImgQuality"}, m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TextNum{*this, "TextNum"};
};

}  // namespace VX
