/*
 * Shows a list of unions handed over as the popup's parameter, one small row for each.
 */
#include "data/popups/UnionPopups.h"
#include "game/social/union/UnionItem.h"
#include "ui/lists/RowList.h"
#include "ui/screens/PopupBase.h"

namespace VX {

// Other unions, for who is in one.
class UnionOtherPopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    // Has to run before Start, which fills the rows from _guilds and isn't followed by a second
    // fill.
    void SetParameter(const engine::Payload& parameter) override {
        _guilds = ParameterOf(PopupConst::UnionOtherPopup, parameter);
    }
    void Start() override { mBoxItems.Fill(_guilds, &UnionItem::SetData); }

private:
    RowList<UnionItem> mBoxItems{*this, "UnionItemSmall", "ContentMain"};
    CloseButton m_CloseBtn{*this, "CloseBtn"};
    List<pb::Guild> _guilds;
};

COMPONENT(UnionOtherPopup);

}  // namespace VX
