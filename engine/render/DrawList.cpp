#include "engine/render/DrawList.h"

#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor {
namespace {

using Vertex = DrawList::Vertex;

constexpr int MaxCorners = 8, MaxOverlapCorners = 12;
// How many quads a new batch has room for.
constexpr int UsualBatchSize = 512;

// If a texture has more than this many pixels for each one on the screen, its copy of half the size is drawn. With 2 here, rounding would
// make the many sprites flicker that are drawn at exactly half their size.
constexpr float FineDensity = 1.9f;

// Unlike std::min and std::max, these take their arguments by value, so that they compile without branches.
float Least(float a, float b) { return a < b ? a : b; }
float Most(float a, float b) { return a > b ? a : b; }
float Clamp01(float value) { return Least(Most(value, 0), 1); }

Vec2 PlaceOf(const Vertex& vertex) { return {vertex.x, vertex.y}; }

// Cuts a convex shape along a straight line and keeps one side of it. `depth` returns how far inside that side a corner lies, and a
// negative number for a corner on the other side. Returns how many corners the rest has.
int CutWhere(const Vertex* in, int count, Vertex* out, auto depth) {
    int kept = 0;
    for (int i = 0; i < count; ++i) {
        const Vertex &a = in[i], &b = in[i + 1 < count ? i + 1 : 0];
        const float insideA = depth(a), insideB = depth(b);
        if (insideA >= 0) out[kept++] = a;
        if ((insideA > 0 && insideB < 0) || (insideA < 0 && insideB > 0)) {
            const float t = insideA / (insideA - insideB);
            out[kept++] = {a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.rgba, Clamp01(a.u + (b.u - a.u) * t),
                           Clamp01(a.v + (b.v - a.v) * t)};
        }
    }
    return kept;
}

int CutAt(const Vertex* in, int count, Vertex* out, float Vertex::*coordinate, float edge, float sign) {
    return CutWhere(in, count, out, [&](const Vertex& vertex) { return sign * (vertex.*coordinate - edge); });
}

// Finds the part of a drawn triangle (`a`, `b`, `c`) that lies inside `part`, a triangle of the stencil. The result keeps the exact edges
// of `part`, so that no gap appears between neighbouring triangles of the stencil.
int Overlap(const Vertex& a, const Vertex& b, const Vertex& c, const DrawList::Triangle& part, Vertex* out) {
    const Affine drawn{PlaceOf(b) - PlaceOf(a), PlaceOf(c) - PlaceOf(a), PlaceOf(a)};
    if (!(std::abs(drawn.Determinant()) > 0)) return 0;
    const Affine toShares = drawn.Inverse();
    Vertex other[MaxOverlapCorners];
    for (int i = 0; i < 3; ++i) other[i] = {part[i].x, part[i].y, a.rgba, 0, 0};
    const auto sharesOf = [&](const Vertex& vertex) { return toShares * PlaceOf(vertex); };
    int count = CutWhere(other, 3, out, [&](const Vertex& vertex) { return sharesOf(vertex).x; });
    count = CutWhere(out, count, other, [&](const Vertex& vertex) { return sharesOf(vertex).y; });
    count = CutWhere(other, count, out, [&](const Vertex& vertex) { return 1 - sharesOf(vertex).x - sharesOf(vertex).y; });
    for (Vertex& vertex : std::span(out, count)) {
        const Vec2 shares = sharesOf(vertex);
        vertex.u = Clamp01(a.u + (b.u - a.u) * shares.x + (c.u - a.u) * shares.y);
        vertex.v = Clamp01(a.v + (b.v - a.v) * shares.x + (c.v - a.v) * shares.y);
    }
    return count;
}

}

void DrawList::Begin(int targetWidth, int targetHeight, const Affine& worldToPixels) {
    view = worldToPixels;
    pixelScale = view.xAxis.Length();
    target = {{0, 0}, {float(targetWidth), float(targetHeight)}};
    batchCount = 0;
    run.quads.clear();
    topBatch.fill(0);
}

void DrawList::BeginGraphic(const Affine& localToWorld, const Rect* worldClip, Color color, bool additive) {
    Commit();
    transform = view * localToWorld;
    clip = worldClip ? target.Intersection(view.Bounds(*worldClip)) : target;
    isAdditive = additive;
    isCut = false;
    texelsPerUnit = 0;
    SetTint(color);
}

void DrawList::CutTo(std::span<const Triangle> triangles, const Affine& localToWorld) {
    const Affine toPixels = view * localToWorld;
    isCut = true;
    stencil.clear();
    for (const auto& [a, b, c] : triangles) stencil.push_back({toPixels * a, toPixels * b, toPixels * c});
}

// Returns the tinted colour as four bytes: red, green and blue multiplied by alpha, and then alpha itself. For an additive shape the last
// one is 0, so that its colour is added to what lies below.
std::uint32_t DrawList::Pack(Color color) const {
    const float alpha = Clamp01(tint.a * color.a) * 255;
    const auto byte = [](float value) { return std::uint32_t(value + 0.5f); };
    return byte(Clamp01(tint.r * color.r) * alpha) | byte(Clamp01(tint.g * color.g) * alpha) << 8 |
           byte(Clamp01(tint.b * color.b) * alpha) << 16 | (isAdditive ? 0 : byte(alpha) << 24);
}

Rect DrawList::BoxOf(const Sprite& sprite, const Rect& rect) {
    const SpriteEdges& overhang = sprite.Overhang();
    const Vec2 scale{rect.Width() / sprite.Size().x, rect.Height() / sprite.Size().y};
    return {rect.min - Vec2{overhang.left, overhang.bottom} * scale, rect.max + Vec2{overhang.right, overhang.top} * scale};
}

void DrawList::AddSprite(Sprite* sprite, Vec2 center, Vec2 size, float degrees, Color color) {
    Texture* texture = sprite ? sprite->GetTexture() : nullptr;
    if (sprite && !texture) return;
    const Rect rect{size / -2, size / 2}, box = sprite ? BoxOf(*sprite, rect) : rect;
    const float cos = std::cos(degrees * RadiansPerDegree), sin = std::sin(degrees * RadiansPerDegree);
    const Affine outer = std::exchange(transform, transform * Affine{{cos, sin}, {-sin, cos}, center});
    AddRect(texture, box, sprite ? sprite->UV() : WholeTexture, color);
    transform = outer;
}

int DrawList::MipLevelFor(const Texture* texture, Vec2 side, Vec2 uvSide) const {
    if (!texture || !texture->HasMips()) return 0;
    const float there = texelsPerUnit > 0 ? texelsPerUnit : (uvSide * Vec2{float(texture->Width()), float(texture->Height())}).Length();
    const float shown = texelsPerUnit > 0 ? transform.xAxis.Length() : Most(side.Length(), 1);
    return there < FineDensity * shown ? 0 : there < 2 * FineDensity * shown ? 1 : 2;
}

void DrawList::AddRect(Texture* texture, const Rect& rect, const Rect& uv, Color color) {
    const std::uint32_t rgba = Tinted(color);
    const Vec2 origin = transform * rect.min, across = transform.xAxis * rect.Width(), up = transform.yAxis * rect.Height();
    const Vec2 middle = origin + (across + up) * 0.5f;
    const Vec2 reach = Vec2{std::abs(across.x) + std::abs(up.x), std::abs(across.y) + std::abs(up.y)} * 0.5f;
    const Rect box{middle - reach, middle + reach};
    const int mipLevel = std::max(MipLevelFor(texture, across, {uv.Width(), 0}), MipLevelFor(texture, up, {0, uv.Height()}));
    if (rgba == 0 || !Admit(texture, mipLevel, box)) return;

    const float left = Clamp01(uv.min.x), right = Clamp01(uv.max.x), bottom = Clamp01(1 - uv.min.y), top = Clamp01(1 - uv.max.y);
    Quad& quad = run.quads.emplace_back();
    quad[0] = {origin.x, origin.y, rgba, left, bottom};
    quad[1] = {origin.x + up.x, origin.y + up.y, rgba, left, top};
    quad[2] = {origin.x + up.x + across.x, origin.y + up.y + across.y, rgba, right, top};
    quad[3] = {origin.x + across.x, origin.y + across.y, rgba, right, bottom};
    if (clip.Contains(box.min) && clip.Contains(box.max)) return;
    const Quad whole = quad;
    run.quads.pop_back();
    AddClipped(whole.data(), 4);
}

void DrawList::AddPolygon(Texture* texture, std::span<const Corner> corners, Color color) {
    if (corners.size() < 3 || corners.size() > MaxCorners) return;
    const std::uint32_t rgba = Tinted(color);
    Vertex vertices[MaxCorners];
    int count = 0;
    for (const Corner& corner : corners) {
        const Vec2 at = transform * corner.at;
        vertices[count++] = {at.x, at.y, rgba, Clamp01(corner.uv.x), Clamp01(1 - corner.uv.y)};
    }
    Rect box{{vertices[0].x, vertices[0].y}, {vertices[0].x, vertices[0].y}};
    for (int i = 1; i < count; ++i) box = box.Including({vertices[i].x, vertices[i].y});
    const int mipLevel = MipLevelFor(texture, PlaceOf(vertices[1]) - PlaceOf(vertices[0]), corners[1].uv - corners[0].uv);
    if (rgba == 0 || !Admit(texture, mipLevel, box)) return;
    if (clip.Contains(box.min) && clip.Contains(box.max)) AddFan(vertices, count);
    else AddClipped(vertices, count);
}

[[gnu::always_inline]] inline bool DrawList::Admit(Texture* texture, int mipLevel, const Rect& box) {
    // Written as a negation, so that a shape whose place is not a number is left out, too.
    if (!(box.max.x > clip.min.x && box.min.x < clip.max.x && box.max.y > clip.min.y && box.min.y < clip.max.y)) return false;
    if (texture != run.texture || mipLevel != run.mipLevel) Commit();
    run.texture = texture;
    run.mipLevel = mipLevel;
    if (run.quads.empty()) runBox = box;
    runBox = {{Least(runBox.min.x, box.min.x), Least(runBox.min.y, box.min.y)},
              {Most(runBox.max.x, box.max.x), Most(runBox.max.y, box.max.y)}};
    return true;
}

void DrawList::AddClipped(const Vertex* corners, int count) {
    // Large enough for all corners: each of the four cuts adds at most half as many as the shape has.
    Vertex one[MaxCorners * 6], other[MaxCorners * 6];
    count = CutAt(corners, count, one, &Vertex::x, clip.min.x, 1);
    count = CutAt(one, count, other, &Vertex::x, clip.max.x, -1);
    count = CutAt(other, count, one, &Vertex::y, clip.min.y, 1);
    count = CutAt(one, count, other, &Vertex::y, clip.max.y, -1);
    AddFan(other, count);
}

void DrawList::AddFan(const Vertex* corners, int count) {
    for (int i = 1; i + 1 < count; i += 2)
        run.quads.push_back({corners[0], corners[i], corners[i + 1], corners[std::min(i + 2, count - 1)]});
}

void DrawList::CutRun() {
    uncut.swap(run.quads);
    run.quads.clear();
    Vertex corners[MaxOverlapCorners];
    for (const Quad& quad : uncut)
        for (const Triangle& part : stencil)
            for (const int half : {1, 2}) AddFan(corners, Overlap(quad[0], quad[half], quad[half + 1], part, corners));
}

// Adds the shapes in `run` to the latest batch with the same texture. If a later batch lies where they are about to be drawn, they get a
// new batch, which is drawn on top of it.
void DrawList::Commit() {
    if (isCut) CutRun();
    if (run.quads.empty()) return;
    const auto cell = [](float at, float side) { return std::min(int(Clamp01(at / side) * GridSide), GridSide - 1); };
    const Rect box = runBox.Intersection(clip);
    const int left = cell(box.min.x, target.max.x), right = cell(box.max.x, target.max.x);
    const int top = cell(box.min.y, target.max.y), bottom = cell(box.max.y, target.max.y);

    std::size_t covered = 0;
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x) covered = std::max<std::size_t>(covered, topBatch[y * GridSide + x]);
    std::size_t index = covered;
    while (index < batchCount && (batches[index].texture != run.texture || batches[index].mipLevel != run.mipLevel)) ++index;
    if (index == batchCount) {
        if (batchCount++ == batches.size()) batches.emplace_back().quads.reserve(UsualBatchSize);
        batches[index].texture = run.texture;
        batches[index].mipLevel = run.mipLevel;
        batches[index].quads.clear();
    }
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x) topBatch[y * GridSide + x] = std::uint16_t(index);

    batches[index].quads.insert(batches[index].quads.end(), run.quads.begin(), run.quads.end());
    run.quads.clear();
}

void DrawList::Bulge(const Rect& area, float strength) {
    Commit();
    const Rect box = view.Bounds(area);
    const Vec2 half = box.Size() / 2, middle = box.Center();
    if (!(half.x > 0 && half.y > 0)) return;
    for (Batch& batch : std::span(batches.data(), batchCount))
        for (Quad& quad : batch.quads)
            for (Vertex& vertex : quad) {
                const float x = (vertex.x - middle.x) / half.x, y = (vertex.y - middle.y) / half.y;
                if (std::abs(x) >= 1 || std::abs(y) >= 1) continue;
                const float swell = 1 + 0.5f * Clamp01(strength) * (1 - x * x) * (1 - y * y);
                vertex.x = middle.x + x * swell * half.x;
                vertex.y = middle.y + y * swell * half.y;
            }
    topBatch.fill(std::uint16_t(batchCount ? batchCount - 1 : 0));
}

int DrawList::QuadCount() const {
    std::size_t count = 0;
    for (const Batch& batch : Batches()) count += batch.quads.size();
    return int(count);
}

}
