#include "engine/render/text/LetterDrawing.h"

#include "engine/render/text/Font.h"
#include "engine/render/text/TextStyle.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor {
namespace {

// the largest size in which a glow is drawn: larger ones are scaled up, as a glow has no fine detail
constexpr float LargestGlowSize = 64;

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

// Blurs the shape along its rows or columns with a box filter. Three times in each direction come close to a Gaussian blur.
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

LetterDrawing::Layer Painted(const Font::Coverage& shape, float pixelSize) {
    return {shape.left, shape.top, shape.width, shape.height, pixelSize, std::vector<std::uint32_t>(shape.values.size())};
}

LetterDrawing::Layer Fill(const Font::Coverage& shape, float pixelSize, const TextStyle& style, float capHeight) {
    LetterDrawing::Layer layer = Painted(shape, pixelSize);
    for (int row = 0; row < shape.height; ++row) {
        const std::uint8_t* coverage = &shape.values[row * shape.width];
        std::uint32_t* pixel = &layer.pixels[row * shape.width];
        const float aboveBaseline = (float(shape.top - row) - 0.5f) / pixelSize;
        const Color color = style.FillAt(1 - aboveBaseline / capHeight);
        const auto weight = [&](float channel) { return unsigned(std::clamp(channel * color.a, 0.f, 1.f) * 257 + 0.5f); };
        const unsigned red = weight(color.r), green = weight(color.g), blue = weight(color.b), alpha = weight(1);
        for (int column = 0; column < shape.width; ++column) {
            const unsigned share = coverage[column];
            pixel[column] = red * share >> 8 | (green * share >> 8) << 8 | (blue * share >> 8) << 16 | (alpha * share >> 8) << 24;
        }
    }
    return layer;
}

LetterDrawing::Layer Stroke(const Font::Coverage& shape, float pixelSize) {
    LetterDrawing::Layer layer = Painted(shape, pixelSize);
    std::ranges::transform(shape.values, layer.pixels.begin(), [](std::uint8_t coverage) { return coverage * 0x01010101u; });
    return layer;
}

}

LetterDrawing::LetterDrawing(const TextStyle& style, Font& font, char32_t character, float pixelSize) {
    const Font::Glyph& glyph = font.GlyphOf(character);
    layers.push_back(Fill(Padded(font.Rasterize(glyph, pixelSize, 0), 1, 0), pixelSize, style, font.CapHeight()));
    for (const TextStyle::Outline& outline : style.outlines) {
        const float size = outline.blur >= 0.03f ? std::min(pixelSize, LargestGlowSize) : pixelSize;
        const int drop = int(std::lround(outline.drop * size)), blur = int(std::ceil(outline.blur * size));
        Font::Coverage shape = Padded(font.Rasterize(glyph, size, outline.width * size / 2), 1 + 3 * blur, drop);
        AddShadow(shape, drop);
        for (int pass = 0; blur > 0 && pass < 6; ++pass) BoxBlur(shape, blur, pass % 2);
        layers.push_back(Stroke(shape, size));
    }
}

}
