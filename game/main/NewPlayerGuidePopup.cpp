#include <algorithm>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/GuideConst.h"
#include "data/PopupConst.h"
#include "engine/Canvas.h"
#include "engine/widgets/ScrollRect.h"
#include "game/main/HollowOutMask.h"
#include "ui/ExButton.h"
#include "ui/PopupBase.h"

namespace VX {

// A step of the new-player guide: a finger at the button to press, or a message beside what it explains.
class NewPlayerGuidePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mParam = std::any_cast<const GuideParam&>(parameter);
    }
    void Start() override {
        Global::playerData->IsShowGuide = true;
        m_BtnOK.exButton->onClick += engine::Call<&NewPlayerGuidePopup::OnOk>(*this);
        constexpr int kFinger = 1;
        const auto& row = CfgData::CfgNewPlayerGuide->Row(mParam.guideType);
        mPoints = row.type() == kFinger;
        m_Finger.node->SetActive(mPoints);
        for (engine::Node* part : {m_ImgRect.node, m_ImgLight.node, m_ImgBox.node}) part->SetActive(!mPoints);
        mPoints ? Point() : Explain(row);
        node.Get<HollowOutMask>()->SetTarget(mPoints ? nullptr : m_ImgRect.node);
    }
    void Update() override {  // without its button there would be no way out
        engine::Node* button = mParam.button.Get();
        if (mPoints && !(button && CanPress(*button))) Global::playerData->RemoveGuide(button, mParam.guideType);
    }
    void OnDestroy() override { Global::playerData->OnGuideClosed(); }

private:
    static bool CanPress(const engine::Node& button) {  // or what is in it
        return button.ActiveInTree() && engine::ScrollRect::AllShow(button) &&
               std::ranges::any_of(button.GetAll<engine::Control>(), &engine::Control::Usable);
    }

    void Point() {
        constexpr int kAboveGuided = 201;
        if (!m_Finger.node->Get<engine::Canvas>()) {
            auto& canvas = m_Finger.node->Add<engine::Canvas>();
            canvas.overrideSorting = true;
            canvas.sortingOrder = kAboveGuided;
        }
        if (mParam.button) m_Finger.node->transform.SetPosition(mParam.button->transform.Position());
    }

    void Explain(const CfgNewPlayerGuideItem& row) {
        const auto given = [](const std::string& text) { return text.find('|') != text.npos; };
        const auto pair = [](const std::string& text) { return Tool::Str2Vector3(text, '|'); };
        engine::Transform &rect = m_ImgRect.node->transform, &light = m_ImgLight.node->transform;
        if (given(row.boxPosition())) m_ImgBox.node->transform.SetLocalPosition(pair(row.boxPosition()));
        if (given(row.size())) rect.SetSize(engine::Vector2(pair(row.size())));
        if (given(row.lightPosition())) {
            rect.SetLocalPosition(pair(row.lightPosition()));
        } else if (PlacedByNode(mParam.guideType) && mParam.subject) {
            rect.SetPosition(mParam.subject->transform.Position());
        }
        light.SetLocalPosition(rect.LocalPosition());
        light.SetSize(rect.Size() + engine::Vector2{30, 30});
        m_TxtMess.text->text = CfgData::GetText(row.key());
    }

    static bool PlacedByNode(int step) {
        using G = GuideConst;
        static constexpr int kSteps[] = {G::Home0,
                                         G::OneGoldHole3,
                                         G::ChallengeTower0,
                                         G::ChallengeTower2,
                                         G::ChallengeTower3,
                                         G::Bet1,
                                         G::Pet1,
                                         G::Pet5,
                                         G::Pet7,
                                         G::Pet8,
                                         G::Pet9,
                                         G::Attack3,
                                         G::Attack4};
        return std::ranges::find(kSteps, step) != std::end(kSteps);
    }

    void OnOk() {
        ClosePopup();
        EventManager::Broadcast(EventIds::MysteryGuide, mParam.guideType);
    }

    engine::Bound<> m_ImgRect{*this, "ImgRect"}, m_ImgLight{*this, "ImgLight"}, m_ImgBox{*this, "ImgBox"},
        m_Finger{*this, "Finger"};
    engine::Bound<engine::Text> m_TxtMess{*this, "TxtMess"};
    engine::Bound<ExButton> m_BtnOK{*this, "BtnOK"};
    GuideParam mParam;
    bool mPoints = false;
};

COMPONENT(NewPlayerGuidePopup);

}  // namespace VX
