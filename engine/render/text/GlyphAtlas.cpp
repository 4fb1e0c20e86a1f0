#include "engine/render/text/GlyphAtlas.h"

#include "engine/core/Clock.h"
#include "engine/core/files/Aside.h"
#include "engine/core/text/Text.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace Com::Velquor {
namespace {

constexpr int PageWidth = 2048, PageHeight = 1024, MaxPages = 5, StepsPerOctave = 4;
// The letters lie on up to `MaxPages` pages. When one of these is cleared, its letters may need another page. That one is made in advance,
// which takes several frames.
constexpr int KeptPages = MaxPages + 1;
constexpr int SmallestStep = 3 * StepsPerOctave, LargestStep = 33; // font sizes from 8 to 304 pixels
constexpr int RoughStep = 6 * StepsPerOctave;                      // 64 pixels; larger letters may be shown at this size at first
// `PixelsPerFrame` is how many pixels of new letters a frame has time to draw. Other letters must wait, and are shown in another size
// meanwhile. Each layer of a letter (its fill or an outline) counts for some more pixels: for `PixelsPerLayer` when it is drawn, and for
// `PixelsPerDrawnLayer` when it is put on a page.
constexpr int PixelsPerFrame = 100'000, PixelsPerLayer = 4'000, PixelsPerDrawnLayer = 500;
// How many letters another thread draws at a time.
constexpr int LettersPerOrder = 24;

}

// Letters that another thread draws. `letters` also keeps their styles alive, which that thread reads.
struct GlyphAtlas::Order {
    List<Expected> letters;
    std::unique_ptr<Aside<std::vector<LetterDrawing>>> drawing;
};

GlyphAtlas::GlyphAtlas() = default;
GlyphAtlas::~GlyphAtlas() = default;

GlyphAtlas& GlyphAtlas::Get() {
    static GlyphAtlas atlas;
    return atlas;
}

int GlyphAtlas::SizeStepFor(float pixelSize) {
    return pixelSize > 1
               ? std::clamp(int(std::ceil(std::log2(std::min(pixelSize, 1e4f)) * StepsPerOctave - 0.1f)), SmallestStep, LargestStep)
               : SmallestStep;
}

static float PixelSizeOf(int sizeStep) { return std::exp2(float(sizeStep) / StepsPerOctave); }

static std::uint64_t KeyOf(const TextStyle& style, int sizeStep, char32_t letter) {
    return std::uint64_t(style.Serial()) << 32 | std::uint64_t(sizeStep) << 24 | letter;
}

const GlyphLayers& GlyphAtlas::Find(const Ptr<TextStyle>& owner, int sizeStep, char32_t character) {
    const TextStyle& style = *owner;
    const std::uint64_t key = KeyOf(style, sizeStep, character);
    if (const auto found = letters.find(key); found != letters.end()) return found->second;
    if (!isHurried || drawings.contains(key)) return Make(style, sizeStep, character);

    // If the page with this letter is being cleared, the letter must be drawn again elsewhere. Until there is time for that, the old
    // drawing is shown.
    const auto old = oldLetters.find(key);
    if (pixelsLeft <= 0 && old != oldLetters.end()) {
        ++roughCount;
        wereOldShown = true;
        Expect(owner, sizeStep, character);
        return old->second;
    }
    // Whether a new letter must wait: because this frame has no time left to draw it, or because the last page is kept for the letters of a
    // page that is being cleared.
    const bool isLate = pixelsLeft <= 0 || (vacated && pageCount > MaxPages);
    if (old == oldLetters.end()) {
        const GlyphLayers* standIn = StandInFor(style, sizeStep, character, isLate);
        if (standIn || (isLate && sizeStep > RoughStep)) {
            ++roughCount;
            Expect(owner, sizeStep, character);
            return standIn ? *standIn : Make(style, RoughStep, character);
        }
    }
    // A counter will show every digit sooner or later, so all of them are drawn ahead.
    if (style.digitWidth > 0 && character >= '0' && character <= '9' && sizeStep <= RoughStep && !vacated)
        for (char32_t digit = '0'; digit <= '9'; ++digit)
            if (digit != character) Expect(owner, sizeStep, digit);
    return Make(style, sizeStep, character);
}

const GlyphLayers& GlyphAtlas::Make(const TextStyle& style, int sizeStep, char32_t character) {
    const std::uint64_t key = KeyOf(style, sizeStep, character);
    if (const auto found = letters.find(key); found != letters.end()) return found->second;
    if (auto drawn = drawings.extract(key)) return Add(key, drawn.mapped());
    const LetterDrawing drawing(style, *style.font, character, PixelSizeOf(sizeStep));
    for (const LetterDrawing::Layer& layer : drawing.layers) pixelsLeft -= PixelsPerLayer + int(layer.pixels.size());
    return Add(key, drawing);
}

const GlyphLayers& GlyphAtlas::Add(std::uint64_t key, const LetterDrawing& drawing) {
    GlyphLayers layers;
    for (std::size_t i = 0; i < drawing.layers.size(); ++i) layers[i] = Place(drawing.layers[i]);
    pixelsLeft -= int(drawing.layers.size()) * PixelsPerDrawnLayer;
    return letters.insert_or_assign(key, layers).first->second;
}

void GlyphAtlas::Prepare(const Ptr<TextStyle>& style, float pixelSize, std::string_view characters) {
    const int sizeStep = std::min(SizeStepFor(pixelSize), RoughStep);
    for (std::size_t at = 0; at < characters.size();) Expect(style, sizeStep, Text::DecodeNext(characters, at));
}

void GlyphAtlas::Expect(const Ptr<TextStyle>& style, int sizeStep, char32_t character) {
    const std::uint64_t key = KeyOf(*style, sizeStep, character);
    if (character > ' ' && !letters.contains(key) && !drawings.contains(key) && ordered.insert(key).second)
        expected.Add({style, sizeStep, character});
}

// Returns the same letter in another size, to be shown until the right one is drawn. A smaller one looks blurred, so it is used only if
// this frame has no time or room left to draw the letter.
const GlyphLayers* GlyphAtlas::StandInFor(const TextStyle& style, int sizeStep, char32_t character, bool isLate) const {
    for (const int difference : {1, -1, 2, -2, 3, -3}) {
        if (difference < 0 && !isLate) continue;
        if (const auto other = letters.find(KeyOf(style, sizeStep + difference, character)); other != letters.end()) return &other->second;
    }
    return nullptr;
}

void GlyphAtlas::DrawAhead() {
    while (!expected.IsEmpty()) {
        Order& order = *orders.emplace_back(std::make_unique<Order>());
        while (!expected.IsEmpty() && order.letters.Count() < LettersPerOrder) order.letters.Add(expected.TakeAt(0));
        order.drawing = std::make_unique<Aside<std::vector<LetterDrawing>>>(
            [&letters = std::as_const(order.letters)] {
                std::map<const char*, Font> fonts;
                std::vector<LetterDrawing> drawn;
                for (const Expected& letter : letters) {
                    const std::string_view file = letter.style->font->File();
                    Font& font = file.empty() ? fonts[nullptr] : fonts.try_emplace(file.data(), file).first->second;
                    drawn.emplace_back(*letter.style, font, letter.character, PixelSizeOf(letter.sizeStep));
                }
                return drawn;
            },
            true);
    }
}

void GlyphAtlas::TakeDrawings() {
    const auto isDone = [](const std::unique_ptr<Order>& order) { return order->drawing->IsDone(); };
    for (auto done = orders.begin(); (done = std::ranges::find_if(orders, isDone)) != orders.end();) {
        const std::unique_ptr<Order> order = std::move(*done);
        orders.erase(done);
        for (const auto& [style, sizeStep, character] : order->letters) ordered.erase(KeyOf(*style, sizeStep, character));
        std::vector<LetterDrawing> drawn = order->drawing->Take();
        for (int i = 0; i < order->letters.Count(); ++i) {
            const auto& [style, sizeStep, character] = order->letters[i];
            const std::uint64_t key = KeyOf(*style, sizeStep, character);
            if (!letters.contains(key)) drawings.emplace(key, std::move(drawn[i]));
        }
    }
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
    const std::span used(pages.data(), pageCount);
    Page* page = nullptr;
    Shelf* shelf = nullptr;
    for (Page& candidate : used)
        for (Shelf& room : candidate.shelves)
            if (room.height >= height && room.height <= height * 4 / 3 + 8 && room.used + width <= PageWidth &&
                (!shelf || room.height < shelf->height))
                page = &candidate, shelf = &room;
    if (!shelf) {
        height = std::min((height + 7) / 8 * 8, PageHeight);
        const auto hasRoom = [&](const Page& candidate) {
            return candidate.texture.Get() != vacated && candidate.Filled() + height <= PageHeight;
        };
        const auto found = std::ranges::find_if(used, hasRoom);
        page = found != used.end() ? &*found : &AddPage();
        shelf = &page->shelves.emplace_back(Shelf{page->Filled(), height, 0});
    }
    return {page->texture.Get(), std::exchange(shelf->used, shelf->used + width), shelf->y};
}

GlyphAtlas::Page& GlyphAtlas::AddPage() {
    if (pageCount == pages.Count()) pages.Add({Create<Texture>(PageWidth, PageHeight, "glyphs")});
    needsRoom |= ++pageCount >= MaxPages && !vacated;
    return pages[pageCount - 1];
}

void GlyphAtlas::Tidy(bool hurried) {
    isHurried = hurried;
    pixelsLeft = PixelsPerFrame;
    const int serial = Renderer::Current() ? Renderer::Current()->Serial() : 0;
    if (std::exchange(rendererSerial, serial) != serial) return pages.Clear(), Clear();
    if (vacated && !std::exchange(wereOldShown, false)) FinishVacating();
    TakeDrawings();
    while (isHurried && !vacated && !drawings.empty() && pixelsLeft > PixelsPerFrame / 2) {
        const auto next = drawings.extract(drawings.begin());
        Add(next.key(), next.mapped());
    }
    if (vacated || pageCount < MaxPages) return;
    Page& unseen = *std::min_element(pages.data(), pages.data() + pageCount - 1,
                                     [](const Page& a, const Page& b) { return a.texture->lastShown < b.texture->lastShown; });
    // Letters are drawn once, on textures called pages. If new letters need room, the page that was on the screen the longest time ago is
    // cleared. If there are more than `MaxPages`, it is cleared in any case, one second after it was last on the screen.
    if (std::exchange(needsRoom, false) || (pageCount > MaxPages && Clock::Frame() - unseen.texture->lastShown > Clock::FramesPerSecond))
        Vacate(unseen);
}

void GlyphAtlas::Vacate(Page& page) {
    vacated = page.texture.Get();
    page.shelves.clear();
    for (auto letter = letters.begin(); letter != letters.end();) {
        const auto next = std::next(letter);
        if (std::ranges::find(letter->second, vacated, &GlyphLayer::page) != letter->second.end())
            oldLetters.insert(letters.extract(letter));
        letter = next;
    }
    ++generation;
}

void GlyphAtlas::FinishVacating() {
    oldLetters.clear();
    const auto place =
        std::find_if(pages.data(), pages.data() + pageCount, [&](const Page& page) { return page.texture.Get() == vacated; });
    std::rotate(place, place + 1, pages.data() + pageCount--);
    vacated = nullptr;
    if (pages.Count() > KeptPages) pages.Resize(std::max(KeptPages, pageCount));
}

void GlyphAtlas::MakeRoom() {
    Clear();
    if (!Renderer::Current()) return;
    while (pages.Count() < KeptPages) pages.Add({Create<Texture>(PageWidth, PageHeight, "glyphs")}).texture->Handle();
}

void GlyphAtlas::Clear() {
    letters.clear(), oldLetters.clear(), drawings.clear();
    expected.Clear();
    orders.clear();
    ordered.clear();
    if (pages.Count() > KeptPages) pages.Resize(KeptPages);
    for (Page& page : pages) page.shelves.clear();
    pageCount = 0;
    vacated = nullptr;
    needsRoom = false;
    ++generation;
}

}
