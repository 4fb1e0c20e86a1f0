#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Geometry.h"

// How pictures lie in a bundle. A texture is a page of an atlas (PageStrip.h), a font is the bytes of its font file, and a sprite or an
// atlas is one of these records as JSON.
namespace Com::Velquor {

// Widths along the four edges of a rectangle, in canvas units.
struct SpriteEdges {
    float left = 0, bottom = 0, right = 0, top = 0;

    FIELDS(SpriteEdges, void, left, bottom, right, top)
};

// Where a sprite lies on a page of its atlas, in pixels from the page's top left corner. The sprite's edge pixels are repeated around it,
// so that it never blends with its neighbours.
struct SpriteFrame {
    std::string page;
    int x = 0, y = 0, width = 0, height = 0;

    FIELDS(SpriteFrame, void, page, x, y, width, height)
};

// A picture that images show. `frame` is its place on an atlas page, shadow and glow included. `width` and `height` say how large the
// picture is shown, and don't depend on how many pixels it has.
struct SpriteRecord {
    std::string atlas;
    float width = 0, height = 0; // the native size in canvas units, without the overhang
    SpriteEdges overhang;        // shadow and glow that are drawn outside the image's rectangle
    SpriteEdges border;          // what slicing leaves unstretched, measured inwards from the rectangle
    SpriteFrame frame;
    SpriteFrame smeared; // the picture as it looks on a turning reel, blurred up and down; it reaches `smear` further out above and below
    float smear = 0;

    FIELDS(SpriteRecord, void, atlas, width, height, overhang, border, frame, smeared, smear)
};

// A group of sprites whose pictures the cook has put together on the same textures.
struct AtlasRecord {
    std::string tag;
    List<std::string> sprites;

    FIELDS(AtlasRecord, void, tag, sprites)
};

}
