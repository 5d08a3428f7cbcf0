/*
 * Small value types for geometry and colour that are added, scaled and compared component by
 * component, while the longer calculations are only declared here. Turning a Vector2 into a
 * Vector3 gives it z 0, and the way back drops z; both must be written out, so neither happens
 * unnoticed. Defaults are neutral: vectors at zero, a rotation that turns nothing and opaque
 * white.
 */
#pragma once
#include <string_view>
#include <vector>

namespace engine {

struct Vector2 {
    float x = 0, y = 0;
    bool operator==(const Vector2&) const = default;
    Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    Vector2 operator*(float f) const { return {x * f, y * f}; }
    // Component by component, not a dot product: {2, 3} times {4, 5} is {8, 15}.
    Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    float Length() const;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    Vector3() = default;
    Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    explicit Vector3(Vector2 v) : x(v.x), y(v.y) {}
    explicit operator Vector2() const { return {x, y}; }
    bool operator==(const Vector3&) const = default;
    Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    float Length() const;
    Vector3 Normalized() const;  // zero stays zero
};
float Dot(Vector3 a, Vector3 b);

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;
    bool operator==(const Quaternion&) const = default;
    Quaternion operator*(Quaternion o) const;  // first o, then this
    Vector3 operator*(Vector3 v) const;
    // This is the inverse only at length 1, as nothing is divided by the squared length.
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    static Quaternion Euler(Vector3 degrees);                                  // about z, then x, then y
    Vector3 EulerAngles() const;                                               // each from 0 up to 360
    static Quaternion LerpUnclamped(Quaternion from, Quaternion to, float t);  // the shorter way, normalised
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    static Color Hex(std::string_view text);  // "#RRGGBB" or "#RRGGBBAA"; white when it is neither
};

struct Rect {
    Vector2 min, max;
    bool operator==(const Rect&) const = default;
    // Negative where max lies below min.
    Vector2 Size() const { return max - min; }
    Vector2 Center() const { return (min + max) * 0.5f; }
    // The edges count as inside, so two rectangles that touch share the points between them. With
    // min beyond max nothing is inside.
    bool Contains(Vector2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
};

// A keyframed curve: cubic between its keys by their tangents, level outside of them.
struct Curve {
    struct Key {
        float time = 0, value = 0, in = 0, out = 0;
    };
    std::vector<Key> keys;
    float At(float time) const;
};

}  // namespace engine
