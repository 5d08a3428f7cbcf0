#include <charconv>

#include "core/CoroutineRunner.h"
#include "core/ResNameConst.h"
#include "core/Tool.h"
#include "data/CfgData.h"
#include "data/IPlayerServices.h"
#include "data/PlayerData.h"
#include "data/PopupConst.h"
#include "data/WithId.h"
#include "engine/Canvas.h"
#include "engine/Log.h"
#include "engine/Raycaster.h"
#include "engine/widgets/Outline.h"

namespace VX {
namespace {

using engine::Canvas, engine::Raycaster, engine::Image, engine::Node, engine::Outline, engine::Ref, engine::Sprite,
    engine::Text;

constexpr int kLastGuideLevel = 5, kGuideOrder = 200, kFramesToGuide = 10;
constexpr engine::Color kVipName{0.9607843f, 0.76862746f, 0.1882353f, 1},
    kPlainName{0.4862745f, 0.3647059f, 0.25882354f, 1};

// Most steps explain things to new players; these come with features that open later.
bool ShowsAtEveryLevel(int guideType) {
    return (guideType >= 29 && guideType <= 40) || (guideType >= 42 && guideType <= 44);
}

// The number of a built-in picture, 0 for anything else.
int PictureNumber(const pb::HeadImage* head) {
    if (!head || head->type() != 1) return 0;
    const std::string& text = head->headurl();
    int number = 0;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    return read.ec == std::errc() && read.ptr == text.data() + text.size() ? std::max(number, 0) : 0;
}

void LoadHead(const pb::HeadImage* head, Image* image) {
    Tool::LoadImage(*image, ResNameConst::BaseHeadName + std::to_string(std::max(PictureNumber(head), 1)));
}

}  // namespace

bool PlayerData::CheckGuideOver(int id) const {
    const auto* row = CfgData::CfgNewPlayerGuide->Get(id);
    return row && GuideValues.Find(WithId(row->node()));
}

bool PlayerData::IsGuiding() const { return mGuideComes || Services().IsGuideShowing(); }

bool PlayerData::AddGuide(Node* target, int guideType, Node* positionNode) {
    if (IsGuiding()) return false;  // one at a time
    if (!ShowsAtEveryLevel(guideType) && GetCiviUpdateLv() > kLastGuideLevel) return false;
    if (NoShowGuide || !CfgData::CfgNewPlayerGuide->Get(guideType)) return false;
    engine::Log::Info("Guide--------------------------------{}", guideType);
    mGuideComes = true;
    Services().ShowNetWaiting();
    const auto show = [this, param = GuideParam{guideType, target, positionNode}, isAimed = target != nullptr] {
        mGuideComes = false;
        if (param.target) LiftGuided(*param.target);
        if (param.target || !isAimed) Services().ShowPopup(PopupConst::NewPlayerGuidePopup, param);
        Services().CloseNetWaiting();
    };
    CoroutineRunner::DelayFrameCall(kFramesToGuide, {*this, show});
    return true;
}

// Draws a button above the guide's dark layer, where it still takes the press.
void PlayerData::LiftGuided(Node& node) {
    LowerGuided();
    auto* canvas = node.Get<Canvas>();
    mGuided = {&node, !canvas, !node.Get<Raycaster>(), canvas && canvas->overrideSorting,
               canvas ? canvas->sortingOrder : 0};
    if (!canvas) canvas = &node.Add<Canvas>();
    if (mGuided.addedRaycaster) node.Add<Raycaster>();
    canvas->overrideSorting = true;
    canvas->sortingOrder = kGuideOrder;
}

void PlayerData::LowerGuided() {
    const Guided guided = std::exchange(mGuided, {});
    if (!guided.node) return;
    auto* canvas = guided.node->Get<Canvas>();
    auto* raycaster = guided.node->Get<Raycaster>();
    if (guided.addedRaycaster && raycaster) guided.node->Remove(*raycaster);
    if (canvas && guided.addedCanvas) {
        guided.node->Remove(*canvas);
    } else if (canvas) {
        canvas->overrideSorting = guided.overrode;
        canvas->sortingOrder = guided.order;
    }
}

void PlayerData::RemoveGuide(Node* target, int) {
    if (NoShowGuide) return;
    if (target && mGuided.node.Get() == target) LowerGuided();
    Services().ClosePopup(PopupConst::NewPlayerGuidePopup.name);
}

void PlayerData::LoadMyHeadImg(Image* image) const { LoadHead(HeadImage.get(), image); }

void PlayerData::LoadOtherHeadImg(const Record<pb::HeadImage>& head, Image* image) const {
    LoadHead(head.get(), image);
}

void PlayerData::LoadHeadBox(Image* image, bool vip) const {
    Tool::LoadImage(*image, vip ? "touxiangkuangVIP" : "touxiangkuang");
}

void PlayerData::UpdateHeadImg(const Record<pb::HeadImage>& head) {
    HeadImage = head;
    if (!HeadImage) {
        HeadImage = NewRecord<pb::HeadImage>();
        HeadImage->set_type(1);
        HeadImage->set_headurl("1");
    }
    const int number = PictureNumber(HeadImage.get());
    RoleHeadChoiceId = number > 0 ? number : -1;
}

void PlayerData::SetPlayerNameColor(Text* text, bool vip, bool unVipUseDefltColor) const {
    if (!text || (!vip && unVipUseDefltColor)) return;
    text->color = vip ? kVipName : kPlainName;
    auto* outline = text->node.Get<Outline>();
    if (vip && !outline) text->node.Add<Outline>();
    if (!vip && outline) text->node.Remove(*outline);
}

}  // namespace VX
