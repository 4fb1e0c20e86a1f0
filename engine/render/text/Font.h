#pragma once
#include "engine/assets/Resources.h"

#include <array>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

namespace Com::Velquor {

// A typeface. Its measures are fractions of the font size. A font without a file stands in for a missing one, and shows every letter as a
// box.
class Font {
public:
    struct Glyph {
        unsigned index = 0;
        float advance = 0.6f;
        float left = 0.08f, bottom = 0, right = 0.52f, top = 0.7f; // the edges of the letter's shape
        bool HasInk() const { return right > left; }
    };
    // How much of each pixel a letter covers, rows from the top. `left` and `top` are the place of the first pixel, measured from the
    // letter's start on the baseline.
    struct Coverage {
        int left = 0, top = 0, width = 0, height = 0;
        std::vector<std::uint8_t> values;
    };

    static constexpr const char* ResourceKind = "font";

    static Ptr<Font> Decode(std::string_view id, const ResourceBytes& bytes);
    // Loads the font with that id. If it is missing or broken, that is logged, and a stand-in is returned.
    static Ptr<Font> Load(std::string_view id);

    Font() = default;
    // `file` has the bytes of a font file and must outlive the font. Throws if it is no font. Another thread needs a font of its own.
    explicit Font(std::string_view file);
    Font(const Font&) = delete;
    ~Font();

    // The bytes of the font's file. Empty for the font that stands in for a missing one.
    std::string_view File() const { return file; }
    float CapHeight() const { return capHeight; }
    const Glyph& GlyphOf(char32_t character);
    float Kerning(char32_t left, char32_t right);
    // The letter at `pixelSize`, grown all round by `radius` pixels.
    Coverage Rasterize(const Glyph& glyph, float pixelSize, float radius) const;

private:
    Glyph Measure(char32_t character) const;
    // What is shown for a letter that the font lacks: the same letter without its accent, else a bullet.
    Glyph Substitute(char32_t character) const;

    std::string_view file;
    Keeper keeper; // keeps these bytes in memory
    FT_FaceRec_* face = nullptr;
    hb_font_t* shaper = nullptr;
    float capHeight = 0.7f;
    std::array<const Glyph*, 128> ascii{};
    std::unordered_map<char32_t, Glyph> glyphs;
    std::unordered_map<std::uint64_t, float> kernings;
};

}
