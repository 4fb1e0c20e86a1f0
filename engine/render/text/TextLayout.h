#pragma once
#include "engine/core/Color.h"
#include "engine/core/Enum.h"
#include "engine/core/Geometry.h"
#include "engine/core/List.h"

#include <array>
#include <string>
#include <string_view>

namespace Com::Velquor {

class Sprite;
class TextStyle;

ENUM(TextAlign, Left, Center, Right)
ENUM(VerticalAlign, Top, Middle, Bottom)

// One character of a laid-out text, in the label's canvas units. Code may move its vertices, which distorts the letter together with its
// outlines.
struct TextCharacter {
    enum Corner { BottomLeft, TopLeft, TopRight, BottomRight };

    char32_t character = 0;
    std::array<Vec2, 4> vertices;
    bool isVisible = false;
    float baseline = 0;
    int line = 0;
    int materialIndex = 0; // 0 for letters, 1 + the sprite's index for inline sprites

    Color color{1, 1, 1, 1};
    bool hasColor = false, isRaised = false, isStruck = false, isUnderlined = false;
    int link = -1;
    float scale = 1;              // the letter's size in fractions of the font size
    float advance = 0, inset = 0; // fractions of the font size; in a label with equally wide digits, `inset` centres a narrow one
    float pen = 0;                // where the letter starts on its line
    Rect ink;                     // the box of its shape, measured from `pen`, in fractions of the letter's own font size
};

struct TextLine {
    int first = 0, count = 0;
    float width = 0; // in fractions of the font size
    Rect extents;
};

// Reads a text with its tags and sets it in lines. It keeps its memory, so that the next text of that length allocates nothing.
class TextLayout {
public:
    struct Frame {
        Rect rect; // a side of length 0 sets no limit
        float fontSize = 0, minFontSize = 0;
        TextAlign align = TextAlign::Center;
        VerticalAlign verticalAlign = VerticalAlign::Middle;
        bool wraps = false;
    };

    TextLayout();
    ~TextLayout();

    // Reads the text and its tags. A tag works only where the function `Markup` has marked it, as in the game's own texts.
    void Read(std::string_view text, const TextStyle& style);
    // Finds the largest font size, up to `fontSize` and not below `minFontSize`, at which the text fits. Centred text is broken so that its
    // lines are about equally long, with no single word on the last one.
    void Arrange(const TextStyle& style, const Frame& frame);
    // The size that the text would have at that font size. The layout doesn't change.
    Vec2 Measure(const TextStyle& style, float atFontSize, float wrapWidth);

    List<TextCharacter> characters;
    List<TextLine> lines;
    List<std::string> links;
    List<Ptr<Sprite>> sprites;
    Rect bounds;
    float fontSize = 0;
    bool hasExtras = false; // has colours, sprites, or lines under or through letters

private:
    struct Reader;

    // Breaks the text into lines of at most `wrapWidth`, and returns the size of the block. Both are in fractions of the font size.
    Vec2 BreakLines(const TextStyle& style, float wrapWidth, List<TextLine>& broken);

    bool hasSplitWord = false;
};

}
