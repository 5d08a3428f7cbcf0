#include "engine/motion/Clip.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/assets/Assets.h"

namespace engine {

struct Clip::Property {
    size_t values;
    void (*set)(Pose& pose, const float* values, const Track& track);
};

namespace {

const Clip::Property& PropertyOf(const std::string& name) {
    using Track = Clip::Track;
    static const std::map<std::string, Clip::Property> all{
        {"pos",
         {2,
          [](Pose& pose, const float* v, const Track&) {
              pose.shift = {v[0], v[1]};
          }}},
        {"size",
         {2,
          [](Pose& pose, const float* v, const Track&) {
              pose.size = {v[0], v[1]};
          }}},
        {"scale",
         {2,
          [](Pose& pose, const float* v, const Track&) {
              pose.scale = {v[0], v[1]};
          }}},
        {"rotation", {1, [](Pose& pose, const float* v, const Track&) { pose.turn = v[0]; }}},
        {"alpha", {1, [](Pose& pose, const float* v, const Track&) { pose.alpha = std::clamp(v[0], 0.0f, 1.0f); }}},
        {"color",
         {4,
          [](Pose& pose, const float* v, const Track&) {
              pose.tint = {v[0], v[1], v[2], v[3]};
          }}},
        {"sprite",
         {1, [](Pose& pose, const float* v,
                const Track& track) { pose.sprite = track.sprites[size_t(std::lround(v[0]))]; }}},
        {"active", {1, [](Pose& pose, const float* v, const Track&) { pose.active = v[0] > 0; }}}};
    const auto found = all.find(name);
    if (found == all.end()) throw std::runtime_error("a clip can't change " + name);
    return found->second;
}

struct Stop {
    float time, value;
    std::string way;
};

// Each way to a key as the slopes of a curve that is cubic between its keys.
Curve CurveOf(const std::vector<Stop>& stops) {
    std::vector<Stop> all;
    for (const Stop& stop : stops) {
        if (!all.empty()) {
            const Stop before = all.back();
            if (stop.way == "step") all.push_back({stop.time, before.value, ""});
            if (stop.way == "back")
                all.push_back({before.time + (stop.time - before.time) * 0.65f,
                               before.value + (stop.value - before.value) * 1.12f, ""});
        }
        all.push_back(stop);
    }
    Curve curve;
    for (const Stop& stop : all) curve.keys.push_back({stop.time, stop.value});
    const auto slope = [&keys = curve.keys](size_t i) {
        const float time = keys[i].time - keys[i - 1].time;
        return time > 0 ? (keys[i].value - keys[i - 1].value) / time : 0;
    };
    const auto smooth = [&all](size_t i) { return all[i].way.empty() || all[i].way == "back"; };
    for (size_t i = 1; i < all.size(); ++i) {
        auto &from = curve.keys[i - 1], &to = curve.keys[i];
        const std::string& way = all[i].way;
        if (way == "linear") from.out = to.in = slope(i);
        if (way == "in") to.in = slope(i) * 2;
        if (way == "out") from.out = slope(i) * 2;
        if (i + 1 == all.size() || !smooth(i) || !smooth(i + 1)) continue;
        const float here = slope(i), next = slope(i + 1);  // passes a key between others without a stop
        if (here * next > 0) to.in = to.out = 2 * here * next / (here + next);
    }
    return curve;
}

Clip::Track TrackOf(const std::string& property, const Layout& keys, float& length) {
    Clip::Track track{&PropertyOf(property), {}, {}};
    std::vector<std::vector<Stop>> stops(track.property->values);
    if (keys.empty()) throw std::runtime_error("a clip has no keys for " + property);
    const bool jumps = property == "sprite" || property == "active";
    for (const Layout& key : keys) {
        const float time = key.at(0);
        std::vector<float> values;
        size_t place = 1;
        if (property == "sprite") {
            values = {float(track.sprites.size())};
            track.sprites.push_back(Assets::Named<Sprite>(key.at(place++)));
        } else if (property == "active") {
            values = {key.at(place++).get<bool>() ? 1.0f : 0.0f};
        } else if (property == "color") {
            const Color color = Color::Hex(key.at(place++).get<std::string>());
            values = {color.r, color.g, color.b, color.a};
        } else {
            while (place < key.size() && key[place].is_number()) values.push_back(key[place++]);
            if (property == "scale" && values.size() == 1) values.push_back(values[0]);
        }
        if (values.size() != stops.size()) throw std::runtime_error("a clip's " + property + " can't be " + key.dump());
        const std::string way = jumps ? "step" : place < key.size() ? key[place].get<std::string>() : "";
        for (size_t i = 0; i < values.size(); ++i) stops[i].push_back({time, values[i], way});
        length = std::max(length, time);
    }
    for (auto& each : stops) track.values.push_back(CurveOf(each));
    return track;
}

}  // namespace

Clip::Clip(const Layout& text) {
    if (text.is_number()) {
        length = text;
        return;
    }
    if (const auto shared = Assets::Named<AnimationClip>(text.value("use", ""))) *this = *shared;
    for (auto& [path, properties] : text.items()) {
        if (!properties.is_object()) continue;
        Part& part = parts.emplace_back(Part{path, {}});
        for (auto& [property, keys] : properties.items()) part.tracks.push_back(TrackOf(property, keys, length));
    }
    length = text.value("length", length);
    loop = text.value("loop", loop);
}

float Clip::TimeAt(double played, bool loops) const {
    return float(loops && length > 0 ? std::fmod(played, double(length)) : std::min(played, double(length)));
}

Pose Clip::Part::At(float time) const {
    Pose pose;
    for (const Track& track : tracks) {
        float values[4];
        for (size_t i = 0; i < track.values.size(); ++i) values[i] = track.values[i].At(time);
        track.property->set(pose, values, track);
    }
    return pose;
}

}  // namespace engine
