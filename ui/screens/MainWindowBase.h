#pragma once
#include "ui/screens/PopupBase.h"

namespace VX {

// A full-screen window.
class WindowBase : public engine::Component {
public:
    using Component::Component;
    int GetBaseOrderId() const { return VX::GetBaseOrderId(*this); }
};

// A page of the main window.
class MainWindowBase : public engine::Component {
public:
    using Component::Component;
    virtual void MoveIn() = 0;   // it is the current page now; may come twice
    virtual void MoveOut() = 0;  // it isn't; may come without a MoveIn
    int GetBaseOrderId() const { return VX::GetBaseOrderId(*this); }

    // A jump to the page may call a method of it by name. One that it doesn't have is ignored.
    virtual void Invoke(const std::string& /*method*/, const std::string& /*argument*/) {}
};

}  // namespace VX
