/*
 * Shows a box that is loaded from local files, so a request and its box are apart in time. sOrder
 * ties them together: Close raises it, and a load that finishes with an older number makes no box.
 * ShowWndAsync leaves closing to its caller, while Ask closes the box itself.
 */
#include "ui/boxes/TipPopup.h"

#include "core/PathTool.h"
#include "core/ResourceManager.h"
#include "engine/scene/Scene.h"

namespace VX {

COMPONENT(TipPopup);

void TipPopup::Awake() {
    m_BtnOk.exButton->onClick += {*this, [this] { mOnClick(PopupType::Ok); }};
    m_BtnCancel.exButton->onClick += {*this, [this] { mOnClick(PopupType::Cancel); }};
}

void TipPopup::ShowWndAsync(PopupType popUp, const std::string& contxt, engine::Callback<PopupType> onClick) {
    // Also raises sOrder, so the number must be captured after it.
    Close();
    const auto show = [=, order = sOrder](std::shared_ptr<const engine::ObjectTemplate> asset) {
        engine::Node* root = engine::Scene::Find("LoadingRoot");
        // If a second request raises sOrder from 1 to 2 while the first still loads, the first
        // comes back with 1 and stops here.
        if (!asset || !root || order != sOrder) return;
        Instance = engine::Node::Make(asset->layout, asset->name, *root).Get<TipPopup>();
        Instance->m_BtnOk.node->SetActive(popUp != PopupType::Cancel);
        Instance->m_BtnCancel.node->SetActive(popUp != PopupType::Ok);
        Instance->m_TextContent.text->text = contxt;
        Instance->mOnClick = onClick;
    };
    ResourceManager::LoadAssetAsyncOfPath<engine::ObjectTemplate>(
        PathTool::GetAbsolutePath(ResLoadLocation::Local, "InitData/Prefabs/TipPopup.prefab"),
        {engine::Process(), show});
}

engine::Pending<TipPopup::PopupType> TipPopup::Ask(PopupType popUp, const std::string& contxt) {
    engine::Pending<PopupType> answer;
    ShowWndAsync(popUp, contxt, {engine::Process(), [answer](PopupType button) mutable {
                                     // Closing comes before the answer; the other way round, a box
                                     // shown in response to the answer would be closed at once.
                                     Close();
                                     answer.Succeed(button);
                                 }});
    return answer;
}

void TipPopup::Close() {
    // Counts even when no box is up, which is how one still loading gets called off.
    ++sOrder;
    if (Instance) Instance->node.Destroy();
}

bool TipPopup::IsShowing() { return Instance && Instance->node.ActiveInTree(); }

void TipPopup::BringToFront() {
    if (Instance) Instance->node.SetAsLastSibling();
}

}  // namespace VX
