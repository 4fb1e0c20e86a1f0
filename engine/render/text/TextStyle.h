#pragma once
#include "engine/core/Color.h"
#include "engine/core/Fields.h"
#include "engine/render/Material.h"

namespace Com::Velquor {

class Font;

// The look of a label: its font material. Lengths other than `size` are fractions of the font size.
class TextStyle : public Material {
public:
    static constexpr const char* ResourceKind = "style";
    static constexpr const char* DefaultId = "default";
    static constexpr int MaxOutlines = 5;

    // One colour of the letters' gradient: `at` is 0 at the top of the capitals and 1 at the baseline.
    struct Stop {
        float at = 0;
        Color color{1, 1, 1, 1};
    };
    // A round stroke, half of it outside the letter, that is repeated `drop` lower as its shadow.
    struct Outline {
        Color color{0, 0, 0, 1};
        float width = 0, drop = 0, blur = 0;

        FIELDS(Outline, void, color, width, drop, blur)
    };

    static Ptr<TextStyle> Decode(std::string_view id, const ResourceBytes& bytes);
    // Returns the style with this id. If it is missing or broken, logs an error and returns the default style.
    static Ptr<TextStyle> Load(std::string_view id);
    // The style "default", or else a plain one.
    static Ptr<TextStyle> Default();

    explicit TextStyle(std::string name);
    TextStyle(const TextStyle&);
    ~TextStyle() override;
    Ptr<Material> Copy() const override;

    Color FillAt(float place) const;
    // A number that no other style has. With it, the GlyphAtlas tells this style's letters from those of others.
    std::uint32_t Serial() const { return serial; }

    Ptr<Font> font;
    float size = 40, spacing = 0, lineHeight = 1.15f, digitWidth = 0, commaWidth = 0;
    List<Stop> fill;
    List<Outline> outlines; // innermost first

private:
    void Read(const JsonValue& json, int depth);

    std::uint32_t serial;
};

}
