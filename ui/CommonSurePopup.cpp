/*
 * Gives SurePopup a second component name and adds no behaviour.
 */
#include "ui/SurePopup.h"

namespace VX {

class CommonSurePopup : public SurePopup {
public:
    using SurePopup::SurePopup;
};

COMPONENT(CommonSurePopup);

}  // namespace VX
