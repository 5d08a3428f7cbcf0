#pragma once

namespace VX {

enum class AssetsLoadType { Resources, Addressable };  // built in, or by key

}  // namespace VX
