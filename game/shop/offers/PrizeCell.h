#pragma once
#include <array>
#include <vector>

#include "engine/scene/Bound.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"

namespace VX {

// A cell of a prize board: what can be won there, and a light.
class PrizeCell : public engine::Component {
public:
    using Component::Component;
    void PlayStartIndex();         // dark
    void PlayUnselect();           // the light hops over it
    engine::Routine PlaySelect();  // until it has stopped to flash

protected:
    void ShowPrize(const pb::Item& prize, bool isWon);

private:
    void PlayScale();

    engine::Bound<engine::Image> _imageLight1{*this, "Node/ImgLightNode/Img1"}, _imgIcon{*this, "Node/ImgIcon"},
        _bg0{*this, "Node/Bg0"};
    engine::Bound<engine::Text> _textNum{*this, "Node/TextNum"};
};

// The light hops over each of these cells once, in any order. The fewer are left of the whole board, the slower it
// goes: the pauses, in frames, are for up to three tenths, up to six, and more.
struct Hops {
    std::vector<PrizeCell*> cells;
    size_t boardSize;
    std::array<int, 3> pauses;
};

// Then it stops at the cell that was won, if it has a place, and what it brings is shown. It ends with the screen.
engine::Routine PlayDraw(const engine::Component& screen, Hops hops, PrizeCell* won, List<pb::Item> prizes);

}  // namespace VX
