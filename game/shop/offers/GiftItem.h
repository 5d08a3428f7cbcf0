#pragma once
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A gift pack among those on offer, with the time that is left for it.
class GiftItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Gift>& gift);
    void Start() override;
    struct Slot {
        GiftItem* giftItem;
    };

private:
    engine::Routine CountdownTime();

    engine::Bound<ExButton> m_Btn{*this, "Btn"};
    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"};
    engine::Bound<engine::Text> m_TxtTime{*this, "TxtTime"};
    Record<pb::Gift> mGift;
};

}  // namespace VX
