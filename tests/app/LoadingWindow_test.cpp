/*
 * Walks the loading window through one life in a single test: updates before it exists, its place
 * below an open box, the limits of its bar, the end callback and its closing. The steps build on
 * each other, so their order matters.
 */
#include "app/LoadingWindow.h"

#include "core/ResourceManager.h"
#include "tests/World.h"
#include "ui/boxes/TipPopup.h"

namespace VX {
namespace {

class LoadingWindowTest : public World {
protected:
    LoadingWindowTest() {
        if (!ResourceManager::GetLoadAssetsController()) ResourceManager::Initialize();
        Make(R"("Canvas")", "LoadingRoot");
    }
};

TEST_F(LoadingWindowTest, ShowsHowFarTheStartIs) {
    LoadingWindow::OnUpdate(0.5f, "nobody sees it");
    // With no window the update is dropped, and the amount reads as full.
    EXPECT_EQ(LoadingWindow::FillAmount(), 1);
    TipPopup::ShowWndAsync(TipPopup::PopupType::Ok, "a box", {});
    Run(0.1);
    LoadingWindow::ShowWndAsync();
    Run(0.1);
    engine::Node& root = *engine::Scene::Find("LoadingRoot");
    // The box was opened first, yet must remain the last child, with the loading window placed
    // before it.
    EXPECT_EQ(root.Children().back()->name, "TipPopup");

    LoadingWindow::OnUpdate(0.5f, "half");
    EXPECT_EQ(LoadingWindow::FillAmount(), 0.5f);
    EXPECT_TRUE(Shown("half"));
    LoadingWindow::OnUpdate(-0.5f);
    EXPECT_EQ(LoadingWindow::FillAmount(), 0);
    int ends = 0;
    LoadingWindow::onEndValue = {root, [&](bool full) { ends += full; }};
    LoadingWindow::OnUpdate(0.99f);
    EXPECT_EQ(ends, 0);
    LoadingWindow::OnUpdate(1);
    // A second full update must not report the end again: ends stays 1.
    LoadingWindow::OnUpdate(1);
    EXPECT_EQ(ends, 1);
    root.SetActive(false);
    root.SetActive(true);
    // Switching the root off and on starts the bar afresh, from 1 back to 0.
    EXPECT_EQ(LoadingWindow::FillAmount(), 0);

    LoadingWindow::Close();
    EXPECT_FALSE(Shown("half"));
}

}  // namespace
}  // namespace VX
