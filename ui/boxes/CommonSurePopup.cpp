#include "ui/boxes/SurePopup.h"

namespace VX {

// A text with one action behind its OK button, and no other way out.
class CommonSurePopup : public SurePopup {
public:
    using SurePopup::SurePopup;
};

COMPONENT(CommonSurePopup);

}  // namespace VX
