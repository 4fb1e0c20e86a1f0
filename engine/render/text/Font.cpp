/*
 * Opens a font file with FreeType, measures its letters and draws them as 8-bit coverage. A
 * character goes through a cache to the font's own metrics and, if the font can't supply it, to a
 * substitute letter. Sizes and kerning are fractions of the em, so one cached measure serves every
 * pixel size, and pixels first come in when a measured glyph is rasterized. HarfBuzz shapes pairs
 * of letters to find their kerning. A font without a face still answers these calls, with
 * substitute measures, no kerning and solid blocks.
 */
#include "engine/render/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H
#include <harfbuzz/hb-ft.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Com::Velquor {
namespace {

constexpr char32_t Bullet = 0x2022;

// If a font lacks one of these letters, the plain letter beside it is shown instead. Letters with an accent aren't listed, as Unicode says
// which plain letter they contain.
constexpr std::pair<char32_t, char32_t> Stroked[] = {{U'Ł', 'L'}, {U'ł', 'l'}, {U'Đ', 'D'}, {U'đ', 'd'}, {U'ı', 'i'}};

// The thread's own instance of the FreeType library. It is never freed, as fonts may be dropped as late as the program's last destructors.
FT_Library Library() {
    static thread_local const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// Draws a letter's outline into `coverage`, and frees the outline. An empty `coverage` first gets the outline's size; otherwise, what
// doesn't fit in is cut off.
void Cover(Font::Coverage& coverage, FT_Glyph outline) {
    // On success this frees the outline and puts the bitmap glyph in its place; on failure the
    // outline stays. Either way the variable holds the one glyph that must be freed at the end.
    if (FT_Glyph_To_Bitmap(&outline, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* rendered = reinterpret_cast<FT_BitmapGlyph>(outline);
        const int width = int(rendered->bitmap.width), height = int(rendered->bitmap.rows);
        if (coverage.values.empty()) coverage = {rendered->left, rendered->top, width, height, std::vector<std::uint8_t>(width * height)};
        // Both tops count upwards from the baseline, but rows count downwards. If the coverage has
        // left -2 and top 12 and this bitmap has left 0 and top 10, it starts 2 columns and 2 rows
        // further in.
        const int left = rendered->left - coverage.left, top = coverage.top - rendered->top;
        const int first = std::max(0, -left), end = std::min(width, coverage.width - left);
        for (int y = std::max(0, -top); y < std::min(height, coverage.height - top); ++y) {
            std::uint8_t* to = coverage.values.data() + (top + y) * coverage.width + left;
            const std::uint8_t* from = rendered->bitmap.buffer + y * rendered->bitmap.pitch;
            // Takes the larger value, since a sum could overflow a byte where border and letter
            // overlap.
            for (int x = first; x < end; ++x) to[x] = to[x] > from[x] ? to[x] : from[x];
        }
    }
    FT_Done_Glyph(outline);
}

}

Ptr<Font> Font::Load(std::string_view id) {
    const Ptr<Font> font = Resources::Load<Font>(id);
    return font ? font : Create<Font>();
}

Ptr<Font> Font::Decode(std::string_view, const ResourceBytes& bytes) {
    const Ptr<Font> font = Create<Font>(bytes.view);
    // FreeType reads from these bytes as long as the face exists, so the font has to hold on to
    // their owner.
    font->keeper = bytes.keeper;
    return font;
}

Font::Font(std::string_view file) : file(file) {
    if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(file.data()), FT_Long(file.size()), 0, &face) != 0 ||
        !FT_IS_SCALABLE(face) || face->units_per_EM == 0) {
        // The destructor doesn't run when a constructor throws, so the face must be freed here.
        if (face) FT_Done_Face(face);
        throw std::runtime_error("it is no font");
    }
    capHeight = std::max(GlyphOf('H').top, 0.1f);
}

Font::~Font() {
    // The shaper reads its tables through the face but doesn't own it, so it has to go first.
    hb_font_destroy(shaper);
    if (face) FT_Done_Face(face);
}

const Font::Glyph& Font::GlyphOf(char32_t character) {
    if (character < ascii.size() && ascii[character]) return *ascii[character];
    const auto [entry, isNew] = glyphs.try_emplace(character);
    if (isNew) entry->second = Measure(character);
    // Points into `glyphs`, whose entries must therefore stay where they are when others are
    // added.
    if (character < ascii.size()) ascii[character] = &entry->second;
    return entry->second;
}

Font::Glyph Font::Substitute(char32_t character) const {
    hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();
    switch (hb_unicode_general_category(unicode, character)) {
    case HB_UNICODE_GENERAL_CATEGORY_CONTROL:
    case HB_UNICODE_GENERAL_CATEGORY_SPACE_SEPARATOR: return {0, 0.25f, 0, 0, 0, 0};
    case HB_UNICODE_GENERAL_CATEGORY_FORMAT:
    case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK: return {0, 0, 0, 0, 0, 0};
    default: break;
    }
    for (const auto& [stroked, plain] : Stroked)
        if (character == stroked) return Measure(plain);
    // An accented letter loses its accent: é is measured as e. `Measure` may come back here with
    // the plain letter, and the bullet ends the chain, as it has no substitute.
    hb_codepoint_t letter = 0, accent = 0;
    if (hb_unicode_decompose(unicode, character, &letter, &accent)) return Measure(letter);
    return face && character != Bullet ? Measure(Bullet) : Glyph{};
}

Font::Glyph Font::Measure(char32_t character) const {
    const unsigned index = face ? FT_Get_Char_Index(face, character) : 0;
    if (index == 0 || FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE) != 0) return Substitute(character);
    const FT_Glyph_Metrics& metrics = face->glyph->metrics;
    // Unscaled metrics are in font units. With 1000 units per em, a top bearing of 700 and a
    // height of 710 give a top of 0.7 and a bottom of -0.01.
    const float em = face->units_per_EM, left = metrics.horiBearingX / em, top = metrics.horiBearingY / em;
    return {index, metrics.horiAdvance / em, left, top - metrics.height / em, left + metrics.width / em, top};
}

float Font::Kerning(char32_t left, char32_t right) {
    if (!face) return 0;
    const auto [entry, isNew] = kernings.try_emplace(std::uint64_t(left) << 32 | right, 0.f);
    if (!isNew) return entry->second;
    if (!shaper) {
        hb_face_t* tables = hb_ft_face_create(face, nullptr);
        shaper = hb_font_create(tables);
        hb_face_destroy(tables);
    }
    const hb_codepoint_t pair[] = {left, right};
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_codepoints(buffer, pair, 2, 0, 2);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(shaper, buffer, nullptr, 0);
    // Kerning is the shaped advance minus the usual one: 600 of 1000 units against 0.65 gives
    // -0.05. It stays 0 if the pair became a ligature, or if the first glyph isn't the measured
    // one, as with a substitute.
    if (const Glyph& first = GlyphOf(left);
        hb_buffer_get_length(buffer) == 2 && first.index && hb_buffer_get_glyph_infos(buffer, nullptr)->codepoint == first.index)
        entry->second = float(hb_buffer_get_glyph_positions(buffer, nullptr)->x_advance) / face->units_per_EM - first.advance;
    hb_buffer_destroy(buffer);
    return entry->second;
}

Font::Coverage Font::Rasterize(const Glyph& glyph, float pixelSize, float radius) const {
    FT_Glyph outline = nullptr;
    if (glyph.index == 0 || FT_Load_Glyph(face, glyph.index, FT_LOAD_NO_SCALE) != 0 || FT_Get_Glyph(face->glyph, &outline) != 0) {
        const int width = int((glyph.right - glyph.left) * pixelSize + 2 * radius),
                  height = int((glyph.top - glyph.bottom) * pixelSize + 2 * radius);
        return {int(glyph.left * pixelSize - radius), int(glyph.top * pixelSize + radius), width, height,
                std::vector<std::uint8_t>(width * height, 255)};
    }
    // Turns font units into FreeType's 64ths of a pixel, as a 16.16 factor. At 32 pixels and 1000
    // units per em it is 2.048, so 500 units become 1024, or 16 pixels.
    const auto scale = FT_Fixed(std::lround(pixelSize * 64 / face->units_per_EM * 65536));
    FT_Matrix matrix{scale, 0, 0, scale};
    FT_Glyph_Transform(outline, &matrix, nullptr);

    Coverage coverage;
    if (FT_Stroker stroker = nullptr; radius > 0 && FT_Stroker_New(Library(), &stroker) == 0) {
        FT_Stroker_Set(stroker, FT_Fixed(radius * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // The stroked outline is wider, so it is drawn first and sets the size; otherwise the
        // border would be cut off. `false` keeps the plain outline alive for the second `Cover`.
        if (FT_Glyph stroked = outline; FT_Glyph_Stroke(&stroked, stroker, false) == 0) Cover(coverage, stroked);
        FT_Stroker_Done(stroker);
    }
    Cover(coverage, outline);
    return coverage;
}

}
