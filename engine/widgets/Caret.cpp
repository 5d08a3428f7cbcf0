/*
 * Lays the node's text out again to find the box of each letter, then draws from these boxes the
 * underline of what is composed and a blinking bar at the caret. Nothing is kept between calls.
 */
#include "engine/widgets/Caret.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Painter.h"
#include "engine/draw/Paragraph.h"
#include "engine/widgets/Text.h"

namespace engine {

std::vector<Caret::Place> Caret::Places() const {
    const auto& text = *node.Get<Text>();
    const Rect area = node.transform.LocalRect();
    const auto size = float(text.fontSize);
    const Paragraph paragraph(text.text, false, size);
    std::vector<Place> places;
    Paragraph::Visit(paragraph.Lines(area.Size().x / size), area, text.align, size, [&](const auto& line, Vector2 pen) {
        for (const size_t i : line.order) {
            const auto& character = paragraph.Characters()[i];
            const Rect where{pen - Vector2{0, Letters::kBelow} * size,
                             pen + Vector2{character.width, Letters::kAbove} * size};
            // What has no glyphs moves the pen but gets no place; an odd level runs from right to
            // left.
            if (character.glyphs > 0) places.push_back({character.at, where, character.level % 2 == 1});
            pen.x = where.max.x;
        }
    });
    // The lines gave them in the order they are seen; searches by offset need the order of the
    // text.
    std::ranges::sort(places, {}, &Place::at);
    Place next{text.text.size(), text.Caret()};
    // After a letter that runs to the left, the next one begins at its left edge.
    if (!places.empty() && places.back().toLeft) next.where.min.x = places.back().where.min.x;
    places.push_back(next);
    return places;
}

void Caret::Draw(Painter& painter) const {
    const auto& text = *node.Get<Text>();
    const Vector2 size = text.Caret().Size();
    const auto places = Places();
    for (const auto& place : places)
        if (place.at >= composed && place.at < at)
            painter.Fill({place.where.min, {place.where.max.x, place.where.min.y + size.x}}, text.color);
    if (std::fmod(Time::real - since, 1) >= 0.5) return;
    // An offset past the end is taken as the last place, so the search finds one.
    const auto& next = *std::ranges::lower_bound(places, std::min(at, places.back().at), {}, &Place::at);
    const float left = next.Beginning().x - size.x / 2;  // between two letters
    const Vector2 corner{std::min(left, painter.Area().max.x - size.x), next.where.min.y};
    painter.Fill({corner, corner + size}, text.color);
}

}  // namespace engine
