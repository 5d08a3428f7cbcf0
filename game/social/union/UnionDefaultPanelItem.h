#pragma once
#include "engine/widgets/InputField.h"
#include "game/social/union/UnionItem.h"
#include "ui/lists/RowList.h"

namespace VX {

// The union page of a player without a union: some to join, a search by name, and the way to a new one.
class UnionDefaultPanelItem : public engine::Component {
public:
    using Component::Component;
    void OnUpdateBasicInfo();

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override { EmptySearch(); }

private:
    bool SearchForing() const;
    void EmptySearch();
    void OnSearchEdited();
    void Search();
    void ClearSearch();

    RowList<UnionItem> m_UnionItems{*this, "UnionItem", "Content"};
    engine::Bound<> m_NoDefaultUnion{*this, "NoDefaultUnion"};
    engine::Bound<engine::InputField> m_SearchForName{*this, "SearchForName"};
    engine::Bound<ExButton> m_CreaetUnion{*this, "CreaetUnion"}, m_SearchForBtn{*this, "SearchForBtn"},
        m_ClearSearchfor{*this, "ClearSearchfor"};
};

}  // namespace VX
