#pragma once
#include "data/events/ItemTip.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "ui/boxes/Tip.h"

namespace VX {

// What is in a chest that the player wins, at the chest and over its screen until it is touched.
//     "BoxTipNode": {"@use": "BoxTip"}
class BoxTip : public engine::Component {
public:
    using Component::Component;
    static bool Knows(int itemId);  // whether it is such a chest
    void Show(const ItemTip& chest);

    void Awake() override { HideWhenTouched(node); }
    struct Slot {
        BoxTip* boxTip;
    };

private:
    struct Line {
        engine::Bound<engine::Image> icon;
        engine::Bound<engine::Text> text;
        void Show(int itemId) const;
    };
    engine::Bound<> m_BoxTip{*this, "BoxTip"};
    const Line mFirst{{*this, "BoxTipIcon0"}, {*this, "BoxTipNum0"}},
        mSecond{{*this, "BoxTipIcon1"}, {*this, "BoxTipNum1"}};
};

}  // namespace VX
