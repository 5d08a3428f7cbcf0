/*
 * Turns the elapsed part of a motion, 0 to 1, into its progress, and finds the function for this
 * by number or by name. A family supplies an In and an Out curve, and Halves joins them at compile
 * time into the two mixed variants. Both lookups depend on the enum's order: Linear is 0, then the
 * families as kFamilies lists them, with their variants in the order of kVariants. A change to one
 * of the three has to be made in the others too.
 */
#include "core/tween/Ease.h"

#include <cmath>
#include <stdexcept>
#include <string>

namespace VX {
namespace {

constexpr float kPi = 3.1415927f;
constexpr float kOvershoot = 1.70158f;
constexpr float kPeriod = 0.3f;

float EaseLinear(float t) { return t; }

float EaseInQuad(float t) { return t * t; }
float EaseOutQuad(float t) { return (2 - t) * t; }

float EaseInCubic(float t) { return t * t * t; }
// An odd power keeps the sign of t - 1, so 1 is added; the even power of Quart is subtracted from
// 1 instead.
float EaseOutCubic(float t) { return EaseInCubic(t - 1) + 1; }

float EaseInQuart(float t) { return t * t * t * t; }
float EaseOutQuart(float t) { return 1 - EaseInQuart(t - 1); }

float EaseInQuint(float t) { return t * t * t * t * t; }
float EaseOutQuint(float t) { return EaseInQuint(t - 1) + 1; }

// At 0 the power would still be 2^-10, about 0.001, so both ends are returned as they are and a
// motion starts and lands exactly.
float EaseInExpo(float t) { return t == 0 || t == 1 ? t : std::exp2(10 * (t - 1)); }
float EaseOutExpo(float t) { return t == 0 || t == 1 ? t : 1 - std::exp2(-10 * t); }

float EaseInCirc(float t) { return 1 - std::sqrt(1 - t * t); }
float EaseOutCirc(float t) { return std::sqrt(1 - (t - 1) * (t - 1)); }

float EaseInSine(float t) { return 1 - std::cos(t * kPi / 2); }
float EaseOutSine(float t) { return std::sin(t * kPi / 2); }

float EaseOutElastic(float t) {
    return t == 0 || t == 1 ? t : std::exp2(-10 * t) * std::sin((t - kPeriod / 4) * 2 * kPi / kPeriod) + 1;
}
float EaseInElastic(float t) { return 1 - EaseOutElastic(1 - t); }

float EaseOutBounce(float t) {
    // The arcs meet at height 1: at t = 2 / 2.75 the second is 0.25 + 0.75 and the third 0.0625 +
    // 0.9375.
    const auto arc = [t](float middle, float height) { return 7.5625f * (t - middle) * (t - middle) + height; };
    if (t < 1 / 2.75f) return arc(0, 0);
    if (t < 2 / 2.75f) return arc(1.5f / 2.75f, 0.75f);
    if (t < 2.5f / 2.75f) return arc(2.25f / 2.75f, 0.9375f);
    return arc(2.625f / 2.75f, 0.984375f);
}
float EaseInBounce(float t) { return 1 - EaseOutBounce(1 - t); }

// Runs below 0 first: at 0.5 it gives about -0.088, so values can leave the range between start
// and target.
float EaseInBack(float t) { return t * t * ((kOvershoot + 1) * t - kOvershoot); }
float EaseOutBack(float t) { return 1 - EaseInBack(1 - t); }

template <Ease::Function First, Ease::Function Second>
float Halves(float t) {
    // For QuadInOut, 0.25 gives EaseInQuad(0.5) / 2 = 0.125, and 0.75 gives EaseOutQuad(0.5) / 2 +
    // 0.5 = 0.875.
    return t <= 0.5f ? First(2 * t) / 2 : Second(2 * t - 1) / 2 + 0.5f;
}

struct Family {
    std::string_view name;
    Ease::Function functions[4];
};
template <Ease::Function In, Ease::Function Out>
constexpr Family Made(std::string_view name) {
    return {name, {In, Out, Halves<In, Out>, Halves<Out, In>}};
}
constexpr Family kFamilies[] = {
    Made<EaseInQuad, EaseOutQuad>("Quad"),       Made<EaseInCubic, EaseOutCubic>("Cubic"),
    Made<EaseInQuart, EaseOutQuart>("Quart"),    Made<EaseInQuint, EaseOutQuint>("Quint"),
    Made<EaseInExpo, EaseOutExpo>("Expo"),       Made<EaseInCirc, EaseOutCirc>("Circ"),
    Made<EaseInSine, EaseOutSine>("Sine"),       Made<EaseInElastic, EaseOutElastic>("Elastic"),
    Made<EaseInBounce, EaseOutBounce>("Bounce"), Made<EaseInBack, EaseOutBack>("Back"),
};
constexpr std::string_view kVariants[] = {"In", "Out", "InOut", "OutIn"};

}  // namespace

Ease::Function Ease::GetEaseFunc(int ease) {
    if (ease <= Linear || ease > BackOutIn) return EaseLinear;
    // CubicOut is 6: 5 / 4 picks row 1, Cubic, and 5 % 4 picks entry 1, Out.
    return kFamilies[(ease - 1) / 4].functions[(ease - 1) % 4];
}

Ease::eEaseType Ease::Named(std::string_view name) {
    if (name == "Linear") return Linear;
    // Goes up before each comparison, so it keeps step with the enum. The whole rest of the name
    // must match, which keeps "QuadInOut" from being taken for QuadIn.
    int ease = Linear;
    for (auto& family : kFamilies)
        for (auto variant : kVariants)
            if (++ease; name.starts_with(family.name) && name.substr(family.name.size()) == variant)
                return eEaseType(ease);
    throw std::invalid_argument("no ease " + std::string(name));
}

}  // namespace VX
