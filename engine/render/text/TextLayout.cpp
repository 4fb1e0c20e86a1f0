#include "engine/render/text/TextLayout.h"

#include "engine/core/text/Markup.h"
#include "engine/core/text/Text.h"
#include "engine/render/Sprite.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/TextStyle.h"

#include <algorithm>
#include <charconv>

namespace Com::Velquor {
namespace {

constexpr float RaisedScale = 0.6f, SmallestFontSize = 6, Tolerance = 1e-3f;
constexpr char TagEnds[] = {'>', '<', TagStart, 0};
constexpr char32_t SpriteCharacter = 0xfffc;

std::string_view Unquoted(std::string_view value) {
    return value.size() >= 2 && value.front() == '"' ? value.substr(1, value.find('"', 1) - 1) : value;
}

bool IsDigit(char32_t character) { return character >= '0' && character <= '9'; }

// Returns how much room the outlines of the letters need on the left and on the right of a line. A glow, which is an outline with a blur,
// isn't counted, and may reach beyond the text's bounds.
float MarginOf(const TextStyle& style) {
    float margin = 0;
    for (const TextStyle::Outline& outline : style.outlines)
        if (outline.blur == 0) margin = std::max(margin, outline.width / 2);
    return margin;
}

}

// Reads a text's characters, and gives each the colour, the size and so on of the tags around it. An unknown tag is shown as text.
struct TextLayout::Reader {
    static constexpr int MaxColorDepth = 8;

    TextLayout& layout;
    const TextStyle& style;
    TextCharacter next{};
    float size = 1;
    std::array<Color, MaxColorDepth> colors{};
    int colorDepth = 0;

    TextCharacter& Add(char32_t character) {
        TextCharacter& added = layout.characters.Add(next);
        added.character = character;
        layout.hasExtras |= next.hasColor || next.isStruck || next.isUnderlined || character == SpriteCharacter;
        added.scale = next.isRaised ? size * RaisedScale : size;
        return added;
    }

    void AddLetter(char32_t character) {
        if (character == '\r') return;
        const char32_t previous = layout.characters.IsEmpty() ? 0 : layout.characters.Last().character;
        if (previous > ' ' && character > ' ' && !IsDigit(previous) && !IsDigit(character))
            layout.characters.Last().advance += style.font->Kerning(previous, character) * layout.characters.Last().scale;
        const Font::Glyph& glyph = style.font->GlyphOf(character);
        const bool isSeparator = (character == ',' || character == '.') && IsDigit(previous);
        const float fixedWidth = IsDigit(character) ? style.digitWidth : isSeparator ? style.commaWidth : 0;
        const float width = character == '\n' ? 0 : fixedWidth > 0 ? fixedWidth : glyph.advance;
        TextCharacter& letter = Add(character);
        letter.isVisible = glyph.HasInk();
        letter.ink = {{glyph.left, glyph.bottom}, {glyph.right, glyph.top}};
        letter.inset = (width - glyph.advance + style.spacing) / 2 * letter.scale;
        letter.advance = (width + style.spacing) * letter.scale;
    }

    void AddSprite(std::string_view id) {
        int index = 0;
        while (index < layout.sprites.Count() && layout.sprites[index]->Name() != id) ++index;
        if (index == layout.sprites.Count()) layout.sprites.Add(Sprite::Load(id));
        constexpr float height = 1.05f, gap = 0.06f;
        const float width = height * layout.sprites[index]->Size().x / layout.sprites[index]->Size().y;
        TextCharacter& picture = Add(SpriteCharacter);
        picture.isVisible = true;
        picture.materialIndex = 1 + index;
        picture.ink = {{gap, (style.font->CapHeight() - height) / 2}, {gap + width, (style.font->CapHeight() + height) / 2}};
        picture.advance = (width + 2 * gap) * picture.scale;
    }

    bool PushColor(std::string_view value) {
        const std::optional<Color> color = Color::TryParse(value);
        if (!color) return false;
        colorDepth = std::min(colorDepth + 1, MaxColorDepth);
        colors[colorDepth - 1] = next.color = *color;
        return next.hasColor = true;
    }

    void PopColor() {
        colorDepth = std::max(colorDepth - 1, 0);
        next.hasColor = colorDepth > 0;
        if (next.hasColor) next.color = colors[colorDepth - 1];
    }

    bool SetSize(std::string_view value) {
        float number = 0;
        if (std::from_chars(value.data(), value.data() + value.size(), number).ec != std::errc() || !(number > 0)) return false;
        size = std::clamp(number / (value.ends_with('%') ? 100 : style.size), 0.1f, 10.f);
        return true;
    }

    bool ReadTag(std::string_view tag) {
        if (tag.starts_with('#')) return PushColor(tag);
        const bool opens = !tag.starts_with('/');
        const std::size_t equals = tag.find('=');
        const std::string_view name = tag.substr(0, equals).substr(opens ? 0 : 1);
        const std::string_view value = equals == tag.npos ? "" : Unquoted(tag.substr(equals + 1));
        if (name == "br" || name == "br/") AddLetter('\n');
        else if (name == "sup") next.isRaised = opens;
        else if (name == "s") next.isStruck = opens;
        else if (name == "u") next.isUnderlined = opens;
        else if (name == "sprite name" || (name == "sprite" && opens)) AddSprite(value);
        else if (name == "color" && opens) return PushColor(value);
        else if (name == "color") PopColor();
        else if (name == "size" && opens) return SetSize(value);
        else if (name == "size") size = 1;
        else if (name == "link") {
            next.link = opens ? layout.links.Count() : -1;
            if (opens) layout.links.Add(std::string(value));
        } else return name == "b" || name == "i"; // these two change nothing: each font has one weight, and it is upright
        return true;
    }
};

TextLayout::TextLayout() = default;
TextLayout::~TextLayout() = default;

void TextLayout::Read(std::string_view text, const TextStyle& style) {
    characters.Clear();
    characters.Reserve(int(text.size()));
    links.Clear();
    hasExtras = false;
    Reader reader{*this, style};
    while (!text.empty()) {
        if (text[0] != TagStart) {
            std::size_t size = 0;
            reader.AddLetter(Text::DecodeNext(text, size));
            text.remove_prefix(size);
            continue;
        }
        const std::size_t end = text.find_first_of(TagEnds, 1);
        const bool isTag = end != text.npos && text[end] == '>' && reader.ReadTag(text.substr(1, end - 1));
        if (!isTag) reader.AddLetter('<');
        text.remove_prefix(isTag ? end + 1 : 1);
    }
}

Vec2 TextLayout::BreakLines(const TextStyle& style, float wrapWidth, List<TextLine>& broken) {
    const float margins = 2 * MarginOf(style);
    broken.Clear();
    hasSplitWord = false;
    float widest = 0;
    for (int first = 0; first < characters.Count();) {
        float pen = 0, width = 0, widthAtBreak = 0;
        int end = first, lastBreak = -1;
        for (; end < characters.Count(); ++end) {
            const TextCharacter& next = characters[end];
            if (next.character == '\n') {
                ++end;
                break;
            }
            if (next.character != ' ' && wrapWidth > 0 && end > first && pen + next.advance + margins > wrapWidth + Tolerance) {
                if (lastBreak >= 0) end = lastBreak, width = widthAtBreak;
                else hasSplitWord = true;
                break;
            }
            pen += next.advance;
            if (next.character != ' ') width = pen;
            if (next.character == ' ' || (next.character == '-' && end > first)) lastBreak = end + 1, widthAtBreak = width;
        }
        broken.Add({first, end - first, width + margins, {}});
        widest = std::max(widest, width + margins);
        first = end;
    }
    return {widest, broken.IsEmpty() ? 0 : 1 + float(broken.Count() - 1) * style.lineHeight};
}

Vec2 TextLayout::Measure(const TextStyle& style, float atFontSize, float wrapWidth) {
    static List<TextLine> scratch;
    return BreakLines(style, wrapWidth / atFontSize, scratch) * atFontSize;
}

void TextLayout::Arrange(const TextStyle& style, const Frame& frame) {
    const Rect& rect = frame.rect;
    const auto breakAt = [&](float size) { return BreakLines(style, frame.wraps ? rect.Width() / size : 0, lines); };
    const auto largestFor = [&](Vec2 block) {
        return std::min(rect.Width() > 0 ? rect.Width() / block.x : frame.fontSize,
                        rect.Height() > 0 ? rect.Height() / block.y : frame.fontSize);
    };
    const auto fits = [&](Vec2 block, float size) { return !hasSplitWord && largestFor(block) >= size * (1 - Tolerance); };

    fontSize = frame.fontSize;
    Vec2 block = breakAt(fontSize);
    const float smallest = std::max(frame.minFontSize, SmallestFontSize);
    if (smallest < fontSize && !lines.IsEmpty() && !fits(block, fontSize)) {
        if (frame.wraps && rect.Width() > 0) {
            float tooLarge = std::exchange(fontSize, smallest);
            while (tooLarge - fontSize > 0.25f) {
                const float middle = (fontSize + tooLarge) / 2;
                (fits(breakAt(middle), middle) ? fontSize : tooLarge) = middle;
            }
            block = breakAt(fontSize);
        } else {
            fontSize = std::max(largestFor(block), smallest);
        }
    }

    // If one or two words would stand alone on the last of several centred lines, the words are shared out more evenly.
    const int count = lines.Count();
    if (frame.wraps && frame.align == TextAlign::Center && count > 1 && !hasSplitWord && lines.Last().width < 0.45f * block.x) {
        float tooNarrow = 0, width = block.x;
        while (width - tooNarrow > 0.1f) {
            const float middle = (tooNarrow + width) / 2;
            BreakLines(style, middle, lines);
            (lines.Count() == count && !hasSplitWord ? width : tooNarrow) = middle;
        }
        block = BreakLines(style, width, lines);
    }

    // A line is one font size high, with the capitals in its middle.
    block = block * fontSize;
    const float across = float(frame.align) / 2, down = float(frame.verticalAlign) / 2, capHeight = style.font->CapHeight() * fontSize;
    const float margin = MarginOf(style) * fontSize;
    bounds.min = rect.min + (rect.Size() - block) * Vec2{across, 1 - down};
    bounds.max = bounds.min + block;
    for (int index = 0; index < lines.Count(); ++index) {
        TextLine& line = lines[index];
        const float left = rect.min.x + (rect.Width() - line.width * fontSize) * across;
        const float bottom = bounds.max.y - (1 + float(index) * style.lineHeight) * fontSize;
        line.extents = {{left, bottom}, {left + line.width * fontSize, bottom + fontSize}};
        float pen = left + margin;
        for (int i = line.first; i < line.first + line.count; ++i) {
            TextCharacter& letter = characters[i];
            letter.line = index;
            letter.pen = pen;
            letter.baseline = bottom + (fontSize - capHeight) / 2;
            const float size = letter.scale * fontSize,
                        raise = letter.isRaised ? capHeight * (letter.scale / RaisedScale - letter.scale) : 0;
            const Vec2 origin{pen + letter.inset * fontSize, letter.baseline + raise};
            letter.vertices = Rect{origin + letter.ink.min * size, origin + letter.ink.max * size}.Corners();
            pen += letter.advance * fontSize;
        }
    }
}

}
