#pragma once
#include "core/tween/TweenComponent.h"
#include "tests/LoadTables.h"
#include "tests/World.h"
#include "ui/screens/UIManager.h"

// A game with the roots of its screens, its tables and texts, but no server.
class UiWorld : public World {
public:
    // A screen of a test's own, as if it had been loaded before.
    static void Offer(const std::string& name, const std::string& layout) {
        using namespace VX;
        const std::string path = ResourcesConfigManager::GetLoadPath(ResourceManager::LoadType(), name);
        ResourceManager::GetLoadAssetsController()->GetLoadAssets()[path] =
            std::make_shared<AssetsData>(path, std::make_shared<const engine::ObjectTemplate>(name, layout));
    }

protected:
    UiWorld() {
        static const bool loaded = LoadTables();
        EXPECT_TRUE(loaded);
        VX::ResourceManager::ClearCaches();
        std::shared_ptr<const engine::ObjectTemplate> layout;
        VX::ResourceManager::LoadAssetAsync<engine::ObjectTemplate>(
            "ScreenRoots", {engine::Process(), [&](auto loaded) { layout = loaded; }});
        Run(0.1);
        engine::Node& made = engine::Node::Make(layout->layout, "Canvas", engine::Scene::Root());
        canvas->Destroy();
        canvas = &made;
        VX::UIManager::Init(*Find("LoadingMask").Get<VX::TweenComponent>(), Find("WindowRoot"), Find("PopupRoot"),
                            Find("ToastRoot"));
    }
    ~UiWorld() override { VX::UIManager::CloseAll(); }

    // Below the roots, null where there is none.
    template <class T>
    T* Open() const {
        const auto found = canvas->GetAll<T>(false);
        return found.empty() ? nullptr : found.front();
    }
    engine::Node& Find(const char* name) const { return *canvas->Find(name); }
};
