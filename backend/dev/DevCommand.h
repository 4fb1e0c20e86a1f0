#pragma once
#include "backend/Call.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

// A command of the developer's console, defined in its feature's file. It gets the words after its name and returns the answer's text.
// It refuses by throwing, as a missing word does; the answer is then the reason and its usage.
struct DevCommand : Registered<DevCommand> {
    using Words = List<std::string>;
    using Run = std::string (*)(Call&, const Words&);

    // The usage starts with the command's name: "delay <ms>".
    DevCommand(const char* usage, Run run) : usage(usage), run(run) {}
    std::string_view Name() const { return usage.substr(0, usage.find(' ')); }

    // For a usage like "news <id> [JSON]": the sample, with the JSON that follows the first word laid over it.
    template <class T> static Ptr<T> Changed(const T& sample, Words words) {
        JsonValue json = JsonValueOf(sample);
        words.RemoveAt(0);
        if (!words.IsEmpty()) json.Merge(JsonValue::Parse(Text::Join(words, " ")));
        return FromJsonValue<T>(json);
    }

    std::string_view usage;
    Run run;
};

}
