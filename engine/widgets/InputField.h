#pragma once
#include "engine/base/Signal.h"
#include "engine/widgets/Control.h"

namespace engine {

class Caret;
class Text;

// Takes what the player types. Its node "Text" shows that on one line, or on more if it begins at the top, and its
// node "Placeholder" stands there while there is nothing.
class InputField : public Control {
public:
    using Control::Control;
    int characterLimit = node.Setting("characterLimit", 0);  // of typed texts, in 16-bit units; 0: none
    Signal<const std::string&> onValueChanged, onEndEdit;

    const std::string& GetText() const { return mText; }
    void SetText(std::string text);
    void Type(std::string_view text);  // by the player, in place of what stands there, as one whole edit

    // An edit begins with a touch and ends with the next one elsewhere, or when the player has done. The caret stands
    // where it touches the text.
    static InputField* Focused();  // the one that is being edited, or null
    static constexpr int kAll = 1 << 20;
    void Insert(std::string_view text);
    void Erase(int letters);              // behind the caret; before it if negative
    void Step(int letters);               // of the caret
    void StepLines(int lines);            // likewise, downwards
    void Compose(std::string_view text);  // what an input method is still at, which has the keys meanwhile
    bool Composes() const { return !mComposed.empty(); }
    void Submit();  // presses the button beside it that its layout names, if any, and else ends the edit
    void End();

    void OnPointerClick(const Pointer&) override;
    void LateUpdate() override;
    void OnDisable() override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        InputField* inputField;
    };

private:
    std::string_view Fitting(std::string_view text, std::string_view others = {}) const;  // into its limit
    size_t Beside(int letters) const;
    void StepTo(Vector2 place);  // in the node of the text
    void ShowPart(Text& label, const std::string& text, size_t caret);

    std::string mText = node.Setting<std::string>("text"), mComposed;
    size_t mCaret = 0;
    Ref<Caret> mMark;
    std::string mShown;  // of which the node has what fits into it
    size_t mFirst = 0;   // of that
    bool mEdited = false, mMoved = false;
};

}  // namespace engine
