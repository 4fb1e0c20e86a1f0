#include "engine/animation/ClipData.h"
#include "engine/assets/Resources.h"
#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor {
namespace {

constexpr auto None = std::string_view::npos;
constexpr double LongestTime = 3600;

double TimeOf(std::optional<double> seconds, const JsonValue& where) {
    if (!seconds || *seconds < 0 || *seconds > LongestTime) where.Fail("a time in a clip is seconds from 0 to an hour");
    return *seconds;
}

template <class T> T Read(const JsonValue& json) {
    T value;
    value.ReadJson(json);
    return value;
}

ClipKey KeyOf(const ClipChannel& channel, double time, const JsonValue& value) {
    using enum ClipChannel::Mode;
    if (channel.mode == Sprite || channel.mode == Text) return {.time = time, .text = value.AsText()};
    if (channel.mode == Active) return {time, float(value.AsBool())};
    if (channel.component == ClipChannel::Whole) return {time, value.AsFloat()};
    if (channel.holder == ClipChannel::Holder::Graphic) {
        const Color color = Read<Color>(value);
        return {time, std::array{color.r, color.g, color.b, color.a}[channel.component]};
    }
    return {time, channel.component == 0 ? Read<Vec2>(value).x : Read<Vec2>(value).y};
}

Ease EaseOf(const JsonValue& name) {
    const EnumNames::Entry* found = NamesOf(Ease()).Find(name.AsText());
    if (!found) name.Fail("there is no ease \"" + name.AsText() + "\"");
    return Ease(found->value);
}

// Adds the keys of one property. `target` names it, such as "path/to/object.alpha", and `value` is a list of keys, or the single value that
// the property has at `time`.
void AddTracks(ClipData& clip, std::string_view target, const JsonValue& value, double time = 0) {
    const std::size_t point = target.rfind('.');
    const std::string path(target.substr(0, point == None ? 0 : point)), property(target.substr(point + 1));
    const List<const ClipChannel*> channels = ClipChannel::Of(property);
    if (channels.IsEmpty()) value.Fail("a clip can't move \"" + property + "\"");

    for (const ClipChannel* channel : channels) {
        List<ClipKey>& keys = clip.tracks.Add({path, property, channel}).keys;
        if (!value.IsArray() || value.Count() == 0 || !value[0].IsArray()) {
            keys.Add(KeyOf(*channel, time, value));
            continue;
        }
        for (const JsonValue& given : value.Items()) {
            if (!given.IsArray() || given.Count() < 2 || given.Count() > 3)
                given.Fail("a key is [seconds, value] or [seconds, value, ease]");
            ClipKey key = KeyOf(*channel, TimeOf(given[0].AsDouble(), given), given[1]);
            if (!keys.IsEmpty() && key.time < keys.Last().time) given.Fail("the keys of \"" + std::string(target) + "\" don't go by time");
            if (given.Count() == 3) key.ease = EaseOf(given[2]);
            keys.Add(std::move(key));
        }
    }
}

// Reads one action of a clip: a call, such as "Name(argument)" or "Name", or a new value for a parameter, as "Parameter=value".
ClipCue CueOf(std::string_view text, const JsonValue& where) {
    const std::size_t split = text.find_first_of("(=");
    ClipCue cue{.name = Text::Trim(text.substr(0, split))};
    if (split != None) {
        cue.isWrite = text[split] == '=';
        if (!cue.isWrite && !text.ends_with(')')) where.Fail("\"" + std::string(text) + "\" lacks its closing bracket");
        cue.argument = Text::Trim(text.substr(split + 1, text.size() - split - (cue.isWrite ? 1 : 2)));
    }
    if (cue.name.empty() || (cue.isWrite && !Parse::Bool(cue.argument) && !Parse::Float(cue.argument)))
        where.Fail("\"" + std::string(text) + "\" is neither a call nor a parameter's value");
    return cue;
}

// Cuts a duration such as ":0.5" off the end of `text` and returns its seconds, or 0 if there is none.
double TakeSeconds(std::string_view& text, const JsonValue& where) {
    const std::size_t colon = text.rfind(':');
    if (colon == None) return 0;
    return TimeOf(Parse::Double(std::exchange(text, text.substr(0, colon)).substr(colon + 1)), where);
}

JsonValue ValueInLine(std::string_view target, std::string_view text, const JsonValue& where) {
    JsonValue value = text;
    if (!target.ends_with(".text") && !target.ends_with(".sprite")) {
        if (const auto flag = Parse::Bool(text)) value = *flag;
        else if (text.starts_with('[')) value = JsonValue::Parse(text);
        else if (const auto number = Parse::Double(text)) value = *number;
    }
    value.SetPlace(where);
    return value;
}

ClipPart PartOf(std::string_view text, const JsonValue& where) {
    if (text.empty()) where.Fail("\"" + where.AsText() + "\" has a gap");
    const std::size_t mark = text.find_first_of("(=");
    const auto pause = Parse::Double(text);
    if (mark == None && !pause) {
        const double seconds = TakeSeconds(text, where);
        const std::size_t at = text.find('@');
        return {std::string(text.substr(0, at)), std::string(at == None ? "" : text.substr(at + 1)), nullptr, seconds};
    }
    const auto data = Create<ClipData>();
    if (pause) {
        data->length = TimeOf(pause, where);
    } else if (const std::string_view target = Text::TrimView(text.substr(0, mark)); text[mark] == '=' && Text::Contains(target, ".")) {
        const double seconds = TakeSeconds(text, where);
        AddTracks(*data, target, ValueInLine(target, Text::TrimView(text.substr(std::min(mark + 1, text.size()))), where), seconds);
    } else {
        data->cues.Add(CueOf(text, where));
    }
    return {.data = data};
}

void AddLine(ClipData& clip, const JsonValue& line) {
    if (Text::IsBlank(line.AsText())) return;
    for (const std::string& step : Text::Split(line.AsText(), " > ")) {
        bool waits = !clip.parts.IsEmpty();
        for (const std::string& item : Text::Split(step, " + "))
            clip.parts.Add(PartOf(Text::TrimView(item), line)).waits = std::exchange(waits, false);
    }
}

void AddCalls(ClipData& clip, const JsonValue& calls) {
    for (const auto& [time, names] : calls.Members())
        for (const std::string& name : Text::Split(names.AsText(), " + ")) {
            ClipCue& cue = clip.cues.Add(CueOf(Text::TrimView(name), names));
            cue.isAtEnd = time == "end";
            if (!cue.isAtEnd) cue.time = TimeOf(Parse::Double(time), names);
        }
}

}

Clip Clip::Stock(const std::string& id) {
    Clip clip;
    clip.data = Resources::Find<ClipData>(id);
    return clip;
}

Ptr<ClipData> ClipData::Decode(std::string_view id, const ResourceBytes& bytes) {
    return Read<Clip>(JsonValue::ParseFile(bytes.view, id)).Data();
}

void Clip::ReadJson(const JsonValue& json) {
    if (json.IsNull() || (json.IsText() && json.AsText().empty())) {
        data = nullptr;
        return;
    }
    const auto clip = Create<ClipData>();
    clip->source = json;
    if (json.IsText()) {
        AddLine(*clip, json);
    } else {
        for (const auto& [key, value] : json.Members()) {
            if (key == "loop") clip->loops = value.AsBool();
            else if (key == "length") clip->length = TimeOf(value.AsDouble(), value);
            else if (key == "play") AddLine(*clip, value);
            else if (key == "calls") AddCalls(*clip, value);
            else AddTracks(*clip, key, value);
        }
    }
    data = clip;
}

JsonValue Clip::ToJsonValue() const { return data ? data->source : JsonValue(""); }

}
