#include "engine/render/text/GlyphAtlas.h"

#include "engine/core/files/Aside.h"
#include "engine/core/text/Text.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

namespace Com::Velquor {
namespace {

constexpr int PageWidth = 2048, PageHeight = 1024, PageCount = 6, StepsPerOctave = 4;
constexpr int SmallestStep = 3 * StepsPerOctave, LargestStep = 29; // font sizes from 8 to 152 pixels; larger text is scaled up
// How many letters another thread draws at a time.
constexpr int LettersPerOrder = 24;

}

// Letters that another thread draws.
struct GlyphAtlas::Order {
    struct Letter {
        std::uint64_t key;
        Ptr<TextStyle> style; // kept alive, as the thread reads it
        int sizeStep;
        char32_t character;
    };

    std::vector<LetterDrawing> Draw() const;

    List<Letter> letters;
    std::optional<Aside<std::vector<LetterDrawing>>> drawing; // empty until `DrawAhead`
};

GlyphAtlas::GlyphAtlas() = default;
GlyphAtlas::~GlyphAtlas() = default;

GlyphAtlas& GlyphAtlas::Get() {
    static GlyphAtlas atlas;
    return atlas;
}

static int SizeStepFor(float pixelSize) {
    return pixelSize > 1
               ? std::clamp(int(std::ceil(std::log2(std::min(pixelSize, 1e4f)) * StepsPerOctave - 0.1f)), SmallestStep, LargestStep)
               : SmallestStep;
}

static float PixelSizeOf(int sizeStep) { return std::exp2(float(sizeStep) / StepsPerOctave); }

static std::uint64_t KeyOf(const TextStyle& style, int sizeStep, char32_t letter) {
    return std::uint64_t(style.Serial()) << 32 | std::uint64_t(sizeStep) << 24 | letter;
}

const GlyphLayers& GlyphAtlas::Find(const TextStyle& style, float pixelSize, char32_t character) {
    const int sizeStep = SizeStepFor(pixelSize);
    const std::uint64_t key = KeyOf(style, sizeStep, character);
    if (const auto found = letters.find(key); found != letters.end()) return found->second;
    return Add(key, LetterDrawing(style, *style.font, character, PixelSizeOf(sizeStep)));
}

void GlyphAtlas::Expect(const Ptr<TextStyle>& style, float pixelSize, char32_t character) {
    const int sizeStep = SizeStepFor(pixelSize);
    const std::uint64_t key = KeyOf(*style, sizeStep, character);
    if (character <= ' ' || letters.contains(key) || !expected.insert(key).second) return;
    if (orders.empty() || orders.back().drawing || orders.back().letters.Count() == LettersPerOrder) orders.emplace_back();
    orders.back().letters.Add({key, style, sizeStep, character});
}

void GlyphAtlas::Expect(const Ptr<TextStyle>& style, float pixelSize, std::string_view characters) {
    for (std::size_t at = 0; at < characters.size();) Expect(style, pixelSize, Text::DecodeNext(characters, at));
}

void GlyphAtlas::DrawAhead() {
    for (Order& order : orders)
        if (!order.drawing) order.drawing.emplace([&order] { return order.Draw(); }, true);
}

std::vector<LetterDrawing> GlyphAtlas::Order::Draw() const {
    std::map<const char*, Font> fonts;
    std::vector<LetterDrawing> drawn;
    for (const Letter& letter : letters) {
        const std::string_view file = letter.style->font->File();
        Font& font = file.empty() ? fonts[nullptr] : fonts.try_emplace(file.data(), file).first->second;
        drawn.emplace_back(*letter.style, font, letter.character, PixelSizeOf(letter.sizeStep));
    }
    return drawn;
}

void GlyphAtlas::Tidy() {
    const int serial = Renderer::Current() ? Renderer::Current()->Serial() : 0;
    const bool isFull = pages.Count() >= PageCount && pages[PageCount - 1].Filled() > PageHeight / 2;
    if (std::exchange(rendererSerial, serial) != serial || isFull) Clear();
    orders.remove_if([this](Order& order) {
        if (!order.drawing || !order.drawing->IsDone()) return false;
        Guarded([&] {
            const std::vector<LetterDrawing> drawn = order.drawing->Take();
            for (int i = 0; i < order.letters.Count(); ++i)
                if (const std::uint64_t key = order.letters[i].key; !letters.contains(key)) Add(key, drawn[i]);
        });
        return true;
    });
}

const GlyphLayers& GlyphAtlas::Add(std::uint64_t key, const LetterDrawing& drawing) {
    GlyphLayers layers;
    for (std::size_t i = 0; i < drawing.layers.size(); ++i) layers[i] = Place(drawing.layers[i]);
    return letters.emplace(key, layers).first->second;
}

GlyphLayer GlyphAtlas::Place(const LetterDrawing::Layer& drawing) {
    if (drawing.width > PageWidth || drawing.height > PageHeight) return {};
    const auto [page, x, y] = Reserve(drawing.width, drawing.height);
    page->UploadBlock(x, y, drawing.width, drawing.height, reinterpret_cast<const std::uint8_t*>(drawing.pixels.data()));

    // Letters lie on the page with transparent pixels around them. The quad includes half of the outermost pixel, so that filtering never
    // mixes in the letter beside it.
    const Vec2 size{float(drawing.width - 1), float(drawing.height - 1)}, texel{1.f / PageWidth, 1.f / PageHeight};
    const Vec2 low{drawing.left + 0.5f, drawing.top - 0.5f - size.y}, lowOnPage{x + 0.5f, PageHeight - y - 0.5f - size.y};
    return {page, {low / drawing.pixelSize, (low + size) / drawing.pixelSize}, {lowOnPage * texel, (lowOnPage + size) * texel}};
}

// Finds room for a letter on any page: in a row that is hardly higher than the letter or, if there is none, in a new row. Searches the
// older pages, too, as smaller letters may still fit where a large one had no room.
GlyphAtlas::Spot GlyphAtlas::Reserve(int width, int height) {
    Page* page = nullptr;
    Shelf* shelf = nullptr;
    for (Page& candidate : pages)
        for (Shelf& room : candidate.shelves)
            if (room.height >= height && room.height <= height * 4 / 3 + 8 && room.used + width <= PageWidth &&
                (!shelf || room.height < shelf->height))
                page = &candidate, shelf = &room;
    if (!shelf) {
        height = std::min((height + 7) / 8 * 8, PageHeight);
        const auto found = std::ranges::find_if(pages, [&](const Page& candidate) { return candidate.Filled() + height <= PageHeight; });
        page = found != pages.end() ? &*found : &AddPage();
        shelf = &page->shelves.emplace_back(Shelf{page->Filled(), height, 0});
    }
    return {page->texture.Get(), std::exchange(shelf->used, shelf->used + width), shelf->y};
}

GlyphAtlas::Page& GlyphAtlas::AddPage() { return pages.Add({Create<Texture>(PageWidth, PageHeight, "glyphs")}); }

void GlyphAtlas::MakeRoom() {
    Clear();
    if (!Renderer::Current()) return;
    while (pages.Count() < PageCount) AddPage().texture->Handle();
}

void GlyphAtlas::Clear() {
    letters.clear(), expected.clear();
    if (pages.Count() > PageCount) pages.Resize(PageCount);
    for (Page& page : pages) page.shelves.clear();
    ++generation;
}

}
