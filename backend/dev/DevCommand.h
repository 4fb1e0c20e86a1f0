#pragma once
#include "backend/Call.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

// A command of the developer's console, defined in its feature's file. `run` gets the words after the command's name, and returns the
// answer. If it throws, the developer reads the reason and the usage. So it needn't check for missing words: `words[0]` throws if there is
// none.
struct DevCommand : Registered<DevCommand> {
    using Words = List<std::string>;
    using Run = std::string (*)(Call&, const Words&);

    // The usage starts with the command's name: "delay <ms>".
    DevCommand(const char* usage, Run run) : usage(usage), run(run) {}
    std::string_view Name() const { return usage.substr(0, usage.find(' ')); }

    // Returns a copy of `sample`, changed by the JSON that follows the first word. For commands with a usage like "news <id> [JSON]".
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
