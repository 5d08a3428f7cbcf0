/*
 * Loads head pictures and frames and styles player names. A built-in picture is stored as a number
 * in text; PictureNumber reads it both for loading and for the player's own choice in
 * RoleHeadChoiceId.
 */
#include <charconv>

#include "core/ResNameConst.h"
#include "core/Tool.h"
#include "data/PlayerData.h"
#include "engine/widgets/Outline.h"

namespace VX {
namespace {

using engine::Image, engine::Outline, engine::Text;

constexpr engine::Color kVipName{0.9607843f, 0.76862746f, 0.1882353f, 1},
    kPlainName{0.4862745f, 0.3647059f, 0.25882354f, 1};

// The number of a built-in picture, 0 for anything else.
int PictureNumber(const pb::HeadImage* head) {
    if (!head || head->type() != 1) return 0;
    const std::string& text = head->headurl();
    int number = 0;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number: "12" gives 12, while "12a", "", "-3" and a value too big
    // for int give 0.
    return read.ec == std::errc() && read.ptr == text.data() + text.size() ? std::max(number, 0) : 0;
}

void LoadHead(const pb::HeadImage* head, Image* image) {
    image->sprite = nullptr;  // a row may have shown another player
    // Whatever has no number of its own falls back to picture 1.
    Tool::LoadImage(*image, ResNameConst::BaseHeadName + std::to_string(std::max(PictureNumber(head), 1)));
}

}  // namespace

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
    // Here 0 becomes -1, so no built-in picture counts as chosen, although LoadHead would still
    // show picture 1.
    RoleHeadChoiceId = number > 0 ? number : -1;
}

void PlayerData::SetPlayerNameColor(Text* text, bool vip, bool unVipUseDefltColor) const {
    if (!text || (!vip && unVipUseDefltColor)) return;
    text->color = vip ? kVipName : kPlainName;
    auto* outline = text->node.Get<Outline>();
    // Text objects can be reused for other players, so the outline is added only if absent and
    // taken off again for a plain name.
    if (vip && !outline) text->node.Add<Outline>();
    if (!vip && outline) text->node.Remove(*outline);
}

}  // namespace VX
