/*
 * Does the arithmetic for vectors, rotations, colors and curves. Rotations are quaternions; angles
 * are in degrees outside and in radians only within the calls to the standard functions. Euler and
 * EulerAngles must agree on the order of the axes, so change them together.
 */
#include "engine/base/Math.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

// Degrees in a radian, about 57.3: multiply to get degrees, divide to get radians.
constexpr float kDegrees = 180 / std::numbers::pi_v<float>;

// Adds a single turn, which is enough for what asin and atan2 give: -90 becomes 270.
float Around(float degrees) { return degrees < 0 ? degrees + 360 : degrees; }

}  // namespace

float Vector2::Length() const { return std::hypot(x, y); }
float Vector3::Length() const { return std::hypot(x, y, z); }

Vector3 Vector3::Normalized() const {
    const float length = Length();
    return length > 0 ? *this * (1 / length) : Vector3();
}

float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

// The right one turns first: (a * b) * v is a * (b * v).
Quaternion Quaternion::operator*(Quaternion o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x,
            w * o.z + x * o.y - y * o.x + z * o.w, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vector3 Quaternion::operator*(Vector3 v) const {
    const Quaternion turned = *this * Quaternion{v.x, v.y, v.z, 0} * Inverse();
    return {turned.x, turned.y, turned.z};
}

Quaternion Quaternion::Euler(Vector3 degrees) {
    const auto about = [](float angle, Vector3 axis) {
        const float half = angle / kDegrees / 2, s = std::sin(half);
        return Quaternion{axis.x * s, axis.y * s, axis.z * s, std::cos(half)};
    };
    // Turns about z first, then x, then y. {0, 90, 0} takes {0, 0, 1} to {1, 0, 0}.
    return about(degrees.y, {0, 1, 0}) * about(degrees.x, {1, 0, 0}) * about(degrees.z, {0, 0, 1});
}

Vector3 Quaternion::EulerAngles() const {
    // Rounding can lead just beyond 1, where asin would give NaN.
    const float sine = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    if (std::abs(sine) > 0.99999f) {  // straight up or down: y and z turn the same way
        return {Around(std::asin(sine) * kDegrees), Around(2 * std::atan2(y, w) * kDegrees), 0};
    }
    // The angles may differ from those given to Euler and still mean the same rotation: {100, 0,
    // 0} comes back as about {80, 180, 180}.
    return {Around(std::asin(sine) * kDegrees),
            Around(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * kDegrees),
            Around(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * kDegrees)};
}

Quaternion Quaternion::LerpUnclamped(Quaternion from, Quaternion to, float t) {
    const float dot = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    // A quaternion and its negative are the same rotation; the sign is turned to take the shorter
    // way. The blend is then brought back to length 1, so the speed of turning isn't quite even.
    const float u = 1 - t, v = dot < 0 ? -t : t;
    const Quaternion q{from.x * u + to.x * v, from.y * u + to.y * v, from.z * u + to.z * v, from.w * u + to.w * v};
    const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return length > 0 ? Quaternion{q.x / length, q.y / length, q.z / length, q.w / length} : Quaternion();
}

Color Color::Hex(std::string_view text) {
    unsigned value = 0;
    if (text.starts_with('#')) text.remove_prefix(1);
    const auto end = text.data() + text.size();
    // Parsing stops at the first character that is no hex digit, so "12345G" is turned down along
    // with wrong lengths.
    if ((text.size() != 6 && text.size() != 8) || std::from_chars(text.data(), end, value, 16).ptr != end) return {};
    // Without alpha it is opaque: "#FF8000" becomes FF8000FF, that is 1, about 0.5, 0 and 1.
    if (text.size() == 6) value = value << 8 | 0xFF;
    const auto part = [value](int shift) { return float(value >> shift & 0xFF) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    // Needs keys sorted by time. The next key is strictly later than `time`, so `length` below is
    // above 0 even where two keys share a time.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const Key &a = next[-1], &b = *next;
    const float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    // A cubic through both values with the slopes `out` and `in`, which are per unit of time and
    // hence scaled by `length`. From 0 at time 0 to 10 at time 2 with flat slopes, time 1 gives 5;
    // with `a.out` at 4 it gives 6.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * length * b.in;
}

}  // namespace engine
