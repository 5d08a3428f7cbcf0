/*
 * Draws a line of fire at the height that a burn has reached, and cuts away what lies below it.
 * Both parts take that height from Flames::Burnt, so the flames stay on the edge of the cut as
 * long as their nodes cover the same area.
 */
#include "ui/effects/Flames.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Assets.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Shader.h"
#include "engine/stage/Stage.h"

namespace VX {
namespace {

constexpr float kFlame = 190;  // the size of one

}  // namespace

Flames::Flames(engine::Node& node)
    : Drawn(node),
      mFlame(engine::Assets::Named<engine::Sprite>("fx_fire")),
      mLight(engine::Assets::Named<engine::Sprite>("fx_light")) {}

// The global runs from 0 to 3, so 1.5 gives 0.5. The clamp catches the last frame, which may pass
// 3.
float Flames::Burnt() { return std::clamp(engine::Shader::globals["_FireAnimTime"] / 3, 0.0f, 1.0f); }

void Flames::Draw(engine::Painter& painter) const {
    if (!mFlame || !mLight || Burnt() == 0) return;
    const engine::Rect area = painter.Area();
    const float edge = area.min.y + area.Size().y * Burnt(), now = float(engine::Time::now);
    painter.glow = true;
    painter.Show(*mLight, engine::Rect{{area.min.x - 200, edge - kFlame}, {area.max.x + 200, edge + kFlame * 1.6f}},
                 engine::Color::Hex("#FF7A1E"));
    painter.glow = false;
    // A quarter of a flame's size, so neighbours overlap and leave no gaps.
    constexpr float kStep = kFlame / 4;
    for (const float row : {1.0f, 0.0f}) {  // each dances on its own; the front ones are lower
        int i = int(row);
        // The back row counts 1, 3, 5 and the front row 0, 2, 4, so their phases and sizes differ.
        // The back row also starts half a step further left.
        for (float x = area.min.x - kStep * row / 2; x < area.max.x + kStep; x += kStep, i += 2) {
            const float dance = std::sin(now * (7 + float(i % 5)) + float(i) * 2.4f);
            const float wide = kFlame * (0.8f + 0.12f * float(i % 3)), high = wide * (1 + 0.2f * dance);
            // The foot lies below the edge to hide the cut: about 65 for the front row and 27 for
            // the back one.
            const engine::Vector2 foot{x + dance * 6, edge - kFlame * (0.34f - 0.2f * row)};
            painter.Show(*mFlame, engine::Rect{{foot.x - wide / 2, foot.y}, {foot.x + wide / 2, foot.y + high}},
                         row > 0 ? engine::Color::Hex("#FFB08A") : engine::Color());
        }
    }
}

void BurnsDown::Enter(engine::Stage& stage) const {
    const engine::Rect area = stage.state.place.Bounds();
    float& bottom = stage.state.clip.min.y;
    // The larger value wins, so a tighter clip that is already set isn't widened.
    bottom = std::max(bottom, area.min.y + area.Size().y * Flames::Burnt());
}

}  // namespace VX
