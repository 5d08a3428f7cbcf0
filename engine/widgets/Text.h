#pragma once
#include <string>

#include "engine/widgets/Graphic.h"

namespace engine {

// Every font has the same measures: a letter is half as wide as the font is high, an ideograph as wide,
// and a line takes 1.2 times the font size.
class Text : public Graphic {
public:
    explicit Text(Node& node);

    std::string text;
    int fontSize;
    bool richText;  // tags as in "<color=#FF0000>3</color>/5" aren't shown

    std::string Shown() const;      // without tags
    float PreferredWidth() const;   // of its longest line, as it stands
    float PreferredHeight() const;  // with its lines broken at the width of its rectangle

    void Draw(Painter& painter) const override;
    void CopyFrom(const Component& original) override;
    struct Slot {
        Text* text;
    };
};

}  // namespace engine
