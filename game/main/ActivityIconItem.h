#pragma once
#include "game/main/IActivityBar.h"
#include "protocol/Protocol.h"
#include "protocol/Record.h"
#include "ui/screens/PopupBase.h"
#include "ui/texts/StaticLabel.h"
#include "ui/widgets/ExButton.h"

namespace VX {

// A running activity on the slot page, with the time that is left. The score-rank activity has its bar here.
class ActivityIconItem : public engine::Component {
public:
    using Component::Component;
    void SetData(const Record<pb::Activity>& activity);
    int ActId() const { return mActivity->id(); }
    int MainActType() const;

    // Points fly in, the bar slides out and shows them.
    engine::Routine StartCheckScoreRankReward(int points);

    void Start() override;

private:
    void OpenActUI();
    void LoadScoreRankBar();
    engine::Routine CountDown();

    engine::Bound<engine::Image> m_ImgIcon{*this, "ImgIcon"}, m_ImgIconBg{*this, "ImgIconBg"};
    engine::Bound<StaticLabel> m_Name{*this, "Name"};
    engine::Bound<engine::Text> m_TextTime{*this, "TextTime"};
    engine::Bound<> m_ProgressContainer{*this, "ProgressContainer"};
    Record<pb::Activity> mActivity;
    engine::Ref<engine::Node> mBar;
    bool mLoadsBar = false;
};

}  // namespace VX
