/*
 * Declares the shop's entry to a prize board, which SetData sets up for one of the two boards.
 */
#pragma once
#include "engine/scene/Bound.h"
#include "ui/widgets/ExButton.h"

namespace VX {

enum class ActivityShop { Lottery = 1, Razur };

// The way from the shop to one of the prize boards.
class ShopBoxItem : public engine::Component {
public:
    using Component::Component;
    void SetData(ActivityShop type);
    void Start() override;

private:
    // Draws the same board again, for a new language.
    void Show() { SetData(type); }
    void DoClick();
    // Hides the mark without a look at the player's data; the next SetData decides anew.
    void RefreshRazurRed() { m_RedNode.node->SetActive(false); }

    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"}, m_ImgIconBg{*this, "ImgIconBg"};
    engine::Bound<engine::Text> m_BoxName{*this, "BoxName"};
    engine::Bound<ExButton> m_ImageClick{*this, "ImageClick"};
    engine::Bound<> m_RedNode{*this, "ImageClick/RedNode"};
    ActivityShop type = ActivityShop::Lottery;
    int lv = 1;  // opens it
};

}  // namespace VX
