/*
 * Loads the window's template in the background and puts one instance under LoadingRoot; the
 * static methods work through the shared reference to it, and drop what is written while there is
 * none.
 */
#include "app/LoadingWindow.h"

#include <algorithm>

#include "core/PathTool.h"
#include "core/ResourceManager.h"
#include "engine/scene/Scene.h"
#include "ui/boxes/TipPopup.h"

namespace VX {

COMPONENT(LoadingWindow);

void LoadingWindow::ShowWndAsync() {
    const auto place = [](std::shared_ptr<const engine::ObjectTemplate> asset) {
        engine::Node* root = engine::Scene::Find("LoadingRoot");
        if (!asset || !root) return;
        // Takes away an earlier window, so that there is one at most.
        Close();
        instance = engine::Node::Make(asset->layout, asset->name, *root).Get<LoadingWindow>();
        // A popup that opened before the window had loaded would otherwise lie beneath it.
        TipPopup::BringToFront();
    };
    ResourceManager::LoadAssetAsyncOfPath<engine::ObjectTemplate>(
        PathTool::GetAbsolutePath(ResLoadLocation::Local, "InitData/Prefabs/LoadingWindow.prefab"),
        {engine::Process(), place});
}

void LoadingWindow::OnUpdate(float value, const std::string& text) {
    if (!instance) return;
    instance->m_loadBar.progressBar->SetProgressBarValue(std::max(value, 0.0f));
    if (!text.empty()) instance->m_loadingText.text->text = text;
    // The callback is taken out before it runs, so a second write at 1, even from within it,
    // doesn't call it again.
    if (FillAmount() >= 1) std::exchange(onEndValue, {})(true);
}

float LoadingWindow::FillAmount() { return instance ? instance->m_loadBar.progressBar->FillAmount() : 1; }

void LoadingWindow::Close() {
    if (instance) instance->node.Destroy();
}

}  // namespace VX
