#include "backend/ServiceMethod.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {
namespace {

constexpr std::size_t LongestField = 100'000;

// Converts a field's text to JSON for a member of this type; null if the text doesn't fit.
JsonValue ValueFor(const Type& type, const std::string& text) {
    const auto orNull = [](const auto& parsed) { return parsed ? JsonValue(*parsed) : JsonValue(); };
    switch (type.kind) {
    case FieldKind::Optional: return ValueFor(*type.element, text);
    case FieldKind::Text: return text;
    case FieldKind::Bool: return orNull(Parse::Bool(text));
    case FieldKind::Int:
    case FieldKind::Unsigned: return orNull(Parse::Long(text));
    case FieldKind::Float: return orNull(Parse::Double(text));
    case FieldKind::Enum: return Parse::Long(text) ? orNull(Parse::Long(text)) : JsonValue(text);
    case FieldKind::List: { // written as "a&b&c"
        JsonValue items = JsonValue::Array();
        for (const std::string& item : Text::Split(text, '&', Text::Empties::Drop))
            if (items.Add(ValueFor(*type.element, item)).IsNull()) return {};
        return items;
    }
    default: return JsonValue::Parse(text);
    }
}

}

void ServiceMethod::Read(Values values, const List<Place>& places) {
    if (std::ssize(values) < places.Count()) Throw(Format("{0} fields came, {1} are needed", values.size(), places.Count()));
    for (int i = 0; i < places.Count(); ++i) {
        if (values[i] == "null") continue;
        if (values[i].size() > LongestField) Throw(Format("Field {0} is too long", i + 1));
        const JsonValue value = ValueFor(*places[i].type, values[i]);
        if (value.IsNull()) Throw(Format("Field {0} is of the wrong kind", i + 1));
        ReadJsonValue(value, places[i].value, *places[i].type);
    }
}

}
