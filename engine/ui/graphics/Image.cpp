#include "engine/ui/graphics/Image.h"

#include "engine/render/DrawList.h"
#include "engine/render/Material.h"
#include "engine/render/ScratchedCover.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Com::Velquor {
namespace {

constexpr int MaxTilesPerSide = 128;

// A box on screen and the part of a texture that fills it.
struct Patch {
    Texture* texture;
    Rect box, uv;

    // The corner at `place`, which is given in fractions of the box.
    DrawList::Corner At(Vec2 place) const { return {box.min + box.Size() * place, uv.min + uv.Size() * place}; }
    void DrawPart(DrawList& list, Vec2 from, Vec2 to) const { list.AddRect(texture, {At(from).at, At(to).at}, {At(from).uv, At(to).uv}); }
};

// Where a sliced sprite is cut along one axis, on the canvas and in its texture. If its two borders don't fit, they shrink by the same
// factor.
struct Cuts {
    float at[4], uv[4];
    float uvPerUnit; // the part of the texture that one canvas unit of a border shows

    Cuts(float start, float length, float uvStart, float uvLength, float native, Vec2 border, Vec2 overhang, float scale) {
        if (const float borders = border.x + border.y; borders * scale > length && borders > 0) scale = std::max(length, 0.f) / borders;
        uvPerUnit = uvLength / (native + overhang.x + overhang.y);
        at[0] = start - overhang.x * scale, at[1] = start + border.x * scale;
        at[2] = start + length - border.y * scale, at[3] = start + length + overhang.y * scale;
        uv[0] = uvStart, uv[1] = uvStart + (overhang.x + border.x) * uvPerUnit;
        uv[2] = uvStart + uvLength - (overhang.y + border.y) * uvPerUnit, uv[3] = uvStart + uvLength;
        uvPerUnit /= scale;
    }
};

void DrawSliced(DrawList& list, Sprite& sprite, const Rect& rect, float scale) {
    const SpriteEdges &border = sprite.Border(), &overhang = sprite.Overhang();
    const Rect& uv = sprite.UV();
    // If a sprite is sliced along one axis only, its ends keep their shape when the other axis is stretched.
    if (border.bottom + border.top == 0) scale = rect.Height() / sprite.Size().y;
    if (border.left + border.right == 0) scale = rect.Width() / sprite.Size().x;
    // On a bar that is lower than its sprite, the ends shrink in both directions, so that they stay round.
    else if (const float borders = border.bottom + border.top; borders * scale > rect.Height()) scale = rect.Height() / borders;
    const Cuts x(rect.min.x, rect.Width(), uv.min.x, uv.Width(), sprite.Size().x, {border.left, border.right},
                 {overhang.left, overhang.right}, scale);
    const Cuts y(rect.min.y, rect.Height(), uv.min.y, uv.Height(), sprite.Size().y, {border.bottom, border.top},
                 {overhang.bottom, overhang.top}, scale);
    Texture* texture = sprite.GetTexture();
    list.SetTexelsPerUnit(std::max(x.uvPerUnit * float(texture->Width()), y.uvPerUnit * float(texture->Height())));
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            if (x.at[column + 1] > x.at[column] && y.at[row + 1] > y.at[row])
                list.AddRect(texture, {{x.at[column], y.at[row]}, {x.at[column + 1], y.at[row + 1]}},
                             {{x.uv[column], y.uv[row]}, {x.uv[column + 1], y.uv[row + 1]}});
}

void DrawTiled(DrawList& list, Sprite& sprite, const Rect& rect, float scale) {
    const Vec2 tile = sprite.Size() * scale, count{rect.Width() / tile.x, rect.Height() / tile.y};
    for (float row = 0; row < MaxTilesPerSide && row < count.y; ++row)
        for (float column = 0; column < MaxTilesPerSide && column < count.x; ++column) {
            const Vec2 corner = rect.min + tile * Vec2{column, row};
            const Patch patch{sprite.GetTexture(), {corner, corner + tile}, sprite.UV()};
            patch.DrawPart(list, {0, 0}, {std::min(count.x - column, 1.f), std::min(count.y - row, 1.f)});
        }
}

// Draws the part of a sprite that a clock's hand has passed, for `amount` of a full turn. Made of triangles from the middle to the edge,
// one for each eighth of the turn.
void DrawRadial(DrawList& list, const Patch& patch, float amount, bool isReversed) {
    const auto edgeAt = [&](float eighths) {
        const float angle = eighths * std::numbers::pi_v<float> / 4, x = std::sin(angle), y = std::cos(angle);
        const float reach = 0.5f / std::max(std::abs(x), std::abs(y));
        return patch.At({0.5f + (isReversed ? -x : x) * reach, 0.5f + y * reach});
    };
    for (float eighth = 0; eighth < amount * 8; ++eighth) {
        const DrawList::Corner corners[] = {patch.At({0.5f, 0.5f}), edgeAt(eighth), edgeAt(std::min(eighth + 1, amount * 8))};
        list.AddPolygon(patch.texture, corners);
    }
}

Rect Fitted(const Rect& rect, Vec2 shape, bool covers) {
    const float across = rect.Width() / shape.x, down = rect.Height() / shape.y;
    const Vec2 half = shape * (covers ? std::max(across, down) : std::min(across, down)) / 2;
    return {rect.Center() - half, rect.Center() + half};
}

Patch PatchOf(Sprite* sprite, const Rect& rect) {
    return sprite ? Patch{sprite->GetTexture(), DrawList::BoxOf(*sprite, rect), sprite->UV()}
                  : Patch{nullptr, rect, DrawList::WholeTexture};
}

}

COMPONENT(Image)
COMPONENT_KEY(Image, sprite)

Image::Image() = default;
Image::~Image() = default;

void Image::SetSprite(Ptr<Sprite> value) { Change(sprite, value); }
void Image::SetOverrideSprite(Ptr<Sprite> value) { Change(overrideSprite, value); }
void Image::SetFillAmount(float value) { Change(fillAmount, value > 0 ? std::min(value, 1.f) : 0.f); }

Vec2 Image::PreferredSize(float) { return ShownSprite() ? ShownSprite()->Size() : Vec2{}; }

void Image::OnTemplateBuilt() {
    const SceneObject& object = OwnerSceneObject();
    if (object.SizeDelta() == Vec2() && object.AnchorMin() == object.AnchorMax()) SetNativeSize();
}

void Image::SetNativeSize() {
    if (ShownSprite()) OwnerSceneObject().SetSize(ShownSprite()->Size());
}

void Image::Draw(DrawList& list) {
    Sprite* shown = ShownSprite().Get();
    if (shown && !shown->GetTexture()) return;
    Rect rect = OwnerSceneObject().LocalRect();
    if (rect.IsEmpty()) return;
    if (shown && (preserveAspect || cover)) rect = Fitted(rect, shown->Size(), cover);

    if (Texture* scratched = shown && material ? ScratchedCover::Of(*material, *shown) : nullptr)
        return list.AddRect(scratched, DrawList::BoxOf(*shown, rect), DrawList::WholeTexture);
    if (material && material->GetEffects().ring < 1)
        return DrawRadial(list, PatchOf(shown, rect), material->GetEffects().ring, fillReversed);
    if (shown && type == ImageType::Tiled) return DrawTiled(list, *shown, rect, borderScale);
    if (shown && shown->HasBorder() && (type == ImageType::Sliced || type == ImageType::Automatic))
        return DrawSliced(list, *shown, rect, borderScale);

    const Patch patch = PatchOf(shown, rect);
    const float amount = std::max(fillAmount, 0.f), start = fillReversed ? 1 - amount : 0;
    if (type != ImageType::Filled || amount >= 1) list.AddRect(patch.texture, patch.box, patch.uv);
    else if (fillMethod == FillMethod::Horizontal) patch.DrawPart(list, {start, 0}, {start + amount, 1});
    else if (fillMethod == FillMethod::Vertical) patch.DrawPart(list, {0, start}, {1, start + amount});
    else DrawRadial(list, patch, amount, fillReversed);
}

}
