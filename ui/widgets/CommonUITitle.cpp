#include "engine/scene/Bound.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The title bar that many screens have.
// No layout uses it yet.
class CommonUITitle : public engine::Component {
public:
    using Component::Component;

private:
    engine::Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"};
    engine::Bound<engine::Image, ExButton> m_CloseBtn{*this, "CloseBtn"};
};

WIDGET(CommonUITitle);

}  // namespace VX
