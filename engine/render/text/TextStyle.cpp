/*
 * Reads styles from JSON and gives the gradient's colour at a height. `Decode` makes a style with
 * default values and `Read` lays the JSON over them, bases first, so a key that a file leaves out
 * keeps the value of its base or the default. The constructor and `Copy` draw serials from one
 * shared counter.
 */
#include "engine/render/text/TextStyle.h"

#include "engine/core/Json.h"
#include "engine/render/text/Font.h"

#include <algorithm>

namespace Com::Velquor {
namespace {

constexpr int MaxBaseDepth = 16;

std::uint32_t lastStyle = 0;

JsonValue Parse(std::string_view id, const ResourceBytes& bytes) {
    return JsonValue::ParseFile(bytes.view, std::string(id) + ".style.jsonc");
}

float NumberIn(const JsonValue& json, float least, float most) {
    const float number = json.AsFloat();
    // Written as a negation so that NaN, for which both comparisons are false, fails too.
    if (!(number >= least && number <= most)) json.Fail("the number is out of range");
    return number;
}

List<TextStyle::Stop> ReadFill(const JsonValue& json) {
    List<TextStyle::Stop> stops;
    // A single colour becomes one stop at 0, and `FillAt` then gives it for every place.
    if (json.IsText()) stops.Add().color.ReadJson(json);
    else
        for (const JsonValue& stop : json.Items()) {
            if (stop.Count() != 2) stop.Fail("a stop is [place, colour]");
            stops.Add({stop[0].AsFloat(), {}}).color.ReadJson(stop[1]);
        }
    return stops;
}

List<TextStyle::Outline> ReadOutlines(const JsonValue& json) {
    List<TextStyle::Outline> outlines;
    ReadContent(json, outlines);
    if (outlines.Count() > TextStyle::MaxOutlines) json.Fail("a style has at most five outlines");
    for (const TextStyle::Outline& outline : outlines)
        for (const float length : {outline.width, outline.drop, outline.blur})
            if (!(length >= 0 && length <= 0.6f)) json.Fail("the lengths of an outline are fractions of the font size, up to 0.6");
    return outlines;
}

}

Ptr<TextStyle> TextStyle::Decode(std::string_view id, const ResourceBytes& bytes) {
    const Ptr<TextStyle> style = Create<TextStyle>(std::string(id));
    style->Read(Parse(id, bytes), 0);
    return style;
}

void TextStyle::Read(const JsonValue& json, int depth) {
    // The base comes first, so that this file's keys overwrite its values. `fill` and `outlines`
    // are replaced whole, not merged.
    if (const JsonValue* base = json.Find("base")) {
        const std::optional<ResourceBytes> bytes = Resources::Bytes(ResourceKind, base->AsText());
        if (!bytes) base->Fail("there is no style \"" + base->AsText() + "\"");
        // Ends a circle of bases. The style itself is read at depth 0, so 16 bases in a row are
        // accepted and a 17th fails.
        if (depth == MaxBaseDepth) base->Fail("the style is its own base");
        Read(Parse(base->AsText(), *bytes), depth + 1);
    }
    for (const auto& [key, value] : json.Members()) {
        if (key == "font") font = Font::Load(value.AsText());
        else if (key == "size") size = NumberIn(value, 1, 2000);
        else if (key == "spacing") spacing = NumberIn(value, -1, 2);
        else if (key == "lineHeight") lineHeight = NumberIn(value, 0.1f, 5);
        else if (key == "digitWidth") digitWidth = NumberIn(value, 0, 2);
        else if (key == "commaWidth") commaWidth = NumberIn(value, 0, 2);
        else if (key == "fill") fill = ReadFill(value);
        else if (key == "outlines") outlines = ReadOutlines(value);
        else if (key != "base") value.Fail("a style has no \"" + key + "\"");
    }
}

Ptr<TextStyle> TextStyle::Load(std::string_view id) {
    const Ptr<TextStyle> style = Resources::Load<TextStyle>(id);
    return style ? style : Default();
}

Ptr<TextStyle> TextStyle::Default() {
    // Doesn't call `TextStyle::Load`, which falls back to this method and would recurse without
    // end if the default was missing.
    const Ptr<TextStyle> style = Resources::Find<TextStyle>(DefaultId);
    return style ? style : Create<TextStyle>(DefaultId);
}

TextStyle::TextStyle(std::string name) : Material(std::move(name)), font(Create<Font>()), serial(++lastStyle) {}
TextStyle::TextStyle(const TextStyle&) = default;
TextStyle::~TextStyle() = default;

Ptr<Material> TextStyle::Copy() const {
    const Ptr<TextStyle> copy = Create<TextStyle>(*this);
    // The copy constructor has copied the serial too, and two styles must not share one.
    copy->serial = ++lastStyle;
    return copy;
}

Color TextStyle::FillAt(float place) const {
    if (fill.IsEmpty()) return Color::White();
    if (place <= fill.First().at) return fill.First().color;
    // Here `place` is at or after the previous stop, so the divisor is above 0. With stops at 0.2
    // and 0.6, place 0.3 gives 0.1 / 0.4, a quarter of the way to the second colour.
    for (int i = 1; i < fill.Count(); ++i)
        if (place < fill[i].at) return Lerp(fill[i - 1].color, fill[i].color, (place - fill[i - 1].at) / (fill[i].at - fill[i - 1].at));
    return fill.Last().color;
}

}
