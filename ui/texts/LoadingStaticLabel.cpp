/*
 * Looks its text up by id and arguments in LoadingLanguageCfgData, at the start, on new arguments
 * and on each language change.
 */
#include "core/EventManager.h"
#include "data/LoadingLanguageCfgData.h"
#include "data/events/PlayerEvents.h"
#include "engine/widgets/Text.h"

namespace VX {

// A text that shows before the game's texts are there: "@textId" names it.
class LoadingStaticLabel : public engine::Component {
public:
    using Component::Component;
    void Start() override {
        SetText();
        EventManager::Listen(EventIds::Event_Language_Change, engine::Call<&LoadingStaticLabel::SetText>(*this));
    }
    void SetParameter(const engine::Payload& arguments) override {
        // The payload must hold a vector of strings, as any_cast throws on another type. They are
        // kept, so that a language change can fill them in again.
        mArguments = std::any_cast<const std::vector<std::string>&>(arguments);
        SetText();
    }

private:
    void SetText() {
        auto* label = node.Get<engine::Text>();
        if (!label) return;
        const std::string text = LoadingLanguageCfgData::GetText(mTextId, mArguments);
        // An id that yields nothing shows up on screen instead of leaving a gap.
        label->text = text.empty() ? "error" : text;
    }

    const std::string mTextId = node.Setting<std::string>("textId");
    std::vector<std::string> mArguments;
};

WIDGET(LoadingStaticLabel);

}  // namespace VX
