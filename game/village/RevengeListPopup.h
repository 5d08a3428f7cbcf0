#pragma once
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A list of players who attacked this one, to take revenge on one of them. There is one for villages and one for
// mines.
class RevengeListPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void Awake() override { ShowOpenEffect(); }
    void Start() override;

protected:
    virtual List<pb::PlayerSimpleInfo> Players() const = 0;
    virtual void Choose(const Record<pb::PlayerSimpleInfo>& player) = 0;

private:
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    engine::Bound<> m_Content{*this, "Content"}, m_RevengeItem{*this, "RevengeItem"},
        m_NoObjectTips{*this, "NoObjectTips"};
};

}  // namespace VX
