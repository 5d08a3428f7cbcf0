#pragma once
#include "engine/Signal.h"
#include "engine/widgets/Control.h"

namespace engine {

class InputField : public Control {
public:
    using Control::Control;
    int characterLimit = node.Setting("characterLimit", 0);  // of typed texts, in 16-bit units; 0: none
    Signal<const std::string&> onValueChanged, onEndEdit;

    const std::string& GetText() const { return mText; }
    void SetText(std::string text);
    void Type(std::string_view text);  // by the player, in place of what stands there

    void CopyFrom(const Component& original) override;
    struct Slot {
        InputField* inputField;
    };

private:
    std::string mText = node.Setting<std::string>("text");
};

}  // namespace engine
