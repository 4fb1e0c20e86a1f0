/*
 * Works out the functions that art formulas call, and answers with text that SVG understands.
 * Colours are unpacked into four numbers, changed and written back as hexadecimal digits.
 * Gradients and blurs are collected by `Define` as SVG elements, and the caller gets a `url(#...)`
 * that points to one, so the text of `Definitions` must go into the same SVG as these references.
 */
#include "tools/cook/art/Paints.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace Com::Velquor::Cook {

namespace {

using Channels = std::array<double, 4>;

Channels ChannelsOf(const ArtValue& color) {
    std::string text = color.AsText();
    // Short colours have one digit for each channel, which a factor of 17 doubles: "#F80" gives
    // 255, 136 and 0. With three or six digits the loop ends before alpha, which stays 255.
    std::size_t digits = text.size() == 4 ? 1 : 2;
    Channels channels{0, 0, 0, 255};
    bool isColor = text.starts_with('#') && (text.size() == 4 || text.size() == 7 || text.size() == 9);
    for (std::size_t i = 0; isColor && 1 + i * digits < text.size(); ++i) {
        unsigned value = 0;
        const char* first = text.data() + 1 + i * digits;
        isColor = std::from_chars(first, first + digits, value, 16).ptr == first + digits;
        channels[i] = digits == 1 ? value * 17 : value;
    }
    if (!isColor) throw ArtError("\"" + text + "\" is not a colour");
    return channels;
}

std::string ColorOf(const Channels& channels) {
    std::string text = "#";
    for (double channel : channels) {
        long value = std::clamp(std::lround(channel), 0L, 255L);
        text += {"0123456789ABCDEF"[value / 16], "0123456789ABCDEF"[value % 16]};
    }
    return text;
}

// The stops of a gradient. Its colours are spread evenly, unless a number before a colour gives its place. If an argument is a list, its
// items count as arguments.
std::string Stops(const std::vector<ArtValue>& arguments) {
    std::vector<ArtValue> flat;
    for (const ArtValue& argument : arguments) {
        if (argument.kind == ArtValue::Kind::List) flat.insert(flat.end(), argument.items.begin(), argument.items.end());
        else flat.push_back(argument);
    }
    // A colour with a place of its own still counts in the even spread: red, 0.3, green, blue
    // gives the offsets 0, 0.3 and 1. With a single colour `last` is 0, so the divisor is raised
    // to 1.
    double last = double(std::ranges::count(flat, ArtValue::Kind::Text, &ArtValue::kind)) - 1, index = 0, place = -1;
    std::string stops;
    for (const ArtValue& item : flat) {
        if (item.kind == ArtValue::Kind::Number) {
            place = item.number;
            continue;
        }
        stops += "<stop offset=\"" + ArtValue(place >= 0 ? place : index / std::max(last, 1.0)).AsText() + "\" stop-color=\"" +
                 ColorOf(ChannelsOf(item)) + "\"/>";
        place = -1;
        ++index;
    }
    return stops;
}

}

ArtValue Paints::Call(std::string_view name, const std::vector<ArtValue>& a) {
    if (name == "down") return Define("linearGradient", R"(x2="0" y2="1">)" + Stops(a));
    if (name == "across") return Define("linearGradient", ">" + Stops(a));
    if (name == "radial") return Define("radialGradient", ">" + Stops(a));
    if (name == "spot") return Define("radialGradient", R"(cy=".42" r=".75">)" + Stops(a));
    if (name == "blur" && a.size() == 1)
        return Define("filter",
                      R"(x="-50%" y="-50%" width="200%" height="200%" color-interpolation-filters="sRGB"><feGaussianBlur stdDeviation=")" +
                          ArtValue(a[0].AsNumber()).AsText() + "\"/>");
    if (name == "alpha" && a.size() == 2) {
        Channels color = ChannelsOf(a[0]);
        // Scales the alpha that the colour already has: "#FF000080" and 0.5 give "#FF000040".
        color[3] *= a[1].AsNumber();
        return ColorOf(color);
    }
    if (name == "mix" && a.size() == 3) {
        Channels color = ChannelsOf(a[0]), other = ChannelsOf(a[1]);
        for (std::size_t i = 0; i < color.size(); ++i) color[i] = std::lerp(color[i], other[i], a[2].AsNumber());
        return ColorOf(color);
    }
    throw ArtError("no function \"" + std::string(name) + "\" takes " + std::to_string(a.size()) + " values");
}

std::string Paints::Define(const std::string& element, const std::string& rest) {
    // The whole text of the element is the key, so equal gradients share one id. The size is read
    // before the entry goes in, which makes the first id "paint:0".
    auto [entry, isNew] = ids.try_emplace(element + rest, "paint:" + std::to_string(ids.size()));
    if (isNew) definitions += "<" + element + " id=\"" + entry->second + "\" " + rest + "</" + element + ">";
    return "url(#" + entry->second + ")";
}

}
