#include "tools/cook/art/Lettering.h"

#include "tools/cook/art/Formula.h"

#include <freetype/freetype.h>
#include <freetype/ftoutln.h>
#include <glib.h>

namespace Com::Velquor::Cook {

namespace {

// Writes the curves of glyphs, given in font units with y up, as path data.
struct Pen {
    double scale, x, baseline;
    std::string data;

    template <char Command, class... Points> static int Draw(Points... points, void* self) {
        Pen& pen = *static_cast<Pen*>(self);
        pen.data += Command == 'M' && !pen.data.empty() ? "ZM" : std::string(1, Command);
        for (const FT_Vector* point : {points...}) {
            pen.data += ArtValue((pen.x + double(point->x)) * pen.scale).AsText() + ' ';
            pen.data += ArtValue((pen.baseline - double(point->y)) * pen.scale).AsText() + ' ';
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
    static const std::map<std::string, std::string> files = {
        {"display", "@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2"},
        {"text", "@fontsource/baloo-2/files/baloo-2-latin-800-normal.woff2"},
    };
    if (!files.contains(font)) throw ArtError("unknown font \"" + font + "\": there are \"display\" and \"text\"");
    FT_Face& face = faces[font];
    if (!face && FT_New_Face(library, (packages / files.at(font)).c_str(), 0, &face) != 0) throw ArtError("cannot read " + files.at(font));
    return face;
}

std::string Lettering::Outline(const std::string& text, const std::string& font, double size, double fit) {
    if (!g_utf8_validate(text.c_str(), -1, nullptr)) throw ArtError("a text is not UTF-8");
    std::scoped_lock lock(mutex);
    FT_Face face = Face(font);
    std::u32string letters;
    for (const char* at = text.c_str(); *at; at = g_utf8_next_char(at)) letters += g_utf8_get_char(at);

    double width = 0;
    for (char32_t letter : letters) width += double(Load(face, letter)->metrics.horiAdvance);
    Pen pen{std::min(size / face->units_per_EM, fit / std::max(width, 1.0)), -width / 2, double(Load(face, 'H')->metrics.horiBearingY) / 2};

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
