#include "tools/cook/machines/MachineLivery.h"

#include "engine/core/text/Format.h"
#include "tools/cook/art/Fonts.h"

namespace Com::Velquor::Cook {

namespace {

constexpr int LiveryIcons = 3, LiveryIconSize = 170;

std::string Capitalized(std::string word) {
    word[0] = char(std::toupper(word[0]));
    return word;
}

const Typeface& MessageFontOf(const MachineTheme& theme) {
    const Typeface& font = *std::ranges::find(Fonts, theme.font, &Typeface::name);
    return font.messages.empty() ? font : *std::ranges::find(Fonts, font.messages, &Typeface::name);
}

// Returns a palette's gradient as a list of colours, each with its place from 0 to 1. A number in the palette is the place of the colour
// after it. Colours without a number are spread evenly.
JsonValue FillOf(const JsonValue& gradient) {
    JsonValue stops = JsonValue::Array();
    for (int i = 0; i < gradient.Count(); ++i) {
        if (!gradient[i].IsText()) continue;
        const bool isPlaced = i > 0 && gradient[i - 1].IsNumber();
        stops.Add(JsonValue::Array({isPlaced ? gradient[i - 1].AsDouble() : double(i) / (gradient.Count() - 1), gradient[i]}));
    }
    return stops;
}

// A text style that looks like the lines of the logo, which the recipe "logoLine" draws.
JsonValue TitleStyleOf(const JsonValue& paint) {
    JsonValue outlines = JsonValue::Array();
    const auto add = [&](const JsonValue& color, double width, double drop, double blur) {
        if (color != "") outlines.Add(JsonValue::Object({{"color", color}, {"width", width}, {"drop", drop}, {"blur", blur}}));
    };
    add("#FFFFFF", 0.025, 0, 0); // makes thin letters thicker
    add(paint["line"], 0.12, 0, 0);
    add(paint["rim"], 0.17, 0, 0);
    add("#1B0B33", paint["rim"] == "" ? 0.19 : 0.24, 0.05, 0);
    add(paint["glow"], 0.27, 0, 0.07);
    return JsonValue::Object({{"base", "default"}, {"fill", FillOf(paint["face"])}, {"outlines", outlines}});
}

}

JsonValue CookLivery(Kitchen& kitchen, const MachineFile& machine, const MachineTheme& theme, JsonValue& art) {
    JsonValue sprites = JsonValue::Object({{"heroThemed", machine.title + "Hero"}}), styles = JsonValue::Object();
    const auto idOf = [&](const std::string& name) { return machine.title + "Themed" + Capitalized(name); };
    const auto addSprite = [&](const std::string& name, std::initializer_list<JsonValue::Member> sprite) {
        art.Set(idOf(name), JsonValue::Object(sprite));
        sprites.Set(name + "Themed", idOf(name));
    };
    const auto addStyle = [&](const std::string& name, JsonValue style) {
        const Typeface& font = MessageFontOf(theme);
        style.Merge(JsonValue::Object({{"font", font.package}, {"spacing", font.spacing}}));
        kitchen.AddSource(machine.source, idOf(name) + ".style.jsonc", style);
        styles.Set(name + "Themed", idOf(name));
    };

    addSprite("plate", {{"recipe", "messagePlate"}, {"shape", theme.message}});
    addSprite("ribbon", {{"recipe", "themeBanner"}});
    addSprite("veil", {{"recipe", "themeVeil"}});
    addSprite("page", {{"recipe", "themePanel"}, {"tone", "page"}, {"height", 420}, {"radius", 46}, {"ring", 11}});
    addSprite("card", {{"recipe", "themePanel"}});
    addSprite("trick", {{"recipe", "themePanel"}, {"tone", "trick"}});
    addSprite("tag", {{"recipe", "themePanel"}, {"width", 100}, {"height", 54}, {"radius", 16}, {"ring", 5}});
    addSprite("light", {{"recipe", "lightWheel"}, {"pattern", theme.light}});
    // Starts with the theme's second icon. The first one is the machine's hero, which is used only if there are too few others.
    const JsonValue& icons = machine.json["theme"]["icons"];
    for (int number = 1; number <= LiveryIcons && icons.Count() > 0; ++number)
        addSprite(Format("icon{0}", number), {{"icon", icons[number % icons.Count()]}, {"size", LiveryIconSize}, {"detail", 2}});

    addStyle("on", JsonValue::Object({{"base", "onThemed"}}));
    if (const Source* materials = kitchen.FindSource("materials.palette.jsonc"))
        addStyle("title", TitleStyleOf(materials->Json()[theme.fill + "Fill"]));

    const JsonValue cues = JsonValue::Array({Capitalized(theme.entrance), "Hero" + Capitalized(theme.heroSide)});
    return JsonValue::Object({{"sprites", sprites}, {"styles", styles}, {"cues", cues}});
}

}
