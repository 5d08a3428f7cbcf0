#pragma once
#include "engine/motion/Animator.h"
#include "engine/scene/Bound.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The sorting order of the canvas on a screen's own node, on which it lifts its effects; 0 without one.
int GetBaseOrderId(const engine::Component& screen);

// A popup. Its "Offset" node bounces when it opens.
class PopupBase : public engine::Component {
public:
    explicit PopupBase(engine::Node& node);

    void ShowOpenEffect(engine::Callback<> onEnd = {});
    void ShowCloseEffect(engine::Callback<> onEnd) { onEnd(); }  // popups close at once
    engine::Node* OffsetTrans() const;
    engine::Animator* OffsetAnimator() const;
    int GetBaseOrderId() const { return VX::GetBaseOrderId(*this); }

protected:
    // A button that closes the popup:    CloseButton m_CloseBtn{*this, "CloseBtn"};
    struct CloseButton : engine::Bound<ExButton> {
        CloseButton(PopupBase& popup, std::string_view name) : Bound(popup, name) {
            exButton->onClick += engine::Call<&PopupBase::ClosePopup>(popup);
        }
    };
    void ClosePopup();  // this very one

private:
    bool mOpens;  // "@openEffect": false keeps it still
    float mTime;  // "@openTime"
};

}  // namespace VX
