#include "app/SplashPopup.h"

namespace VX {

COMPONENT(SplashPopup);

}  // namespace VX
