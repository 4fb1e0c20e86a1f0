#pragma once
#include <cstdint>
#include <vector>

namespace Com::Velquor {

class Font;
class TextStyle;

// A letter in one style and size, drawn as pixels: first its fill with the gradient, then each outline as a white shape. Drawing one takes
// as long as laying out a whole text. So other threads draw the letters that a window is about to show, each thread with a copy of the
// font.
struct LetterDrawing {
    struct Layer {
        int left = 0, top = 0, width = 0, height = 0; // `left` and `top` count from the letter's start on the baseline
        float pixelSize = 0;
        std::vector<std::uint32_t> pixels; // premultiplied
    };

    LetterDrawing() = default;
    LetterDrawing(const TextStyle& style, Font& font, char32_t character, float pixelSize);

    std::vector<Layer> layers;
};

}
