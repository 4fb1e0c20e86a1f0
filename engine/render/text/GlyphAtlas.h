#pragma once
#include "engine/core/Geometry.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/LetterDrawing.h"
#include "engine/render/text/TextStyle.h"

#include <memory>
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
    static int SizeStepFor(float pixelSize);

    // The reference is valid for as long as `Generation` stays the same.
    const GlyphLayers& Find(const Ptr<TextStyle>& style, int sizeStep, char32_t character);
    int Generation() const { return generation; }
    // Counts the letters that a frame had no time to draw in the right size. Labels show them in another size first, and ask again later.
    int RoughCount() const { return roughCount; }
    // Makes room for new letters; call it before each frame is drawn. If there are too many pages, frees the one that hasn't been on the
    // screen for the longest time. With `isHurried`, letters that take too long to draw are first shown in another size.
    void Tidy(bool isHurried = false);
    // Makes all pages in advance, as that takes the device too long during the game. All letters are removed, and drawn anew when they are
    // needed. Call it while a loading screen covers the game.
    void MakeRoom();
    // Asks for the letters of a text that will show in a while; `DrawAhead` then draws them. Large ones are first drawn smaller and scaled
    // up.
    void Prepare(const Ptr<TextStyle>& style, float pixelSize, std::string_view characters);
    // Asks for a letter that the next frame will show. `DrawAhead` then draws it.
    void Expect(const Ptr<TextStyle>& style, int sizeStep, char32_t character);
    // Has other threads draw the letters that `Prepare` and `Expect` have asked for.
    void DrawAhead();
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
    struct Expected {
        Ptr<TextStyle> style;
        int sizeStep;
        char32_t character;
    };

    struct Order;

    GlyphAtlas();
    ~GlyphAtlas();

    const GlyphLayers& Make(const TextStyle& style, int sizeStep, char32_t character);
    const GlyphLayers& Add(std::uint64_t key, const LetterDrawing& drawing);
    const GlyphLayers* StandInFor(const TextStyle& style, int sizeStep, char32_t character, bool isLate) const;
    void TakeDrawings();
    void Vacate(Page& page);
    void FinishVacating();
    GlyphLayer Place(const LetterDrawing::Layer& drawing);
    Spot Reserve(int width, int height);
    Page& AddPage();

    // Pages are kept for later letters, as the device takes long to make one.
    List<Page> pages;
    int pageCount = 0;          // how many of the `pages` are in use
    Texture* vacated = nullptr; // the page to be cleared once its letters, the `oldLetters`, are no longer shown
    std::unordered_map<std::uint64_t, GlyphLayers> letters, oldLetters;
    List<Expected> expected;
    std::vector<std::unique_ptr<Order>> orders;
    std::unordered_set<std::uint64_t> ordered;                 // letters that other threads draw, or are about to draw
    std::unordered_map<std::uint64_t, LetterDrawing> drawings; // already drawn, but not yet on a page
    int generation = 1, rendererSerial = 0;
    bool needsRoom = false, wereOldShown = false, isHurried = false;
    int pixelsLeft = 0, roughCount = 0;
};

}
