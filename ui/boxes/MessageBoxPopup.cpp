#include "ui/boxes/SurePopup.h"

namespace VX {

// A text with one action behind its OK button, which the player may also leave.
class MessageBoxPopup : public SurePopup {
public:
    using SurePopup::SurePopup;
    void Awake() override {
        SurePopup::Awake();
        m_BtnCancel.exButton->onClick += engine::Call<&MessageBoxPopup::Leave>(*this);
        m_CloseBtn.exButton->onClick += engine::Call<&MessageBoxPopup::Leave>(*this);
    }

private:
    void Leave() { ClosePopup(); }

    engine::Bound<ExButton> m_BtnCancel{*this, "BtnCancel"}, m_CloseBtn{*this, "CloseBtn"};
};

COMPONENT(MessageBoxPopup);

}  // namespace VX
