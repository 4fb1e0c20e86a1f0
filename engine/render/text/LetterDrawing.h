#pragma once
#include <cstdint>
#include <vector>

namespace Com::Velquor {

class Font;
class TextStyle;

// A letter in one style and size as pixels: its fill with the gradient, then each outline as a white shape. It takes as long as laying out
// a whole text, so other threads draw what a window is about to show, each with a copy of the font.
struct LetterDrawing {
    struct Layer {
        int left = 0, top = 0, width = 0, height = 0; // where the pixels lie, as in a `Font::Coverage`
        float pixelSize = 0;
        std::vector<std::uint32_t> pixels; // premultiplied
    };

    LetterDrawing() = default;
    LetterDrawing(const TextStyle& style, Font& font, char32_t character, float pixelSize);

    std::vector<Layer> layers;
};

}
