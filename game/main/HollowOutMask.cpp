/*
 * Draws the dimming as four rectangles around the hole, or as one when there is none.
 */
#include "game/main/HollowOutMask.h"

#include "engine/draw/Painter.h"

namespace VX {

void HollowOutMask::Draw(engine::Painter& painter) const {
    const engine::Rect area = painter.Area(), hole = mHole;
    if (hole == engine::Rect()) return painter.Fill(area, color);
    // The first two take the full width, the others just the hole's height, so nothing overlaps
    // and darkens twice.
    painter.Fill({{area.min.x, hole.max.y}, area.max}, color);
    painter.Fill({area.min, {area.max.x, hole.min.y}}, color);
    painter.Fill({{area.min.x, hole.min.y}, {hole.min.x, hole.max.y}}, color);
    painter.Fill({{hole.max.x, hole.min.y}, {area.max.x, hole.max.y}}, color);
}

WIDGET(HollowOutMask);

}  // namespace VX
