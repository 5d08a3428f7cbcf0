#pragma once
#include "engine/scene/Bound.h"
#include "engine/scene/Pending.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// The box of the time before there are screens, tables and texts. One at a time; whoever shows it closes it.
class TipPopup : public engine::Component {
public:
    using Component::Component;
    enum class PopupType { Ok, Cancel, OkAndCancel };

    static void ShowWndAsync(PopupType popUp, const std::string& contxt, engine::Callback<PopupType> onClick);
    static engine::Pending<PopupType> Ask(PopupType popUp, const std::string& contxt);  // closes with the answer
    static void Close();
    static bool IsShowing();
    static void BringToFront();

    void Awake() override;

private:
    static inline engine::Ref<TipPopup> Instance;
    static inline int sOrder = 0;  // changes when what was asked for is no longer wanted, even if it still loads

    engine::Bound<engine::Text> m_TextContent{*this, "TextContent"};
    engine::Bound<ExButton> m_BtnCancel{*this, "BtnCancel"}, m_BtnOk{*this, "BtnOk"};
    engine::Callback<PopupType> mOnClick;
};

}  // namespace VX
