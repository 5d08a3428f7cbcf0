#include "engine/assets/Content.h"
#include "tests/UiWorld.h"
#include "ui/texts/StaticLabel.h"

namespace VX {
namespace {

class LayoutsTest : public UiWorld {
protected:
    void Open(const engine::Catalogue::Entry& entry) {
        engine::Log::sink = [](engine::Log::Level level, const std::string& text) {
            if (level >= engine::Log::kError) ADD_FAILURE() << text;  // a picture or a clip that isn't there
        };
        engine::Node& screen = Make(engine::Content::Read(*entry.file).c_str(), entry.name);
        for (const auto* label : screen.GetAll<StaticLabel>())
            if (!label->textId.empty()) {
                EXPECT_FALSE(CfgData::GetText(label->textId).ends_with(" not exists")) << label->textId;
            }
        screen.Destroy();
    }
};

// What the code of a screen looks for is in its layout, and what the layout names is there too.
TEST_F(LayoutsTest, EveryLayoutOpens) {
    const auto& content = engine::Content::InUse();
    for (const std::string& key : content.Keys()) {
        if (!key.ends_with(".prefab")) continue;
        const auto& entry = *content.Find(key);
        SCOPED_TRACE(entry.name);
        EXPECT_NO_THROW(Open(entry));
    }
}

}  // namespace
}  // namespace VX
