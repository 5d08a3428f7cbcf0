#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// Who made the game, and where they can be reached.
class AboutUsPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }

private:
    CloseButton m_CloseBtn{*this, "CloseBtn"};
};

COMPONENT(AboutUsPopup);

}  // namespace VX
