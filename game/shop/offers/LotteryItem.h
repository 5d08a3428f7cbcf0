#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/PopupBase.h"

namespace VX {

// A cell of the lotto board, with its prize.
class LotteryItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::ShopLottoGrid>& grid);
    void PlayStartIndex();         // dark
    void PlayUnselect();           // the light hops over it
    engine::Routine PlaySelect();  // until it has stopped to flash

private:
    void PlayScale();

    engine::Bound<engine::Image> _imageLight1{*this, "Node/ImgLightNode/Img1"}, _imgIcon{*this, "Node/ImgIcon"},
        _bg0{*this, "Node/Bg0"};
    engine::Bound<engine::Text> _textNum{*this, "Node/TextNum"};
};

}  // namespace VX
