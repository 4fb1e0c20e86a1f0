#pragma once
#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace Com::Velquor {

class Sprite;
class Texture;

// The triangles of one picture, gathered in as few batches as their overlaps allow. A graphic adds shapes in its own canvas units;
// the list moves, tints and clips them. Texture coordinates are fractions with y upward; a null texture is plain white.
class DrawList {
public:
    static constexpr Rect WholeTexture{{0, 0}, {1, 1}};

    struct Corner {
        Vec2 at, uv;
    };
    using Triangle = std::array<Vec2, 3>;

    // Adds a sprite whose middle is at `center`. `size` doesn't include its overhang, which is the shadow and glow around it. Without a
    // sprite, adds a plain rectangle.
    void AddSprite(Sprite* sprite, Vec2 center, Vec2 size, float degrees = 0, Color color = {});
    void AddRect(Texture* texture, const Rect& rect, const Rect& uv, Color color = {});
    // Any convex shape of up to eight corners.
    void AddPolygon(Texture* texture, std::span<const Corner> corners, Color color = {});

    // The next three functions apply to all that is added after them, until the next graphic begins.
    void SetTint(Color color) { tint = color, packedTint = Pack({}); }
    const Color& Tint() const { return tint; }
    // Sets how many pixels of its texture a shape shows in each canvas unit. If there are many, a smaller copy of the texture is drawn.
    // Call it only for shapes that stretch parts of a texture, such as the frame of a panel. For all others, the number is worked out.
    void SetTexelsPerUnit(float count) { texelsPerUnit = count; }
    // From now on, shapes are given in canvas units from the picture's centre. Particles need that, as they stay behind when their object
    // moves.
    void UseWorldSpace() { transform = view; }

    // The box that a sprite covers when it is stretched over `rect`. It is larger than that if the sprite has a shadow or a glow.
    static Rect BoxOf(const Sprite& sprite, const Rect& rect);
    // Enlarges, like a lens, what has been added so far inside a rectangle (canvas units from the picture's centre), most in its middle.
    void Bulge(const Rect& area, float strength);
    // False when nothing inside the rectangle could be seen.
    bool MayShow(const Rect& rect) const { return transform.Bounds(rect).Overlaps(clip); }
    // How many pixels of the target one canvas unit of an unscaled object takes.
    float PixelScale() const { return pixelScale; }

    // All members below are for the painter and the renderer. Vertices are in pixels from the top left corner, with premultiplied colours.
    struct Vertex {
        float x, y;
        std::uint32_t rgba;
        float u, v;
    };
    using Quad = std::array<Vertex, 4>; // a triangle repeats its last vertex
    struct Batch {
        Texture* texture = nullptr;
        int mipLevel = 0; // of the texture: 0 is the whole, 1 a copy half as large, 2 a quarter
        std::vector<Quad> quads;
    };

    // Starts the picture, and forgets what the list has drawn before. `worldToPixels` turns canvas units, measured from the picture's
    // centre, into pixels.
    void Begin(int targetWidth, int targetHeight, const Affine& worldToPixels);
    void BeginGraphic(const Affine& localToWorld, const Rect* worldClip, Color color, bool additive);
    // From now on, only those parts of the graphic are drawn that lie inside these triangles.
    void CutTo(std::span<const Triangle> triangles, const Affine& localToWorld);
    void End() { Commit(); }
    std::span<const Batch> Batches() const { return {batches.data(), batchCount}; }
    int QuadCount() const;

private:
    static constexpr int GridSide = 32;

    std::uint32_t Pack(Color color) const;
    std::uint32_t Tinted(Color color) const { return color == Color::White() ? packedTint : Pack(color); }
    // Chooses how small a copy of the texture is enough to draw a shape: 0 is the texture itself. `side` is one side of the shape in
    // pixels, and `uvSide` the part of the texture that is drawn along it.
    int MipLevelFor(const Texture* texture, Vec2 side, Vec2 uvSide) const;
    // Prepares `run` for a shape with this texture. `box` is the rectangle around the shape. Returns false if no part of the shape can be
    // seen.
    bool Admit(Texture* texture, int mipLevel, const Rect& box);
    void AddClipped(const Vertex* corners, int count);
    void AddFan(const Vertex* corners, int count);
    void CutRun();
    void Commit();

    Affine view, transform;
    float pixelScale = 1, texelsPerUnit = 0;
    Rect target, clip; // in pixels
    Color tint;
    std::uint32_t packedTint = 0;
    bool isAdditive = false, isCut = false;
    std::vector<Triangle> stencil; // the shape to which `CutTo` limits the drawing, in pixels
    std::vector<Quad> uncut;

    Batch run; // the latest shapes with the same texture; `Commit` adds them to `batches`
    Rect runBox;
    std::vector<Batch> batches;
    std::size_t batchCount = 0;
    // The target is divided into a grid. For each part of it, this is the last batch that draws there. `Commit` adds no shape to an earlier
    // batch, as the shape would then lie below what it must cover.
    std::array<std::uint16_t, GridSide * GridSide> topBatch{};
};

}
