#include "app/VersionCheckManager.h"
#include "engine/widgets/Text.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// Tells that the servers are closed. There is nothing to do but leave. Nothing opens it yet.
class ServerMaintainPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override {
        m_TextContent.text->text = VersionCheckManager::serverListContent();
        m_BtnOk.exButton->onClick += {*this, [] { engine::Application::Quit(); }};
    }

private:
    engine::Bound<engine::Text> m_TextContent{*this, "TextContent"};
    engine::Bound<ExButton> m_BtnOk{*this, "BtnOk"};
};

COMPONENT(ServerMaintainPopup);

}  // namespace VX
