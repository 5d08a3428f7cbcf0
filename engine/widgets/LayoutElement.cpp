/*
 * Carries a node's minimum lengths and its exemption from layout over to a copy of the component.
 */
#include "engine/widgets/LayoutElement.h"

namespace engine {

void LayoutElement::CopyFrom(const Component& original) {
    auto& other = static_cast<const LayoutElement&>(original);
    minWidth = other.minWidth, minHeight = other.minHeight;
    ignoreLayout = other.ignoreLayout;
}

WIDGET(LayoutElement);

}  // namespace engine
