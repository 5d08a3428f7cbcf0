#pragma once
#include "engine/Signal.h"
#include "engine/widgets/Control.h"

namespace engine {

// Takes what the player types. Its node "Text" shows that, with a caret during the edit, and its node
// "Placeholder" stands there while there is nothing.
class InputField : public Control {
public:
    using Control::Control;
    int characterLimit = node.Setting("characterLimit", 0);  // of typed texts, in 16-bit units; 0: none
    Signal<const std::string&> onValueChanged, onEndEdit;

    const std::string& GetText() const { return mText; }
    void SetText(std::string text);
    void Type(std::string_view text);  // by the player, in place of what stands there, as one whole edit

    // An edit begins with a touch and ends with the next one elsewhere, or when the player has done.
    static InputField* Focused();  // the one that is being edited, or null
    void Insert(std::string_view text);
    void Erase();                         // the last character
    void Compose(std::string_view text);  // what an input method is still at; shown, but not yet typed
    void End();

    void OnPointerDown(const Pointer&) override { mTouched = true; }
    void OnPointerClick(const Pointer&) override;
    void OnPointerExit(const Pointer&) override { mTouched = false; }
    void Update() override;
    void LateUpdate() override;
    void OnDisable() override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        InputField* inputField;
    };

private:
    std::string_view Fitting(std::string_view text) const;  // into its limit

    std::string mText = node.Setting<std::string>("text"), mComposed;
    std::string mShown;  // of which the node has what fits into it
    bool mTouched = false, mEdited = false;
};

}  // namespace engine
