/*
 * Works out where an object is and how large. Sizes flow down at once: RefreshSize stores the new
 * size and goes on to the children, whose anchors depend on it. Matrices are only marked as stale
 * by Moved and are calculated when LocalToCanvas is next asked, parents first.
 */
#include "engine/scene/Scene.h"

namespace Com::Velquor {

namespace {

float Wrapped(float degrees) {
    const float rest = std::fmod(degrees, 360.0f);
    const float wrapped = rest < 0 ? rest + 360 : rest;
    // A tiny negative angle plus 360 can round to exactly 360, which must become 0.
    return wrapped < 360 ? wrapped : 0;
}

}

void SceneObject::SetAnchors(Vec2 min, Vec2 max) {
    if (min == anchorMin && max == anchorMax) return;
    anchorMin = min;
    anchorMax = max;
    Moved();
    RefreshSize();
}

void SceneObject::SetPivot(Vec2 newPivot) {
    if (std::exchange(pivot, newPivot) == newPivot) return;
    Moved();
    Notify(&Component::OnRectSizeChanged);
}

void SceneObject::SetAnchoredPosition(Vec2 position) {
    if (std::exchange(anchoredPosition, position) != position) Moved();
}

void SceneObject::SetSizeDelta(Vec2 delta) {
    sizeDelta = delta;
    RefreshSize();
}

void SceneObject::SetOffsets(Vec2 min, Vec2 max) {
    // With offsets 10 and 110 and a pivot of 0.5, the position is 60 and the size delta 100.
    SetAnchoredPosition(min + (max - min) * pivot);
    SetSizeDelta(max - min);
}

void SceneObject::SetScale(Vec2 newScale) {
    if (std::exchange(scale, newScale) != newScale) Moved();
}

void SceneObject::SetLocalEulerAngles(Vec3 angles) {
    if (std::exchange(eulerAngles, angles) != angles) Moved();
}

void SceneObject::SetWorldPosition(Vec2 position) {
    SetLocalPosition(parent ? parent->WorldToLocal(position) : position * CanvasUnitsPerWorldUnit);
}

std::array<Vec2, 4> SceneObject::WorldCorners() const {
    std::array<Vec2, 4> corners = LocalRect().Corners();
    for (Vec2& corner : corners) corner = LocalToWorld(corner);
    return corners;
}

Vec2 SceneObject::WorldScale() const { return parent ? parent->WorldScale() * scale : scale; }

Vec3 SceneObject::WorldEulerAngles() const {
    const Vec3 sum = parent ? parent->WorldEulerAngles() + eulerAngles : eulerAngles;
    return {Wrapped(sum.x), Wrapped(sum.y), Wrapped(sum.z)};
}

void SceneObject::ClearTransformChanged() {
    LocalToCanvas(); // updates the matrix: as long as it is out of date, `MarkStale` doesn't note that the object moves
    hasTransformChanged = false;
}

void SceneObject::RefreshSize() {
    const Vec2 newSize = sizeDelta + AnchorSpan();
    if (std::exchange(size, newSize) == newSize) return;
    Moved();
    // `size` is stored before this, as the children read it. A child whose anchors meet in one
    // point keeps its size and ends the descent there.
    for (int i = 0; i < children.Count(); ++i) children[i]->RefreshSize();
    Notify(&Component::OnRectSizeChanged);
}

void SceneObject::Moved() {
    // Enter calls this before the object's own isActiveInHierarchy is up to date, so the state is
    // derived from the parent's.
    if (parent ? parent->isActiveInHierarchy && isActive : isActiveInHierarchy) Scene::Touch();
    MarkStale();
}

// Marks the matrices of this object and its descendants for recalculation. If this object's matrix is marked already, so are theirs.
void SceneObject::MarkStale() {
    if (isMatrixStale) return;
    isMatrixStale = hasTransformChanged = true;
    for (SceneObject* child : children) child->MarkStale();
}

void SceneObject::UpdateMatrix() const {
    Affine local{{scale.x, 0}, {0, scale.y}, LocalPosition()};
    if (eulerAngles != Vec3()) {
        const Vec3 radians = eulerAngles * RadiansPerDegree;
        // A turn of 60 degrees about y halves the x parts of both axes.
        const Vec2 squeeze{std::cos(radians.y), std::cos(radians.x)};
        const float cosine = std::cos(radians.z), sine = std::sin(radians.z);
        local.xAxis = Vec2{cosine, sine} * squeeze * scale.x;
        local.yAxis = Vec2{-sine, cosine} * squeeze * scale.y;
    }
    // This brings the ancestors up to date first, so a matrix that is valid has valid ones above
    // it. MarkStale relies on that.
    matrix = parent ? parent->LocalToCanvas() * local : local;
    isMatrixStale = false;
}

}
