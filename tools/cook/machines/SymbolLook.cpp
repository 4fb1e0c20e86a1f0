#include "tools/cook/machines/SymbolLook.h"

#include "engine/core/text/Format.h"
#include "tools/cook/machines/MachineTheme.h"

namespace Com::Velquor::Cook {

namespace {

// A short way to write a symbol's "look". For { "orb": "Red" }, the form with the `name` "orb" is used: its `recipe` draws the symbol, with
// "Red" as the parameter `valueName`, here "color". All other keys of the look are passed on to the recipe.
struct Form {
    const char *name, *valueName, *recipe, *motion;
};

constexpr const char* Throb = "throb@figure";
constexpr const char* Dance = "dance@figure + burstLight";
constexpr const char* OfTheme = nullptr;

// All short forms of a symbol's look. If a look has the keys of several forms, it takes the first of them in this list. So a look with
// "wild" and "plate" is a wild, and "plate" is only the colour behind it.
constexpr Form Forms[] = {
    {"wild", "icon", R"({ "recipe": "ribbonSymbol", "text": "WILD", "color": "Purple", "plate": "Red" })", Dance},
    {"bonus", "icon", R"({ "recipe": "ribbonSymbol", "text": "BONUS", "color": "Blue" })", Dance},
    {"scatter", "icon", R"({ "recipe": "ribbonSymbol", "text": "SCATTER", "color": "Green" })", Dance},
    {"jackpot", "icon", R"({ "recipe": "ribbonSymbol", "text": "JACKPOT", "color": "Red", "plate": "Gold" })", Dance},
    {"plate", "icon", R"({ "recipe": "plateSymbol" })", OfTheme},
    {"loose", "icon", R"({ "recipe": "looseSymbol" })", OfTheme},
    {"letter", "text", R"({ "recipe": "letterSymbol" })", Throb},
    {"seven", "color", R"({ "recipe": "sevenSymbol" })", OfTheme},
    {"bars", "count", R"({ "recipe": "barSymbol" })", OfTheme},
    {"orb", "color", R"({ "recipe": "orbSymbol" })", Throb},
    {"value", "color", R"({ "recipe": "orbSymbol" })", Throb},
    {"recipe", "recipe", "{}", OfTheme},
    {"parts", "parts", "{}", OfTheme},
};

constexpr int LongestChainOfLikes = 8;

bool IsSet(const JsonValue& flag) { return !flag.IsNull() && flag != JsonValue(false); }

// Returns how the symbol is drawn, always as an object. This is its "look" in the machine file, which may also be just the name of an icon,
// or be missing for a card such as "K". A look with "like" is that of another symbol, with changes.
JsonValue LookOf(const MachineFile& machine, const MachineSymbol& symbol, int depth = 0) {
    JsonValue look = symbol.json["look"];
    if (look.IsNull() && symbol.json.Contains("like")) look.Set("like", symbol.json["like"]);
    if (look.IsText()) {
        const char* form = IsSet(symbol.json["wild"]) ? "wild" : IsSet(symbol.json["scatter"]) ? "bonus" : "loose";
        return JsonValue::Object({{form, look}});
    }
    if (look.IsNull()) {
        if (IsSet(symbol.json["blank"])) return JsonValue::Object({{"parts", JsonValue::Array()}});
        static const List<std::string> cards = {"A", "K", "Q", "J", "10", "9"};
        if (!cards.Contains(symbol.name)) symbol.json.Fail(Format("the symbol \"{0}\" needs a \"look\"", symbol.name));
        return JsonValue::Object({{"letter", symbol.name}});
    }
    if (!look.Contains("like")) return look;

    if (depth == LongestChainOfLikes) symbol.json.Fail("symbols are \"like\" each other in a circle");
    JsonValue merged = LookOf(machine, machine.Symbol(look["like"]), depth + 1);
    merged.Merge(look);
    merged.Remove("like");
    return merged;
}

JsonValue Take(JsonValue& object, std::string_view key) {
    JsonValue value = std::as_const(object)[key];
    object.Remove(key);
    return value;
}

}

SymbolLook::SymbolLook(const MachineFile& machine, const MachineSymbol& symbol)
    : isEmpty(IsSet(symbol.json["blank"]) && !symbol.json.Contains("look")),
      isSpecial(IsSet(symbol.json["wild"]) || IsSet(symbol.json["scatter"])) {
    JsonValue look = LookOf(machine, symbol);
    const Form* form = std::ranges::find_if(Forms, [&](const Form& known) { return look.Contains(known.name); });
    if (form == std::end(Forms)) symbol.json["look"].Fail("a look needs a form, such as \"plate\", \"loose\", \"letter\" or \"wild\"");

    const JsonValue times = Take(look, "times"), badge = Take(look, "badge"), ownMotion = Take(look, "motion");
    hasValue = IsSet(Take(look, "label")) || form->name == std::string_view("value");
    // A symbol with a value only throbs, as the value's label wouldn't follow a larger movement.
    const std::string usualMotion = form->motion ? form->motion : hasValue ? Throb : MachineTheme(machine).motion + "Win";
    motion = ownMotion.IsNull() ? usualMotion : ownMotion.AsText();

    JsonValue figure = JsonValue::Parse(form->recipe);
    const JsonValue& icons = machine.json["theme"]["icons"];
    if (form->name == std::string_view("letter") && icons.Count() > 1) figure.Set("icon", icons[1]);
    figure.Set(form->valueName, Take(look, form->name));
    figure.Merge(look);
    hasPlate = form->name == std::string_view("plate") || (figure.Contains("plate") && std::as_const(figure)["plate"] != "");
    if (std::as_const(figure)["recipe"] == "ribbonSymbol" && figure.Contains("text")) ribbonText = std::as_const(figure)["text"].AsText();

    sprite = JsonValue::Object({{"width", 200}, {"height", 200}, {"overhang", 14}, {"parts", JsonValue::Array({figure})}});
    if (times.IsNull() && badge.IsNull()) return;
    const JsonValue text = times.IsNull() ? badge : JsonValue(Format("×{0}", times.AsInt()));
    sprite.Ensure("parts").Add(JsonValue::Object({{"recipe", "symbolBadge"}, {"text", text}}));
}

}
