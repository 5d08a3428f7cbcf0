#pragma once
#include <memory>
#include <string>

#include "engine/widgets/Control.h"
#include "engine/widgets/Graphic.h"

namespace engine {

// Words in the game's letters, in as many lines as its rectangle's width asks for. A number stays in one line, however
// small.
class Text : public Graphic {
public:
    explicit Text(Node& node);
    ~Text() override;

    std::string text;
    int fontSize;
    int minFontSize;  // down to which it shrinks to fit into its rectangle, or else ends with "…"; 0: it doesn't
    bool richText;    // tags as in "<color=#FF0000>3</color>/5" aren't shown, but done
    Vector2 align;    // in its rectangle: 0 is left and bottom, 1 right and top

    std::string Shown() const;      // without tags, and with spaces as one types them
    float PreferredWidth() const;   // of its longest line, as it stands
    float PreferredHeight() const;  // with its lines broken at the width of its rectangle
    float LeastHeight() const;      // likewise, in its smallest letters
    Rect Caret() const;             // behind its last letter
    double Since() const;           // when it was first drawn with these words, in real time

    bool TakesTouches() const override { return KeepsTouches() || node.Get<Control>(); }  // else what it lies on
    void Draw(Painter& painter) const override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        Text* text;
    };

private:
    struct Laid;
    float HeightIn(int letters) const;    // of that font size
    const Laid& Lay(Vector2 size) const;  // in a rectangle of that size
    Color EdgeColor() const;              // of its letters; transparent: they have none

    mutable std::unique_ptr<const Laid> mLaid;
};

}  // namespace engine
