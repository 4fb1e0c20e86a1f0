#include "framework/ui/text/TextWarps.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Com::Velquor::Pelmont {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

Vec2 FootOf(const TextCharacter& letter) {
    return {(letter.vertices[TextCharacter::BottomLeft].x + letter.vertices[TextCharacter::TopRight].x) / 2, letter.baseline};
}

// Turns a letter about the middle of its baseline and puts that point at `place`.
void Stand(TextCharacter& letter, Vec2 place, float radians) {
    const Vec2 foot = FootOf(letter);
    const float cos = std::cos(radians), sin = std::sin(radians);
    for (Vec2& vertex : letter.vertices) {
        const Vec2 offset = vertex - foot;
        vertex = place + Vec2{offset.x * cos - offset.y * sin, offset.x * sin + offset.y * cos};
    }
}

void BendAlong(TextLayout& text, const Curve& curve, float height, const Rect& span) {
    constexpr float step = 0.0001f;
    if (span.Width() <= 0) return;
    for (TextCharacter& letter : text.characters) {
        if (!letter.isVisible) continue;
        const Vec2 foot = FootOf(letter);
        const float t = (foot.x - span.min.x) / span.Width(), lift = curve.Evaluate(t) * height;
        Stand(letter, {foot.x, foot.y + lift}, std::atan2(curve.Evaluate(t + step) * height - lift, span.Width() * step));
    }
    Label::SetDirty();
}

}

COMPONENT(RichTextWarp)
COMPONENT(RichTextWarpCircular)
COMPONENT(TextWarp)
COMPONENT(RichTextConeShape)

void RichTextWarp::OnEnable() {
    curve.SetWrap(CurveWrap::Clamp);
    Base::OnEnable();
}

void RichTextWarp::UpdateWarp() {
    if (TextMesh()) TextMesh()->Rebuild();
}

void RichTextWarp::ON_TEXT_CHANGED(Ref<Label> label) {
    if (label != TextMesh()) return;
    TextLayout& text = label->Geometry();
    BendAlong(text, curve, curveScale * float(text.characters.Count()), text.bounds);
}

void RichTextWarpCircular::OnEnable() {
    Base::OnEnable();
    UpdateWarp();
}

void RichTextWarpCircular::OnUpdate() {
    if (CheckForChange()) UpdateWarp();
}

void RichTextWarpCircular::UpdateWarp() {
    if (TextMesh()) TextMesh()->Rebuild();
}

// Bends the text along the circle. Called right after the label was rebuilt, so that the player never sees a frame with straight text.
void RichTextWarpCircular::ON_TEXT_CHANGED(Ref<Label> label) {
    if (label != TextMesh()) return;
    warpedWith = Parameters();
    TextLayout& text = label->Geometry();
    if (text.characters.IsEmpty()) return;
    const float arc = std::min(m_arcDegrees, float(text.characters.Count() / text.lines.Count()) * float(m_maxDegreesPerLetter));
    const float lineStep = text.lines.First().extents.max.y;
    for (TextCharacter& letter : text.characters) {
        if (!letter.isVisible) continue;
        const float place = (FootOf(letter).x - text.bounds.min.x) / text.bounds.Width();
        const float angle = ((place - 0.5f) * arc + m_angularOffset) * Pi / 180, radius = m_radius - lineStep * float(letter.line);
        Stand(letter, {std::cos(angle) * radius, -std::sin(angle) * radius}, -angle - Pi / 2);
    }
}

void TextWarp::OnStart() {
    started = true;
    Warp();
}

void TextWarp::OnEnable() {
    if (started) Warp();
}

void TextWarp::Warp() {
    const Ref<Label> label = OwnerSceneObject().Get<Label>();
    VertexCurve.SetWrap(CurveWrap::Clamp);
    label->Rebuild();
    BendAlong(label->Geometry(), VertexCurve, CurveScale * 10, OwnerSceneObject().LocalRect());
}

void RichTextConeShape::OnEnable() {
    Base::OnEnable();
    if (TextMesh()) TextMesh()->Rebuild();
}

void RichTextConeShape::OnDisable() {
    Base::OnDisable();
    if (TextMesh()) TextMesh()->Rebuild();
}

void RichTextConeShape::ON_TEXT_CHANGED(Ref<Label> label) {
    if (label == TextMesh()) ProcessTextMeshToConeShape();
}

void RichTextConeShape::ProcessTextMeshToConeShape() {
    if (direction != Direction::Horizontal && direction != Direction::Vertical) return GameEngine::LogError("Invalid direction type");
    TextLayout& text = TextMesh()->Geometry();
    const auto first = std::ranges::find(text.characters, true, &TextCharacter::isVisible);
    if (first == text.characters.end()) return;
    const float start = first->vertices[TextCharacter::BottomLeft].x;
    float left = start, right = start;
    for (const TextCharacter& letter : text.characters)
        if (letter.isVisible) {
            left = std::min(left, letter.vertices.front().x);
            right = std::max(right, letter.vertices.back().x);
        }
    for (TextCharacter& letter : text.characters)
        if (letter.isVisible) ModifyVertices(letter.vertices, start, right - left);
}

void RichTextConeShape::ModifyVertices(std::array<Vec2, 4>& vertices, float start, float width) const {
    const float height = std::abs(vertices[TextCharacter::TopLeft].y - vertices[TextCharacter::BottomLeft].y);
    const float lostHeight = direction == Direction::Horizontal ? bendRatio * height : 0;
    const float lostWidth = direction == Direction::Vertical ? bendRatio * width : 0;
    for (int corner = 0; corner < 4; ++corner) {
        Vec2& vertex = vertices[corner];
        const bool isTop = corner == TextCharacter::TopLeft || corner == TextCharacter::TopRight;
        const float place = (vertex.x - start) / width, taper = reverse ? 1 - place : place;
        if (isTop != reverse) vertex.x -= lostWidth * (place - bendOffset);
        vertex.y += taper * lostHeight * (isTop ? bendOffset - 1 : bendOffset);
    }
}

}
