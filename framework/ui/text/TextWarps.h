#pragma once
#include "engine/animation/Curve.h"
#include "framework/ui/text/RichTextComponent.h"

#include <array>

namespace Com::Velquor::Pelmont {

// Bends a label along a curve. The more letters it has, the more it is bent.
class RichTextWarp : public RichTextComponent {
public:
    void UpdateWarp();

protected:
    void OnEnable() override;
    void ON_TEXT_CHANGED(Ref<Label> label) override;

private:
    Curve curve{{{0, 0, 0, 3}, {0.5f, 1, 0, 0}, {1, 0, -3, 0}}};
    float curveScale = 1;

    FIELDS(RichTextWarp, RichTextComponent, curve, curveScale)
};

// Bends a label's text along a circle around the label's pivot. By default the text is at the top of the circle.
class RichTextWarpCircular : public RichTextComponent {
public:
    void UpdateWarp();

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void ON_TEXT_CHANGED(Ref<Label> label) override;

private:
    bool CheckForChange() const { return Parameters() != warpedWith; }
    std::array<float, 4> Parameters() const { return {m_radius, m_arcDegrees, m_angularOffset, float(m_maxDegreesPerLetter)}; }

    std::array<float, 4> warpedWith{};

    float m_radius = 10, m_arcDegrees = 90, m_angularOffset = -90;
    int m_maxDegreesPerLetter = 360;

    FIELDS(RichTextWarpCircular, RichTextComponent, m_radius, m_arcDegrees, m_angularOffset, m_maxDegreesPerLetter)
};

// Bends a label's text along a curve, whenever the label appears. A text that is set later stays straight.
class TextWarp : public Component {
protected:
    void OnStart() override;
    void OnEnable() override;

private:
    void Warp();

    bool started = false;

    Curve VertexCurve{{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}}};
    float CurveScale = 1;

    FIELDS(TextWarp, Component, VertexCurve, CurveScale)
};

ENUM(ConeDirection, Horizontal, Vertical)

// Narrows a label towards one end or one edge.
class RichTextConeShape : public RichTextComponent {
public:
    using Direction = ConeDirection;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void ON_TEXT_CHANGED(Ref<Label> label) override;

private:
    void ProcessTextMeshToConeShape();
    void ModifyVertices(std::array<Vec2, 4>& vertices, float start, float width) const;

    float bendRatio = 0.5f, bendOffset = 0.5f;
    bool reverse = false;
    Direction direction = Direction::Horizontal;

    FIELDS(RichTextConeShape, RichTextComponent, bendRatio, bendOffset, reverse, direction)
};

}
