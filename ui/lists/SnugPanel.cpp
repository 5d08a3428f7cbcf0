#include <algorithm>

#include "engine/scene/Bound.h"
#include "engine/scene/Frame.h"
#include "engine/widgets/ScrollRect.h"

namespace VX {

// A panel that leaves no room below a short list: it is as high as its layout says, or less. The list fills it.
// "@empty" says how high it is without a row.
class SnugPanel : public engine::Component {
public:
    using Component::Component;
    void Awake() override { mHighest = node.transform.Size().y; }
    void OnEnable() override { engine::Frame::OnEnd() += engine::Call<&SnugPanel::Fit>(*this); }
    void OnDisable() override { engine::Frame::OnEnd() -= engine::Call<&SnugPanel::Fit>(*this); }

private:
    void Fit() {
        const engine::Transform& list = m_List.scrollRect->content->transform;
        const engine::Vector2 size = node.transform.Size();
        const float fitting = size.y + list.Size().y - list.Parent()->Size().y;
        const float height = std::clamp(fitting, list.Size().y > 0 ? 0 : mEmpty, mHighest);
        if (height != size.y) node.transform.SetSize({size.x, height});
    }

    engine::Bound<engine::ScrollRect> m_List{*this, "ScrollView"};
    float mHighest = 0;
    const float mEmpty = node.Setting("empty", 0.0f);
};

WIDGET(SnugPanel);

}  // namespace VX
