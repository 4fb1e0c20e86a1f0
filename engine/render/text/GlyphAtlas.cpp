#include "engine/render/text/GlyphAtlas.h"

#include "engine/core/Clock.h"
#include "engine/core/text/Text.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor {
namespace {

constexpr int PageWidth = 2048, PageHeight = 1024, MaxPages = 5, StepsPerOctave = 4;
constexpr int SmallestStep = 3 * StepsPerOctave, LargestStep = 33; // 8 to 304 pixels
constexpr int RoughStep = 6 * StepsPerOctave;                      // 64 pixels
constexpr float LargestGlowSize = 64;                              // a glow has no detail to lose
constexpr float LargestThickSize = 152, ThickOutline = 0.05f;      // nor have broad outlines below a letter
// What a frame may spend on letters that can wait: a large digit of a celebration, or a few small ones. However small, a layer takes as
// long as so many pixels.
constexpr int PixelsPerFrame = 100'000, PixelsPerLayer = 4'000;

// Adds clear pixels all round and `extraBottom` more below.
Font::Coverage Padded(const Font::Coverage& shape, int margin, int extraBottom) {
    Font::Coverage padded{shape.left - margin, shape.top + margin, shape.width + 2 * margin, shape.height + 2 * margin + extraBottom, {}};
    padded.values.resize(padded.width * padded.height);
    for (int y = 0; y < shape.height; ++y)
        std::copy_n(shape.values.begin() + y * shape.width, shape.width, padded.values.begin() + (y + margin) * padded.width + margin);
    return padded;
}

void AddShadow(Font::Coverage& shape, int drop) {
    for (int at = int(shape.values.size()) - 1; at >= drop * shape.width; --at)
        shape.values[at] = std::max(shape.values[at], shape.values[at - drop * shape.width]);
}

// One box filter along the rows or the columns; three each way come close to a Gaussian.
void BoxBlur(Font::Coverage& shape, int radius, bool alongRows) {
    const int length = alongRows ? shape.width : shape.height, lineCount = alongRows ? shape.height : shape.width;
    const int step = alongRows ? 1 : shape.width, lineStep = alongRows ? shape.width : 1;
    std::vector<int> sums(length + 1);
    for (int line = 0; line < lineCount; ++line) {
        std::uint8_t* values = &shape.values[line * lineStep];
        for (int i = 0; i < length; ++i) sums[i + 1] = sums[i] + values[i * step];
        for (int i = 0; i < length; ++i)
            values[i * step] = std::uint8_t((sums[std::min(i + radius + 1, length)] - sums[std::max(i - radius, 0)]) / (2 * radius + 1));
    }
}

}

GlyphAtlas& GlyphAtlas::Get() {
    static GlyphAtlas atlas;
    return atlas;
}

int GlyphAtlas::SizeStepFor(float pixelSize) {
    return pixelSize > 1
               ? std::clamp(int(std::ceil(std::log2(std::min(pixelSize, 1e4f)) * StepsPerOctave - 0.1f)), SmallestStep, LargestStep)
               : SmallestStep;
}

static std::uint64_t KeyOf(const TextStyle& style, int sizeStep, char32_t letter) {
    return std::uint64_t(style.Serial()) << 32 | std::uint64_t(sizeStep) << 24 | letter;
}

const GlyphLayers& GlyphAtlas::Find(const Ptr<TextStyle>& owner, int sizeStep, char32_t character) {
    const TextStyle& style = *owner;
    if (const auto found = letters.find(KeyOf(style, sizeStep, character)); found != letters.end()) return found->second;
    const auto old = oldLetters.find(KeyOf(style, sizeStep, character));
    if (isHurried && pixelsLeft <= 0 && old != oldLetters.end()) return ++roughCount, wereOldShown = true, old->second;
    // While a page is cleared, new letters leave the rest of the last one to the old.
    if (isHurried && old == oldLetters.end() && (pixelsLeft <= 0 || (vacated && pageCount > MaxPages))) {
        if (const GlyphLayers* standIn = StandInFor(style, sizeStep, character)) return ++roughCount, *standIn;
        if (sizeStep > RoughStep) return ++roughCount, Make(style, RoughStep, character);
    }
    // A counter shows every digit sooner or later. Its next frames draw the others ahead, so that it runs without a hitch.
    if (style.digitWidth > 0 && character >= '0' && character <= '9' && sizeStep <= RoughStep && isHurried && !vacated)
        for (char32_t digit = '0'; digit <= '9'; ++digit)
            if (digit != character) expected.Add({owner, sizeStep, digit});
    return Make(style, sizeStep, character);
}

const GlyphLayers& GlyphAtlas::Make(const TextStyle& style, int sizeStep, char32_t character) {
    const auto [entry, isNew] = letters.try_emplace(KeyOf(style, sizeStep, character));
    if (isNew) entry->second = Bake(style, sizeStep, character);
    return entry->second;
}

void GlyphAtlas::Prepare(const Ptr<TextStyle>& style, float pixelSize, std::string_view characters) {
    const int sizeStep = std::min(SizeStepFor(pixelSize), RoughStep);
    for (std::size_t at = 0; at < characters.size();)
        if (const char32_t character = Text::DecodeNext(characters, at); character > ' ') expected.Add({style, sizeStep, character});
}

// The same letter a size larger or smaller.
const GlyphLayers* GlyphAtlas::StandInFor(const TextStyle& style, int sizeStep, char32_t character) const {
    for (const int difference : {1, -1, 2, -2, 3, -3})
        if (const auto other = letters.find(KeyOf(style, sizeStep + difference, character)); other != letters.end()) return &other->second;
    return nullptr;
}

GlyphLayers GlyphAtlas::Bake(const TextStyle& style, int sizeStep, char32_t character) {
    const float pixelSize = std::exp2(float(sizeStep) / StepsPerOctave);
    const Font::Glyph& glyph = style.font->GlyphOf(character);
    GlyphLayers layers;
    layers[0] = Place(Padded(style.font->Rasterize(glyph, pixelSize, 0), 1, 0), &style, pixelSize);
    for (int i = 0; i < style.outlines.Count(); ++i) {
        const TextStyle::Outline& outline = style.outlines[i];
        const float largest = outline.blur >= 0.03f ? LargestGlowSize : outline.width >= ThickOutline ? LargestThickSize : pixelSize;
        const float size = std::min(pixelSize, largest);
        const int drop = int(std::lround(outline.drop * size)), blur = int(std::ceil(outline.blur * size));
        Font::Coverage shape = Padded(style.font->Rasterize(glyph, size, outline.width * size / 2), 1 + 3 * blur, drop);
        AddShadow(shape, drop);
        for (int pass = 0; blur > 0 && pass < 6; ++pass) BoxBlur(shape, blur, pass % 2);
        layers[1 + i] = Place(shape, nullptr, size);
    }
    return layers;
}

GlyphLayer GlyphAtlas::Place(const Font::Coverage& shape, const TextStyle* fillOf, float pixelSize) {
    if (shape.width > PageWidth || shape.height > PageHeight) return {};
    const auto [page, x, y] = Reserve(shape.width, shape.height);

    pixelsLeft -= PixelsPerLayer + int(shape.values.size());
    pixels.resize(shape.values.size());
    for (int row = 0; row < shape.height; ++row) {
        const std::uint8_t* coverage = &shape.values[row * shape.width];
        std::uint32_t* pixel = &pixels[row * shape.width];
        if (!fillOf) {
            for (int column = 0; column < shape.width; ++column) pixel[column] = coverage[column] * 0x01010101u;
            continue;
        }
        const float aboveBaseline = (float(shape.top - row) - 0.5f) / pixelSize;
        const Color color = fillOf->FillAt(1 - aboveBaseline / fillOf->font->CapHeight());
        const auto weight = [&](float channel) { return unsigned(std::clamp(channel * color.a, 0.f, 1.f) * 257 + 0.5f); };
        const unsigned red = weight(color.r), green = weight(color.g), blue = weight(color.b), alpha = weight(1);
        for (int column = 0; column < shape.width; ++column) {
            const unsigned share = coverage[column];
            pixel[column] = red * share >> 8 | (green * share >> 8) << 8 | (blue * share >> 8) << 16 | (alpha * share >> 8) << 24;
        }
    }
    page->UploadBlock(x, y, shape.width, shape.height, reinterpret_cast<const std::uint8_t*>(pixels.data()));

    // The quad ends in the middle of the clear margin, so that filtering never reaches a neighbour.
    const Vec2 size{float(shape.width - 1), float(shape.height - 1)}, texel{1.f / PageWidth, 1.f / PageHeight};
    const Vec2 low{shape.left + 0.5f, shape.top - 0.5f - size.y}, lowOnPage{x + 0.5f, PageHeight - y - 0.5f - size.y};
    return {page, {low / pixelSize, (low + size) / pixelSize}, {lowOnPage * texel, (lowOnPage + size) * texel}};
}

// On the lowest shelf that it fits on, on whatever page, so that a few large letters leave no half-empty pages behind.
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
    while (isHurried && !vacated && !expected.IsEmpty() && pixelsLeft > PixelsPerFrame / 2) {
        const Expected next = expected.TakeLast();
        Make(*next.style, next.sizeStep, next.character);
    }
    if (vacated || pageCount < MaxPages) return;
    Page& unseen = *std::min_element(pages.data(), pages.data() + pageCount - 1,
                                     [](const Page& a, const Page& b) { return a.texture->lastShown < b.texture->lastShown; });
    // A picture that needs more than the usual pages by itself may keep them.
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
    if (pages.Count() > MaxPages) pages.Resize(std::max(MaxPages, pageCount));
}

void GlyphAtlas::MakeRoom() {
    Clear();
    if (!Renderer::Current()) return;
    while (pages.Count() < MaxPages) pages.Add({Create<Texture>(PageWidth, PageHeight, "glyphs")}).texture->Handle();
}

void GlyphAtlas::Clear() {
    letters.clear(), oldLetters.clear();
    expected.Clear();
    if (pages.Count() > MaxPages) pages.Resize(MaxPages);
    for (Page& page : pages) page.shelves.clear();
    pageCount = 0;
    vacated = nullptr;
    needsRoom = false;
    ++generation;
}

}
