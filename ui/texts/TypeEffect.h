#pragma once
#include "engine/widgets/Text.h"

namespace VX {

// Writes the text of its node out, character by character. Coloured runs keep their colour.
class TypeEffect : public engine::Component {
public:
    using Component::Component;
    void Start() override {
        if (node.Setting("startsItself", false)) StartEffect();
    }
    float TypeTimeSpace = 0.05f;  // seconds for each
    void StartEffect();
    bool FinishEffect();  // all of it now; false: it was all there

private:
    engine::Routine Type();
    std::string mContent;  // the whole text, while it is not all there
    engine::RoutineHandle mTyping;
};

}  // namespace VX
