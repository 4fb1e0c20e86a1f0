/*
 * Converts points, triples and boxes to and from JSON arrays, and computes the inverse and the
 * bounds of a 2D transform. The readers check the array's length before they use its items.
 */
#include "engine/core/Geometry.h"

namespace Com::Velquor {

namespace {

void ExpectNumbers(const JsonValue& json, int count) {
    if (!json.IsArray() || json.Count() != count) json.Fail("an array of " + std::to_string(count) + " numbers is expected");
}

}

void Vec2::ReadJson(const JsonValue& json) {
    if (json.IsNumber()) {
        x = y = json.AsFloat();
        return;
    }
    ExpectNumbers(json, 2);
    *this = {json[0].AsFloat(), json[1].AsFloat()};
}

void Vec3::ReadJson(const JsonValue& json) {
    if (json.IsNumber()) {
        *this = {0, 0, json.AsFloat()};
        return;
    }
    ExpectNumbers(json, 3);
    *this = {json[0].AsFloat(), json[1].AsFloat(), json[2].AsFloat()};
}

void Rect::ReadJson(const JsonValue& json) {
    ExpectNumbers(json, 4);
    *this = {{json[0].AsFloat(), json[1].AsFloat()}, {json[2].AsFloat(), json[3].AsFloat()}};
}

JsonValue Vec2::ToJsonValue() const { return JsonValue::Array({x, y}); }
JsonValue Vec3::ToJsonValue() const { return JsonValue::Array({x, y, z}); }
JsonValue Rect::ToJsonValue() const { return JsonValue::Array({min.x, min.y, max.x, max.y}); }

Affine Affine::Inverse() const {
    const float determinant = Determinant();
    if (determinant == 0) return {{}, {}, {}};
    Affine inverse{Vec2{yAxis.y, -xAxis.y} / determinant, Vec2{-yAxis.x, xAxis.x} / determinant};
    // The inverse must undo the move too: with a scale of 2 and the origin (6, 0), its axes are
    // 0.5 long and its origin is (-3, 0), so (6, 0) returns to (0, 0).
    inverse.origin = -inverse.Direction(origin);
    return inverse;
}

Rect Affine::Bounds(const Rect& rect) const {
    const Vec2 center = *this * rect.Center(), half = rect.Size() / 2;
    // Absolute values give the farthest corner on each axis. A 2 by 2 square turned by 45 degrees
    // reaches 0.71 + 0.71 = 1.41 from its center.
    const Vec2 reach{std::abs(xAxis.x * half.x) + std::abs(yAxis.x * half.y), std::abs(xAxis.y * half.x) + std::abs(yAxis.y * half.y)};
    return {center - reach, center + reach};
}

}
