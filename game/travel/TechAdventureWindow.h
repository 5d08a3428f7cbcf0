#pragma once
#include "game/travel/TechAdventureMap.h"
#include "game/travel/TechAdventurePreviewItem.h"
#include "game/travel/TechAdventureRewardItem.h"
#include "protocol/Record.h"
#include "ui/boxes/HelpBox.h"
#include "ui/screens/MainWindowBase.h"
#include "ui/sound/LoopSound.h"
#include "ui/texts/StaticLabel.h"

namespace VX {

// The tech adventure: the map of an area, and around it a roulette with what lies in the zone where the player is.
class TechAdventureWindow : public MainWindowBase {
public:
    using MainWindowBase::MainWindowBase;
    void MoveIn() override;
    void MoveOut() override;
    void Awake() override;
    void OnDestroy() override { MoveOut(); }
    void Invoke(const std::string& method, const std::string&) override;

private:
    using Reply = Record<pb::STC_TECHNOLOGY_ROULETTE_MSG>;
    static constexpr int _maxIndex = 18;

    template <class Each>
    void ForEvents(Each each);
    void InitUI();
    void UpdateMap() { m_Map->UpdateMap(areaId); }
    void UpdateGrid();
    void RefreshTechRed();
    void ZoneStateChangeCheck(const std::vector<int>& zones);

    // The bet
    int GetBet() const;
    bool CanPay(int bet) const;
    void UpdateBet();
    void ShowObstacles();
    void OnBetLeftClick();
    void OnBetRightClick();

    // A spin: TechAdventureSpin.cpp
    void OnclickGridStart();
    bool HasTechAdvAndDiamond() const;
    void GridStart();
    void OnWaitSlotTimeout() { isPlaying = false; }
    void OnRefreshed() {
        if (!isPlaying) InitUI();
    }
    engine::Until IsIn() const {
        return engine::Until([this] { return mIsIn; });
    }
    void ResStartRoulette(const Reply& reply);
    engine::Routine ShowSpin(Reply reply);
    engine::Routine PlayEffect(int resultIndex);
    engine::Routine ShowResult(Reply reply);
    engine::Routine ShowRewards(Reply reply);
    engine::Routine ShowFlyEffect(Record<pb::Item> item);

    TechAdventureMap* const m_Map = node.Get<TechAdventureMap>();
    engine::Bound<LoopSound> m_Plate{*this, "Plate"};
    engine::Bound<engine::Text> m_TxtTitle{*this, "TxtTitle"}, m_TextTravalCost{*this, "TextTravalCost"},
        m_TextDiamondCost{*this, "TextDiamondCost"};
    engine::Bound<StaticLabel, ExButton> m_TextBet{*this, "TextBet"};
    engine::Bound<> m_TravalItem{*this, "TravalItem"}, m_DiaItem{*this, "DiaItem"}, m_BtnEff{*this, "BtnEff"},
        m_ImgRed{*this, "BtnTech/ImgRed"}, m_Bottom{*this, "Bottom"}, mRewardItem{*this, "RewardItem"};
    engine::Bound<ExButton, engine::Image> m_BtnPlay{*this, "BtnPlay"};
    engine::Bound<ExButton> m_BtnBox{*this, "BtnBox"}, m_BtnTechAdventure{*this, "BtnTechAdventure"},
        m_BtnTech{*this, "BtnTech"}, m_BtnEvent{*this, "BtnEvent"}, m_BtnBet_L{*this, "BtnBet_L"},
        m_BtnBet_R{*this, "BtnBet_R"}, m_ImgTip{*this, "ImgTip"};
    engine::Bound<HelpBox> m_ImgHelp{*this, "ImgHelp"};
    std::vector<TechAdventurePreviewItem*> _magicItems;  // the cells by position, which counts from 1

    int areaId = 0, zoneId = 0, lastGridIndex = 1;  // the position of the lit cell
    std::vector<int> betList;
    size_t betIndex = 0;
    bool mIsIn = false;          // the main window shows this page
    bool isPlaying = false;      // until a spin's light has stopped and its results begin
    int OpenNextZoneNotice = 0;  // the zone that the last spin has opened
};

}  // namespace VX
