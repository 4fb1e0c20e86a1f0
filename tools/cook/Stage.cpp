/*
 * Holds the register of stages and what they share: parsing, checks and the reporting of faults.
 * `COOK_STAGE` registers a factory at program start, and `CreateAll` later makes one new object
 * from each.
 */
#include "tools/cook/Stage.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Cook {

namespace {

// A static inside a function exists from the first call on, so stages in other files can register
// whatever the order of initialization.
std::vector<Stage::Factory>& Factories() {
    static std::vector<Stage::Factory> factories;
    return factories;
}

}

JsonValue Source::Json() const { return JsonValue::ParseFile(bytes, path); }

Fault::Fault(const Source& source, int line, std::string_view message)
    : std::runtime_error(Format("{0}:{1}: {2}", source.path, std::max(line, 1), message)) {}

void AllowKeys(const JsonValue& object, const std::vector<std::string_view>& known) {
    for (const auto& [key, value] : object.Members())
        if (std::ranges::find(known, key) == known.end())
            value.Fail(Format("unknown key \"{0}\"; known are {1}", key, Text::Join(known, ", ")));
}

// Calls itself for the items of a list, so [1, true, "a"] becomes "1&true&a".
std::string RowText(const JsonValue& value) {
    if (value.IsArray()) return Text::Join(value.Items().Select(RowText), "&");
    return value.IsNumber() || value.IsBool() ? value.ToText() : value.AsText();
}

void Stage::CookBundle(Kitchen& kitchen, const std::string&, const std::vector<const Source*>& sources) {
    // Each file is reported on separately, so a mistake in one doesn't keep the others from being
    // cooked.
    kitchen.ForEach(sources.size(), [&](std::size_t i) { CookReporting(kitchen, *sources[i], [&] { CookFile(kitchen, *sources[i]); }); });
}

void CookReporting(Kitchen& kitchen, const Source& source, const std::function<void()>& work) {
    try {
        work();
    } catch (const Fault& fault) {
        kitchen.Report(fault);
    } catch (const JsonError& error) {
        // An error that knows no place is put on the file's first line.
        kitchen.Report(error.place.empty() ? Fault(source, 1, error.problem) : Fault(error));
    } catch (const std::exception& error) {
        kitchen.Report(Fault(source, 1, error.what()));
    }
}

bool Stage::Register(Factory factory) {
    Factories().push_back(factory);
    return true;
}

std::vector<std::unique_ptr<Stage>> Stage::CreateAll() {
    std::vector<std::unique_ptr<Stage>> stages;
    for (const auto factory : Factories()) stages.push_back(factory());
    return stages;
}

}
