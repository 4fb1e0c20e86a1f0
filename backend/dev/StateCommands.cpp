#include "backend/dev/DevCommand.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"

namespace Com::Velquor::Server {
namespace {

using Words = DevCommand::Words;

// Reads a length of time such as "+2h" or "-30s".
TimeSpan SpanOf(std::string_view word) {
    const double count = Parse::Double(word.substr(0, word.size() - 1)).value();
    switch (word.back()) {
    case 's': return TimeSpan::FromSeconds(count);
    case 'm': return TimeSpan::FromMinutes(count);
    case 'h': return TimeSpan::FromHours(count);
    case 'd': return TimeSpan::FromDays(count);
    default: Throw("The units are s, m, h and d");
    }
}

std::string MoveClock(Call& call, const Words& words) {
    ServerClock& clock = call.Core().Clock();
    for (const std::string& word : words) {
        if (word.starts_with('x')) clock.SetSpeed(Parse::Int(word.substr(1)).value());
        else clock.Shift(SpanOf(word).WholeMilliseconds());
    }
    return DateTime::FromUnixMilliseconds(clock.Now()).ToString("u");
}

JsonValue DocumentsOf(const Player& player) {
    JsonValue documents = JsonValue::Object();
    for (const auto& [name, text] : player.Texts()) documents.Set(name, JsonValue::Parse(text));
    return documents;
}

// The words from `first` on as JSON, or as a plain text if they aren't JSON.
JsonValue ValueFrom(const Words& words, int first) {
    std::string text = words[first];
    for (int i = first + 1; i < words.Count(); ++i) text += " " + words[i];
    try {
        return JsonValue::Parse(text);
    } catch (const JsonError&) {
        return text;
    }
}

std::string Set(Call& call, const Words& words) {
    JsonValue documents = DocumentsOf(call.Player());
    const List<std::string> path = Text::Split(words[0], '.');
    JsonValue* place = &documents;
    for (const std::string& key : path) {
        place = place->IsArray() ? &place->Items()[Parse::Int(key).value()] : place->Find(key);
        if (!place) Throw("There is no " + key + "; \"dump\" shows what there is");
    }
    *place = ValueFrom(words, 1);
    call.Player().SetText(path[0], documents[path[0]].ToText());
    return "ok";
}

std::string Copy(const Player& from, Player& to) {
    const auto texts = from.Texts();
    if (texts.empty()) Throw("There is nothing to copy");
    for (const auto& [name, text] : to.Texts()) to.SetText(name, {});
    for (const auto& [name, text] : texts) to.SetText(name, text);
    return "ok";
}

std::string Save(Call& call, const Words& words) { return Copy(call.Player(), call.Core().Store().Snapshot(words[0])); }

// Puts saved documents back. Use it only for the player from whom they were saved, as they may contain his id.
std::string Load(Call& call, const Words& words) { return Copy(call.Core().Store().Snapshot(words[0]), call.Player()); }

std::string Dump(Call& call, const Words&) { return DocumentsOf(call.Player()).ToText(true); }

std::string Push(Call& call, const Words& words) {
    const JsonValue data = words.Count() > 1 ? ValueFrom(words, 1) : JsonValue();
    if (!call.Core().Sockets().Push(call.Player().Id(), Parse::Int(words[0]).value(), data)) Throw("The player is not connected");
    return "ok";
}

const DevCommand stateCommands[] = {{"clock [+2h|-30m|x60]", MoveClock},
                                    {"set <Document.field> <value>", Set},
                                    {"save <name>", Save},
                                    {"load <name>", Load},
                                    {"dump", Dump},
                                    {"push <event number> [JSON object]", Push}};

}
}
