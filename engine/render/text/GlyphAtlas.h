#pragma once
#include "engine/core/Geometry.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/LetterDrawing.h"
#include "engine/render/text/TextStyle.h"

#include <list>
#include <unordered_set>

namespace Com::Velquor {

struct GlyphLayer {
    Texture* page = nullptr; // null: nothing to draw
    Rect box;                // measured from the letter's start on the baseline, in fractions of the font size
    Rect uv;
};

// One letter: first its fill, then its outlines.
struct GlyphLayers : std::array<GlyphLayer, 1 + TextStyle::MaxOutlines> {};

// The letters that have been drawn so far, on a few shared pages: the fill with its gradient, and each outline as a white shape that labels
// tint. A letter is drawn only in certain sizes, each about a fifth larger than the one before, and scaled down to the size that is needed.
class GlyphAtlas {
public:
    static GlyphAtlas& Get();

    // Draws the letter if it is new. The reference is valid for as long as `Generation` stays the same.
    const GlyphLayers& Find(const TextStyle& style, float pixelSize, char32_t character);
    int Generation() const { return generation; }
    // Asks for letters that will show soon. `DrawAhead` has other threads draw them, so that no frame has to.
    void Expect(const Ptr<TextStyle>& style, float pixelSize, char32_t character);
    void Expect(const Ptr<TextStyle>& style, float pixelSize, std::string_view characters);
    void DrawAhead();
    // Takes the letters that other threads have drawn. When the last page is half full, removes all letters first. Call it before each
    // frame is drawn.
    void Tidy();
    // Makes all pages in advance, as that takes the device too long during the game. All letters are removed, and drawn anew when they are
    // needed. Call it while a loading screen covers the game.
    void MakeRoom();
    void Clear();

private:
    struct Shelf {
        int y, height, used;
    };
    struct Page {
        int Filled() const { return shelves.empty() ? 0 : shelves.back().y + shelves.back().height; }

        Ptr<Texture> texture;
        std::vector<Shelf> shelves;
    };
    struct Spot {
        Texture* page;
        int x, y;
    };
    struct Order;

    GlyphAtlas();
    ~GlyphAtlas();

    const GlyphLayers& Add(std::uint64_t key, const LetterDrawing& drawing);
    GlyphLayer Place(const LetterDrawing::Layer& drawing);
    Spot Reserve(int width, int height);
    Page& AddPage();

    List<Page> pages; // kept when the letters are removed, as the device takes long to make one
    std::unordered_map<std::uint64_t, GlyphLayers> letters;
    std::unordered_set<std::uint64_t> expected; // all letters that were asked for since the pages were empty
    std::list<Order> orders;
    int generation = 1, rendererSerial = 0;
};

}
