#pragma once
#include "engine/core/JsonValue.h"

#include <array>
#include <cmath>
#include <numbers>

namespace Com::Velquor {

inline constexpr float RadiansPerDegree = std::numbers::pi_v<float> / 180;

// In JSON [x, y], or one number for both.
struct Vec2 {
    float x = 0, y = 0;

    float Length() const { return std::hypot(x, y); }
    float& operator[](int axis) { return axis == 0 ? x : y; }
    float operator[](int axis) const { return axis == 0 ? x : y; }
    Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    Vec2& operator*=(float factor) { return *this = *this * factor; }
    friend constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float factor) { return {a.x * factor, a.y * factor}; }
    friend constexpr Vec2 operator*(float factor, Vec2 a) { return a * factor; }
    friend constexpr Vec2 operator/(Vec2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
    friend bool operator==(Vec2, Vec2) = default;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;
};

// Three angles in degrees, or other triples. In JSON [x, y, z], or one number for z.
struct Vec3 {
    float x = 0, y = 0, z = 0;

    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec3 operator*(Vec3 a, float factor) { return {a.x * factor, a.y * factor, a.z * factor}; }
    friend bool operator==(Vec3, Vec3) = default;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;
};

// A `fraction` below 0 or above 1 gives a value beyond `from` or `to`.
template <class T> constexpr T Lerp(T from, T to, float fraction) { return from + (to - from) * fraction; }

// A box from its bottom left to its top right corner. In JSON [left, bottom, right, top].
struct Rect {
    Vec2 min, max;

    float Width() const { return max.x - min.x; }
    float Height() const { return max.y - min.y; }
    Vec2 Size() const { return max - min; }
    Vec2 Center() const { return (min + max) / 2; }
    bool IsEmpty() const { return max.x <= min.x || max.y <= min.y; }
    bool Contains(Vec2 point) const { return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y; }
    bool Overlaps(const Rect& other) const { return !Intersection(other).IsEmpty(); }
    Rect Intersection(const Rect& other) const {
        return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)}, {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
    }
    Rect Including(Vec2 point) const {
        return {{std::min(min.x, point.x), std::min(min.y, point.y)}, {std::max(max.x, point.x), std::max(max.y, point.y)}};
    }
    // Bottom left, top left, top right, bottom right.
    std::array<Vec2, 4> Corners() const { return {min, Vec2{min.x, max.y}, max, Vec2{max.x, min.y}}; }
    friend bool operator==(const Rect&, const Rect&) = default;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;
};

// A 2D transform. It moves the point (0, 0) to `origin`, and turns the directions (1, 0) and (0, 1) into `xAxis` and `yAxis`.
struct Affine {
    Vec2 xAxis{1, 0}, yAxis{0, 1}, origin;

    Vec2 Direction(Vec2 v) const { return xAxis * v.x + yAxis * v.y; }
    Vec2 operator*(Vec2 point) const { return Direction(point) + origin; }
    Affine operator*(const Affine& inner) const { return {Direction(inner.xAxis), Direction(inner.yAxis), *this * inner.origin}; }
    float Determinant() const { return xAxis.x * yAxis.y - xAxis.y * yAxis.x; }
    // The inverse. If the transform flattens everything to a line or point, the inverse sends all points to zero.
    Affine Inverse() const;
    // The upright box around a transformed rectangle.
    Rect Bounds(const Rect& rect) const;
};

}
