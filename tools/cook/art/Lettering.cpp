#include "tools/cook/art/Lettering.h"

#include "tools/cook/art/Fonts.h"
#include "tools/cook/art/Formula.h"

#include <algorithm>
#include <cmath>
#include <freetype/freetype.h>
#include <freetype/ftoutln.h>
#include <glib.h>

namespace Com::Velquor::Cook {

namespace {

constexpr int OwnFonts = 2;
// The height of capitals, as a part of the font size. All fonts except the game's two usual ones are scaled to it, so that they look
// equally large.
constexpr double CapitalHeight = 0.7;

const Typeface& FontNamed(const std::string& name) {
    const Typeface* font = std::ranges::find(Fonts, name, &Typeface::name);
    if (font != std::end(Fonts)) return *font;
    std::string known;
    for (const Typeface& other : Fonts) known.append(" ").append(other.name);
    throw ArtError("unknown font \"" + name + "\": there are" + known);
}

// Writes the curves of glyphs, given in font units with y up, as path data.
struct Pen {
    double scale, x, baseline, arch;
    std::string data;

    template <char Command, class... Points> static int Draw(Points... points, void* self) {
        Pen& pen = *static_cast<Pen*>(self);
        pen.data += Command == 'M' && !pen.data.empty() ? "ZM" : std::string(1, Command);
        for (const FT_Vector* point : {points...}) {
            double x = (pen.x + double(point->x)) * pen.scale, y = (pen.baseline - double(point->y)) * pen.scale;
            if (pen.arch != 0) {
                const double angle = x / pen.arch, radius = pen.arch - y;
                x = radius * std::sin(angle), y = pen.arch - radius * std::cos(angle);
            }
            pen.data += ArtValue(x).AsText() + ' ' + ArtValue(y).AsText() + ' ';
        }
        return 0;
    }
};

FT_GlyphSlot Load(FT_Face face, gunichar letter) {
    FT_UInt glyph = FT_Get_Char_Index(face, letter);
    if (glyph == 0 || FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE) != 0)
        throw ArtError("the font lacks character " + std::to_string(letter));
    return face->glyph;
}

}

Lettering::Lettering(std::filesystem::path packages) : packages(std::move(packages)) {
    if (FT_Init_FreeType(&library) != 0) throw ArtError("cannot start FreeType");
}

Lettering::~Lettering() { FT_Done_FreeType(library); }

FT_Face Lettering::Face(const std::string& font) {
    const std::string file = FontNamed(font).File();
    FT_Face& face = faces[font];
    if (!face && FT_New_Face(library, (packages / file).c_str(), 0, &face) != 0)
        throw ArtError("cannot read " + file + ": run scripts/setup");
    return face;
}

Lettering::Line Lettering::Set(const std::string& text, const std::string& font) {
    if (!g_utf8_validate(text.c_str(), -1, nullptr)) throw ArtError("a text is not UTF-8");
    FT_Face face = Face(font);
    std::u32string letters;
    const Typeface& style = FontNamed(font);
    for (const char* at = text.c_str(); *at; at = g_utf8_next_char(at)) {
        const bool isInWord = !letters.empty() && g_unichar_isalpha(letters.back());
        const bool isSmall = (style.isJoined && isInWord) || *at == style.unclear;
        letters += isSmall ? g_unichar_tolower(g_utf8_get_char(at)) : g_utf8_get_char(at);
    }

    double width = 0;
    for (char32_t letter : letters) width += double(Load(face, letter)->metrics.horiAdvance);
    // In an ornate font the H is much taller than plain capitals such as the I. The font is scaled by the H, so that it fits, and centred
    // by the I.
    const auto tallest = double(Load(face, 'H')->metrics.horiBearingY), capital = double(Load(face, 'I')->metrics.horiBearingY);
    const double em = &style < Fonts + OwnFonts ? face->units_per_EM : tallest / CapitalHeight;
    return {face, letters, width, capital, em};
}

double Lettering::Breadth(const std::string& text, const std::string& font) {
    std::scoped_lock lock(mutex);
    const Line line = Set(text, font);
    return std::max(line.width, 1.0) / line.em;
}

std::string Lettering::Outline(const std::string& text, const std::string& font, double size, double fit, double arch) {
    std::scoped_lock lock(mutex);
    const auto [face, letters, width, capital, em] = Set(text, font);
    Pen pen{std::min(size / em, fit / std::max(width, 1.0)), -width / 2, capital / 2, arch};

    using Point = const FT_Vector*;
    const FT_Outline_Funcs strokes{Pen::Draw<'M', Point>, Pen::Draw<'L', Point>, Pen::Draw<'Q', Point, Point>,
                                   Pen::Draw<'C', Point, Point, Point>};
    for (char32_t letter : letters) {
        FT_GlyphSlot glyph = Load(face, letter);
        FT_Outline_Decompose(&glyph->outline, &strokes, &pen);
        pen.x += double(glyph->metrics.horiAdvance);
    }
    return pen.data.empty() ? "" : pen.data + 'Z';
}

}
