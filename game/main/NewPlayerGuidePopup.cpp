/*
 * Shows one guide step over whatever screen is in front, as a finger or as a message with a lit
 * frame, depending on the type in the table row. SetParameter has to come before Start, which
 * reads the row by mParam.guideType. From then on LateUpdate decides in each frame whether the
 * target is within reach, fades the layer accordingly and places everything anew, so the popup
 * follows a moving target. OnOk reports the step as read; a finger step ends when the popup is
 * closed from outside or its target stays away.
 */
#include <algorithm>

#include "core/EventManager.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/Global.h"
#include "data/events/GuideEvents.h"
#include "data/popups/MainPopups.h"
#include "data/tables/PresentationTables.h"
#include "engine/stage/Canvas.h"
#include "engine/widgets/CanvasGroup.h"
#include "game/main/GuideTarget.h"
#include "game/main/HollowOutMask.h"
#include "game/main/Lifted.h"
#include "ui/screens/PopupBase.h"
#include "ui/widgets/ExButton.h"

namespace VX {

using engine::Bound, engine::Node, engine::Rect, engine::Vector2;

// A step of the new-player guide: a finger at the button to press, or a message beside what it explains. It follows
// that, shows only while the player would get there without it, too, and soon goes when that ends.
class NewPlayerGuidePopup : public PopupBase {
public:
    using PopupBase::PopupBase;
    void SetParameter(const engine::Payload& parameter) override {
        mParam = ParameterOf(PopupConst::NewPlayerGuidePopup, parameter);
    }
    void Start() override;
    void LateUpdate() override;
    void OnDestroy() override;

private:
    void Point();
    void PlaceFinger();
    void Light();
    float HeightOfBox(const Rect& lit) const;
    void OnOk();

    Bound<> m_ImgRect{*this, "ImgRect"}, m_ImgLight{*this, "ImgLight"}, m_ImgBox{*this, "ImgBox"};
    Bound<engine::Canvas> m_Finger{*this, "Finger"};
    Bound<engine::Text> m_TxtMess{*this, "TxtMess"};
    Bound<ExButton> m_BtnOK{*this, "BtnOK"};
    engine::CanvasGroup& mLayer = *node.Get<engine::CanvasGroup>();

    GuideParam mParam;
    bool mPoints = false;
    Lifted mLifted;
    double mWaited = 0;
};

COMPONENT(NewPlayerGuidePopup);

void NewPlayerGuidePopup::Start() {
    constexpr int kFinger = 1;
    // Raised for as long as the popup lives; OnDestroy takes it back.
    Global::playerData->IsShowGuide = true;
    m_BtnOK.exButton->onClick += engine::Call<&NewPlayerGuidePopup::OnOk>(*this);
    const auto& row = CfgData::CfgNewPlayerGuide->Row(mParam.guideType);
    mPoints = row.type() == kFinger;
    m_Finger.node->SetActive(mPoints);
    for (Node* part : {m_ImgRect.node, m_ImgLight.node, m_ImgBox.node}) part->SetActive(!mPoints);
    if (!mPoints) m_TxtMess.text->text = CfgData::GetText(row.key());
}

void NewPlayerGuidePopup::LateUpdate() {
    constexpr double kPatience = 2;
    constexpr float kFadeTime = 0.2f;
    mLayer.blocksRaycasts = false;  // only what else is there counts
    const bool isFree = mParam.target && IsWithinReach(*mParam.target, mPoints);
    // Counts real seconds without reach and starts at 0 again as soon as the target is back. A
    // target covered for 1.9 seconds keeps its popup; past 2 seconds it closes, and with no target
    // at all it closes at once.
    mWaited = isFree ? 0 : mWaited + engine::Time::realDelta;
    if (mWaited > kPatience || !mParam.target) return ClosePopup();

    mLayer.blocksRaycasts = isFree;
    // A full fade takes kFadeTime: a frame of 0.05 seconds moves alpha by 0.25, so four such
    // frames go from 0 to 1. The clamp holds it there in the frames that follow.
    mLayer.alpha =
        std::clamp(mLayer.alpha + float(engine::Time::realDelta) / kFadeTime * (isFree ? 1 : -1), 0.0f, 1.0f);
    mPoints ? Point() : Light();
}

void NewPlayerGuidePopup::OnDestroy() {
    Global::playerData->IsShowGuide = false;
    // The target belongs to another screen, so it has to be put back before this popup is gone.
    mLifted.Lower();
}

// ---- What it shows ----

void NewPlayerGuidePopup::Point() {
    // Once faded out, the button goes back to its place instead of staying lifted above a layer
    // that can't be seen.
    if (mLayer.alpha == 0) return mLifted.Lower();
    const int order = GetBaseOrderId();
    // Three orders in a row: this popup, the target above it, the finger above both.
    mLifted.Lift(*mParam.target, order + 1);
    m_Finger.canvas->sortingOrder = order + 2;
    PlaceFinger();
}

// Below and to the right of the button's middle, which it doesn't cover, or turned where the screen ends there.
void NewPlayerGuidePopup::PlaceFinger() {
    engine::Transform& finger = m_Finger.node->transform;
    const Rect screen = node.transform.LocalRect(), button = mParam.target->transform.BoundsIn(&node.transform);
    // The tip lies 15% of the button's size from its middle. For a button of 200 by 100 and a
    // finger of 80 by 80, tip is (30, 15) and end is (110, 95).
    const Vector2 middle = button.Center(), tip = button.Size() * 0.15f, end = tip + finger.Size();
    // With the middle at x = 500 and the screen ending at 540, 500 + 110 is too far, so right is
    // -1 and the finger stands at 470, reaching left. The same is done downwards with up.
    const float right = middle.x + end.x > screen.max.x ? -1 : 1, up = middle.y - end.y < screen.min.y ? 1 : -1;
    finger.SetLocalPosition({middle.x + right * tip.x, middle.y + up * tip.y, 0});
    // A negative scale mirrors the picture, so that it still points at the button from the other
    // side.
    finger.localScale = {right, -up, 1};
}

// As the table has it, else where its subject is.
void NewPlayerGuidePopup::Light() {
    constexpr float kMargin = 10, kFrame = 30;
    // A cell of the table counts when it has the separator, as in "300|200". Size, light position
    // and box position are tested apart, so a row may give just one of them.
    const auto given = [](const std::string& text) { return text.find('|') != text.npos; };
    const auto pair = [](const std::string& text) { return Tool::Str2Vector3(text, '|'); };
    const auto& row = CfgData::CfgNewPlayerGuide->Row(mParam.guideType);
    engine::Transform &rect = m_ImgRect.node->transform, &light = m_ImgLight.node->transform;
    const Rect about = mParam.target->transform.BoundsIn(&node.transform), screen = node.transform.LocalRect();
    const auto fit = [&](Vector2 corner) {  // so that the frame is seen whole
        // Half of kFrame, as the light is kFrame larger than the rect in total. With the screen
        // starting at -540, a corner at -545 is moved to -525, which leaves 15 for the frame.
        constexpr float kEdge = kFrame / 2;
        return Vector2{std::clamp(corner.x, screen.min.x + kEdge, screen.max.x - kEdge),
                       std::clamp(corner.y, screen.min.y + kEdge, screen.max.y - kEdge)};
    };
    const Rect lit{fit(about.min - Vector2{kMargin, kMargin}), fit(about.max + Vector2{kMargin, kMargin})};
    rect.SetLocalPosition(engine::Vector3(lit.Center().x, lit.Center().y, 0));
    rect.SetSize(lit.Size());
    if (given(row.size())) rect.SetSize(Vector2(pair(row.size())));
    if (given(row.lightPosition())) rect.SetLocalPosition(pair(row.lightPosition()));
    // Comes after the table's values have been applied, so that the light surrounds the final
    // rect. The box below relies on the same order.
    light.SetLocalPosition(rect.LocalPosition());
    light.SetSize(rect.Size() + Vector2{kFrame, kFrame});
    m_ImgBox.node->transform.SetLocalPosition(given(row.boxPosition())
                                                  ? pair(row.boxPosition())
                                                  : engine::Vector3(0, HeightOfBox(rect.BoundsIn(&node.transform)), 0));
    node.Get<HollowOutMask>()->SetTarget(m_ImgRect.node);
}

// Below or above what is lit, wherever there is more room.
float NewPlayerGuidePopup::HeightOfBox(const Rect& lit) const {
    constexpr float kGap = 40;
    const Rect screen = node.transform.LocalRect();
    const float half = m_ImgBox.node->transform.Size().y / 2 + kGap;
    // On a screen from -960 to 960, something lit from -100 to 300 has 860 below and 660 above, so
    // the box goes below. If it is 200 high, half is 140 and its middle lies at -240.
    const bool below = lit.min.y - screen.min.y > screen.max.y - lit.max.y;
    // The clamp keeps the box and its gap on the screen, which has to be at least twice half in
    // height.
    return std::clamp(below ? lit.min.y - half : lit.max.y + half, screen.min.y + half, screen.max.y - half);
}

void NewPlayerGuidePopup::OnOk() {
    ClosePopup();
    // NewPlayerGuide listens for this and takes guideType as the id of the step that was read.
    EventManager::Broadcast(EventIds::MysteryGuide, mParam.guideType);
}

}  // namespace VX
