/*
 * Gives a toast its words for an error code, and moves it through its short life until its node is
 * destroyed.
 */
#include "ui/boxes/ErrorCodeToast.h"

#include "data/CfgData.h"
#include "data/tables/TextTables.h"
#include "engine/tween/Tween.h"

namespace VX {

COMPONENT(ErrorCodeToast);

void ErrorCodeToast::SetErrorCode(int errorCode) {
    const std::string own = "error_code_" + std::to_string(errorCode);
    // Code 1234 looks for "error_code_1234"; if the language table lacks it, the text of
    // "error_code_1" is shown.
    SetToastConetnt(CfgData::GetText(CfgData::CfgLang->Get(own) ? own : "error_code_1"));
}

void ErrorCodeToast::Rise() {
    auto& group = *node.Get<engine::CanvasGroup>();
    const float start = node.transform.LocalPosition().y;
    group.alpha = 0;
    // Half a second to come, 1.5 to stay and half a second to go. Both heights count from the
    // start, so the second move adds only 50.
    engine::Sequence()
        .Append(engine::Tween::MoveY(node, start + 100, 0.5f))
        .Join(engine::Tween::Fade(group, 1, 0.5f))
        .AppendInterval(1.5f)
        .Append(engine::Tween::MoveY(node, start + 150, 0.5f))
        .Join(engine::Tween::Fade(group, 0, 0.5f))
        .OnComplete(engine::Call<&engine::Node::Destroy>(node));
}

}  // namespace VX
