/*
 * Finds nodes by name, path or shown text, and writes the screen as an indented outline. Both rest
 * on FindAll, which puts nodes without an obstacle first and then goes by canvas order, so a
 * number after # in the outline counts as Find does. A Reach answers what is hidden or obstructed,
 * and serves for one whole search or outline. FitInto and Area settle the size of the game within
 * its window and in the world.
 */
#include "engine/stage/Screen.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <map>
#include <nlohmann/json.hpp>
#include <tuple>

#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/stage/Canvas.h"
#include "engine/touch/Reach.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/ScrollRect.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Toggle.h"

namespace engine {
namespace {

// An inactive child cuts off all that is below it. Parents are found before their children, and
// this order remains where FindAll sees no difference.
void Collect(Node& node, std::string_view wanted, std::vector<Node*>& found) {
    for (Node* child : node.Children()) {
        if (!child->Active()) continue;
        const auto* text = child->Get<Text>();
        if (Screen::IsCalled(*child, wanted) || (text && text->Visible() && text->Shown() == wanted))
            found.push_back(child);
        Collect(*child, wanted, found);
    }
}

std::vector<Node*> Called(std::string_view wanted) {
    std::vector<Node*> found;
    Collect(Scene::Root(), wanted, found);
    return found;
}

// Of a picture, what its recipe has it read as.
struct Reading : Asset {
    static constexpr const char* kKind = "picture";
    Reading(std::string name, const std::string& text)
        : Asset(std::move(name)), shown(Layout::parse(text).value("reads", "")) {}
    std::string shown;
};

// What a picture tells, by the layout that shows it or by itself.
std::string ReadingOf(const Graphic& graphic) {
    const auto told = graphic.node.Setting<std::string>("reads");
    const auto* image = dynamic_cast<const Image*>(&graphic);
    // Without a sprite to ask, the layout's word stands, even if it is empty.
    if (!told.empty() || !image || !image->sprite) return told;
    const auto own = Assets::Named<Reading>(image->sprite->name);
    return own ? own->shown : "";
}

// Empty for what is invisible, scrolled away, hidden or without words. Line breaks become spaces,
// as the text must fit into one line of the outline.
std::string TextAt(const Node& node, const Reach& reach) {
    const auto* graphic = node.Get<Graphic>();
    const auto* text = dynamic_cast<const Text*>(graphic);
    if (!graphic || !graphic->Visible() || !ScrollRect::AllShow(node)) return "";
    std::string shown = text ? text->Shown() : ReadingOf(*graphic);
    if (shown.empty() || reach.Hides(node)) return "";
    std::ranges::replace(shown, '\n', ' ');
    return shown;
}

std::string TextsOf(const Node& node, const Reach& reach) {
    std::string all;
    for (const Graphic* part : node.GetAll<Graphic>(false))
        if (const auto text = TextAt(part->node, reach); !text.empty()) all += (all.empty() ? "" : " ") + text;
    return all;
}

// What lies on top first.
std::vector<Node*> FindAll(std::string_view wanted, const Reach& reach) {
    auto found = Called(wanted);
    if (found.empty() && wanted.find(' ') != wanted.npos)  // a button may read "Quests 8" in two texts
        for (const Control* control : Scene::Root().GetAll<Control>(false))
            if (TextsOf(control->node, reach) == wanted) found.push_back(&control->node);
    if (found.size() < 2) return found;
    std::vector<std::tuple<bool, int, Node*>> places;
    for (Node* node : found) places.emplace_back(!reach.Obstacle(*node).empty(), -Canvas::OrderOf(*node), node);
    // False sorts before true, and the negated order puts 5 before 2. The pointer stays out of the
    // key, so equal nodes keep their order in the tree and not that of their addresses.
    std::ranges::stable_sort(places, {}, [](auto& place) { return std::pair(std::get<0>(place), std::get<1>(place)); });
    std::ranges::transform(places, found.begin(), [](auto& place) { return std::get<2>(place); });
    return found;
}

// Works in two passes: Visit goes down the tree and gives each screen a line, to which the
// controls and texts up to the next screen are added; Draw then joins the lines from the last to
// the first, leaving out those that hold nothing.
class Outliner {
public:
    std::string Draw() {
        // For what lies in no screen. Its depth of -1 lets the outermost screens begin at 0.
        mLines.push_back({"", -1, {}});
        Visit(Scene::Root(), 0, false);
        std::string all;
        int below = -1;  // depth of the line after
        for (auto line = mLines.rbegin(); line != mLines.rend(); ++line) {
            // A screen without parts stays if a deeper line was written just before, which is one
            // within it. With depths 0, 1, 1 and parts only in the last, the middle one goes, as 1
            // > 1 fails, and the first stays, as 1 > 0.
            const bool holds = below > line->depth && !line->name.empty();
            if (line->parts.empty() && !holds) continue;
            below = line->depth;
            const std::string name = line->name.empty() ? "" : line->name + (line->parts.empty() ? ":" : ": ");
            all.insert(0, fmt::format("{:{}}{}{}\n", "", std::max(below, 0) * 2, name, fmt::join(line->parts, " · ")));
        }
        return all;
    }

private:
    struct Line {
        std::string name;
        int depth;
        std::vector<std::string> parts;
    };

    // The line is passed as an index, since push_back may move the lines while the visit goes on.
    void Visit(Node& node, size_t line, bool described) {
        for (Node* child : node.Children()) {
            if (!child->Active()) continue;
            size_t own = line;
            bool told = described;  // by the control that it is a part of
            if (child->IsScreen()) {
                own = mLines.size();
                mLines.push_back({child->name, mLines[line].depth + 1, {}});
                told = false;
            }
            if (const auto* control = child->Get<Control>(); control && mReach.Obstacle(*child).empty()) {
                // A control that is alone in its subtree takes all texts there, and told keeps
                // them from being listed again. One that holds others is described without them,
                // and its texts follow as parts of their own.
                told = child->GetAll<Control>(false).size() == 1;
                mLines[own].parts.push_back(Describe(*control, told ? TextsOf(*child, mReach) : ""));
            } else if (!told) {
                if (auto text = TextAt(*child, mReach); !text.empty()) mLines[own].parts.push_back(std::move(text));
            }
            Visit(*child, own, told);
        }
    }

    std::string Describe(const Control& control, std::string text) {
        // What the field contains takes the place of the texts seen in it, in quotes even when
        // empty.
        if (auto* field = dynamic_cast<const InputField*>(&control)) text = '"' + field->GetText() + '"';
        if (auto* toggle = dynamic_cast<const Toggle*>(&control)) text += toggle->IsOn() ? " (on)" : " (off)";
        const std::string name = NameOf(control.node) + (text.empty() ? "" : ": ") + text;
        return control.Usable() ? "[" + name + "]" : "(" + name + ")";
    }

    // By which Find finds it.
    std::string NameOf(const Node& node) {
        const std::string& name = node.name;
        // The list is kept by name, so FindAll runs once for all namesakes.
        auto [known, isNew] = mFound.try_emplace(name);
        if (isNew) known->second = FindAll(name, mReach);
        // The first keeps the bare name, and the one at place 1 becomes name#2.
        const auto place = std::ranges::find(known->second, &node) - known->second.begin();
        return place == 0 ? name : fmt::format("{}#{}", name, place + 1);
    }

    const Reach mReach;
    std::vector<Line> mLines;
    std::map<std::string, std::vector<Node*>> mFound;
};

}  // namespace

void Screen::FitInto(int windowWidth, int windowHeight) {
    // At most three quarters of the height. A window of 1921 by 1000 gives 750, which leaves an
    // odd 1171, so the width becomes 749 with 586 on either side.
    width = std::min(windowWidth, windowHeight * 3 / 4);
    width -= (windowWidth - width) % 2;  // else it would begin within a pixel
    height = windowHeight;
}

Rect Screen::Area() {
    // Dividing by pixel gives reference pixels, which kWorldUnit turns into world units: a width
    // of 1080 at a pixel of 1.5 is 720, or 7.2, so the area reaches from -3.6 to 3.6.
    const Vector2 half = Vector2{float(width), float(height)} * (kWorldUnit / pixel / 2);
    return {half * -1, half};
}

std::string Screen::Outline() { return Outliner().Draw(); }

// The last part must be the node's own name, while the parts before it may skip levels: Shop/Buy
// fits a Buy at any depth below a Shop.
bool Screen::IsCalled(const Node& node, std::string_view path) {
    const auto slash = path.rfind('/');
    if (node.name != path.substr(slash + 1)) return false;  // npos + 1 is 0
    if (slash == path.npos) return true;
    for (const Node* above = node.Parent(); above; above = above->Parent())
        if (IsCalled(*above, path.substr(0, slash))) return true;
    return false;
}

Node* Screen::Find(std::string_view wanted) {
    const auto called = Called(wanted);  // mostly one or none, and then it doesn't matter what lies over what
    if (called.size() == 1) return called.front();
    // Without a space or # it can be neither a label in several texts nor a numbered name, so no
    // Reach is needed.
    if (called.empty() && wanted.find_first_of(" #") == wanted.npos) return nullptr;
    const Reach reach;
    // The whole string goes first, as a name or text may itself contain a #.
    if (const auto found = FindAll(wanted, reach); !found.empty()) return found.front();
    const auto hash = wanted.rfind('#');
    size_t number = 0;
    if (hash == wanted.npos) return nullptr;
    // If no digit follows the #, number stays 0 and the result is null. Counting begins at 1, so
    // Buy#2 is found[1].
    std::from_chars(wanted.data() + hash + 1, wanted.data() + wanted.size(), number);
    const auto found = FindAll(wanted.substr(0, hash), reach);
    return number > 0 && number <= found.size() ? found[number - 1] : nullptr;
}

bool Screen::Shows(std::string_view text) {
    // A part of a label is enough here, where Find wants all of it. Whether something covers the
    // label isn't asked.
    return std::ranges::any_of(Scene::Root().GetAll<Text>(false), [text](const Text* label) {
        return label->Shown().find(text) != std::string::npos && label->Visible() && ScrollRect::AllShow(label->node);
    });
}

}  // namespace engine
