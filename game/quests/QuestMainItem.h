#pragma once
#include "data/CfgData.h"
#include "data/Deed.h"
#include "data/tables/ActivityTables.h"
#include "engine/scene/Bound.h"
#include "engine/widgets/Outline.h"
#include "engine/widgets/Slider.h"
#include "game/quests/QuestItemInfo.h"
#include "ui/lists/RowList.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A quest in the list: what it asks, how far it is and what it gives. Its button claims that, or leads to where
// the quest is done.
class QuestMainItem : public engine::Component {
public:
    static bool IsForVideos(Deed deed) { return deed == Deed::WatchAd || deed == Deed::WatchAdForDiamonds; }
    // The kind of a quest, null when the tables don't know it.
    static const CfgTaskItem* KindOf(const pb::Task& task);

    using Component::Component;
    void Start() override;
    void SetData(const Record<pb::Task>& task);

private:
    void ShowCount(const CfgTaskItem& kind);
    void ShowButtons(Deed deed);
    void ShowRewards();
    void OnCollect();
    void OnAd();
    static void GoTo(Deed deed);  // where it is done

    Record<pb::Task> data;
    engine::Bound<engine::Text> m_TextDesc{*this, "TextDesc"}, m_TextStage{*this, "TextStage"},
        m_TextProgress{*this, "TextProgress"};
    engine::Bound<engine::Slider> m_Progress{*this, "Progress"};
    RowList<QuestItemInfo> m_Rewards{*this, "RewardItem", "Rewards"};
    engine::Bound<> m_ImgDone{*this, "ImgDone"};
    engine::Bound<engine::Image, ExButton> m_BtnCollect{*this, "BtnCollect"}, m_BtnAd{*this, "BtnAd"};
    engine::Bound<engine::Text, engine::Outline> m_TextCollect{*this, "TextCollect"}, m_TextAd{*this, "TextAd"};
};

}  // namespace VX
