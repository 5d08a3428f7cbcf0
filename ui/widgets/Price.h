#pragma once
#include <string>
#include <vector>

#include "engine/touch/Aim.h"
#include "engine/touch/Touch.h"
#include "engine/widgets/Text.h"

namespace VX {

// Of a button that costs something: a press pays what could be read. Once it has been pressed, and whenever its
// price changes, it waits until the player can have read that. "@price" names the texts that tell it.
class Price : public engine::Component, public engine::IPressed, public engine::INews {
public:
    using Component::Component;
    void Start() override;
    void LateUpdate() override;
    void OnPointerClick(const engine::Pointer&) override { mSince = engine::Time::real; }
    bool IsRead() const override;

private:
    std::string Told() const;

    std::vector<engine::Ref<engine::Text>> mTexts;
    std::string mTold;
    double mSince = -1;  // when it came to say that
};

}  // namespace VX
