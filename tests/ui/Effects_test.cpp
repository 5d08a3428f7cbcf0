/*
 * Plays the visual effects in simulated time and checks how they look at the start, halfway and at
 * the end: counting numbers, written text, bursts of coins, particles, fades and the burning
 * screen. A test builds a node from a JSON description, lets time run and reads the component's
 * public state. The times are chosen with some room around the length of each effect, so changing
 * a duration can break a test though the effect still works.
 */
#include "engine/draw/Shader.h"
#include "engine/motion/Particles.h"
#include "engine/sound/Audio.h"
#include "engine/widgets/Image.h"
#include "tests/UiWorld.h"
#include "ui/effects/CoinsWonEffect.h"
#include "ui/effects/EffectUtils.h"
#include "ui/effects/EffectsManager.h"
#include "ui/effects/ParticleSystemMove.h"
#include "ui/sound/SoundManager.h"
#include "ui/texts/CountCashEffect.h"
#include "ui/texts/TypeEffect.h"

namespace VX {
namespace {

class EffectsTest : public UiWorld {};

TEST_F(EffectsTest, NumbersRunToTheirEnd) {
    auto& text = *Make("\"Text\"", "Coins").Get<engine::Text>();
    // With true the number is written in full with its commas. With false, below, it is shortened
    // and takes the prefix, so 7001 ends as "+7.0K".
    CountCashEffect::StartCountCashEffect(text, 1000, 7000, true);
    Run(0.25);
    EXPECT_NE(text.text, "7,000");
    Run(0.3);
    EXPECT_EQ(text.text, "7,000");
    CountCashEffect::StartCountCashEffect(text, 7000, 7001, false, "+");
    Run(0.35);
    EXPECT_EQ(text.text, "+7.0K");
}

// Each step adds one visible letter and closes a tag that is still open, so the markup is complete
// at every moment. The ö takes two bytes in UTF-8 but must arrive in one step.
TEST_F(EffectsTest, AWrittenTextNeverShowsABrokenTag) {
    auto& node = Make(R"({"@is": "Text TypeEffect", "@text": "a<color=#FF0000FF>bc</color>ö"})", "Line");
    auto& text = *node.Get<engine::Text>();
    // Kept before the effect starts, since that empties the text.
    const std::string whole = text.text;
    node.Get<TypeEffect>()->StartEffect();
    std::vector<std::string> steps;
    RunUntil([&] {
        if (steps.empty() || steps.back() != text.text) steps.push_back(text.text);
        return text.text == whole;
    });
    EXPECT_EQ(steps, (std::vector<std::string>{"", "a", "a<color=#FF0000FF>b</color>", "a<color=#FF0000FF>bc</color>",
                                               whole}));
}

// The number of coins is a share of 60: 100, 80, 65, 50, 35 or 20 percent, by which symbols the
// reels show. Three attacks still throw the 12 coins of the lowest step, but without a sound.
TEST_F(EffectsTest, AWinBurstsByWhatTheReelsShow) {
    SoundManager::Instance();
    Run(0.1);
    enum { Coin = 1, Sack, Attack };
    const struct {
        std::vector<int> reels;
        std::string sound;
        size_t coins;  // of 60
    } cases[] = {{{Sack, Sack, Sack}, "coins_rain", 60},  {{Coin, Coin, Coin}, "coins_many", 48},
                 {{Sack, Sack, Coin}, "coins_many", 39},  {{Coin, Sack, Coin}, "coins_few", 30},
                 {{Coin, Coin, Attack}, "coins_few", 21}, {{Attack, Coin, Attack}, "coins_few", 12},
                 {{Attack, Attack, Attack}, "", 12}};
    for (const auto& [reels, sound, coins] : cases) {
        pb::SpinResult result;
        for (int symbol : reels) result.add_slotid(symbol);
        EffectsManager::ActivateSlotCoinsThrowEffect(result, *canvas, 30);
        Run(0.05);
        const auto sources = engine::Scene::Root().GetAll<engine::AudioSource>(false);
        const auto playing = std::ranges::find_if(sources, [](auto* source) { return source->Playing(); });
        EXPECT_EQ(playing == sources.end() ? "" : (*playing)->Clip()->name, sound);
        const auto* burst = engine::Screen::Find("Coins")->Get<engine::ParticleSystem>();
        EXPECT_EQ(burst->particles.size(), coins);
        EXPECT_EQ(burst->sortingOrder, 30);
        // Lets the burst end and its popup close, so that the next case finds only its own sound
        // and coins.
        Run(2.5);
        EXPECT_FALSE(Open<CoinsWonEffect>());
    }
}

TEST_F(EffectsTest, ParticlesEndAtTheirTarget) {
    auto& node = Make(R"({"@is": "ParticleSystem ParticleSystemMove", "@rate": 20, "@duration": 0.2})");
    auto& particles = *node.Get<engine::ParticleSystem>();
    node.Get<ParticleSystemMove>()->SetTargetPos({30, 40});
    const auto farthest = [&] {
        float most = 0;
        for (const auto& particle : particles.particles)
            most = std::max(most, (particle.position - engine::Vector3(30, 40)).Length());
        return most;
    };
    Run(0.7);
    // The target lies 50 away from the origin (30, 40, 50), so early on a particle is still more
    // than 40 off.
    EXPECT_GT(farthest(), 40);
    // Stops just before the last particle dies, when it must have nearly arrived.
    RunUntil([&] { return particles.particles.empty() || particles.particles.back().life < 0.02f; });
    EXPECT_LT(farthest(), 10);
    EffectUtils::Replay(node);
    Run(0.3);
    EXPECT_FALSE(particles.particles.empty());
}

TEST_F(EffectsTest, APictureFadesInOnceItIsThere) {
    auto& image = *Make(R"({"@is": "Image GraphicAlpha", "@color": "#FFFFFF80"})").Get<engine::Image>();
    const float half = 128 / 255.0f;
    // Without a sprite the image stays invisible. The fade starts when the sprite is there and
    // ends at the image's own alpha, 0x80 or 128 of 255, not at full strength.
    EXPECT_EQ(image.color.a, 0);
    image.sprite = std::make_shared<engine::Sprite>("coin", R"({"size": [10, 10]})");
    Run(0.2);
    EXPECT_TRUE(image.color.a > 0 && image.color.a < half);
    Run(0.3);
    EXPECT_EQ(image.color.a, half);
}

TEST_F(EffectsTest, WhatLiesBehindADialogIsDimmed) {
    auto& image = *Make(R"("Image UIImageFader")").Get<engine::Image>();
    EXPECT_EQ(image.color, (engine::Color{0, 0, 0, 0}));
    Run(0.4);
    EXPECT_EQ(image.color, (engine::Color{0, 0, 0, 0.6f}));
}

TEST_F(EffectsTest, AFireBurnsThePictureAwayOnce) {
    auto& screen = Make(R"({"@is": "FireAnimController", "OldUI": {}, "NewUI": {}, "FireEffect": {}})");
    // Found before the effect runs, because OldUI is moved under FireEffect while it burns. The
    // references stay good, as the nodes themselves remain.
    const engine::Node &before = *screen.Find("OldUI"), &after = *screen.Find("NewUI"),
                       &fire = *screen.Find("FireEffect");
    Run(1.5);
    EXPECT_EQ(before.Parent(), &fire);
    EXPECT_NEAR(engine::Shader::globals["_FireAnimTime"], 1.5f, 0.05f);
    Run(1.6);
    EXPECT_TRUE(!before.Active() && after.Active() && !fire.Active());
    // The shader value is global to all drawing, so it has to return to 0 when the fire is over.
    EXPECT_EQ(engine::Shader::globals["_FireAnimTime"], 0);
}

}  // namespace
}  // namespace VX
