#pragma once
#include "engine/core/Geometry.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/TextStyle.h"

namespace Com::Velquor {

struct GlyphLayer {
    Texture* page = nullptr; // null: nothing to draw
    Rect box;                // from the pen, in fractions of the font size
    Rect uv;
};

// The fill, then the style's outlines.
struct GlyphLayers : std::array<GlyphLayer, 1 + TextStyle::MaxOutlines> {};

// The letters that have been drawn so far, on a few shared pages: the fill with its gradient, and each outline as a white shape
// that labels tint. Letters are kept in four sizes to the octave and scaled down to what is asked for.
class GlyphAtlas {
public:
    static GlyphAtlas& Get();
    static int SizeStepFor(float pixelSize);

    // Valid for as long as `Generation` stays the same.
    const GlyphLayers& Find(const TextStyle& style, int sizeStep, char32_t character);
    int Generation() const { return generation; }
    // Starts afresh when the pages have piled up or the renderer is another one. Only between pictures.
    void Tidy();
    void Clear();

private:
    GlyphLayers Bake(const TextStyle& style, int sizeStep, char32_t character);
    GlyphLayer Place(const Font::Coverage& shape, const TextStyle* fillOf, float pixelSize);

    struct Shelf {
        int y, height, used;
    };

    List<Ptr<Texture>> pages;
    std::vector<Shelf> shelves; // of the last page
    std::unordered_map<std::uint64_t, GlyphLayers> letters;
    int generation = 1, rendererSerial = 0, pageLimit = 0;
    bool isFresh = true;
};

}
