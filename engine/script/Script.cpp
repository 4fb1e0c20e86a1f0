/*
 * Turns the text of a script into a flat list of steps and runs them on a ScriptPlayer. Commands
 * and conditions enter their lists by name through the constructors of ScriptCommand and
 * ScriptCondition, so a command must be registered before a script that uses it is read. The
 * constructor of Script checks the whole text, so an unknown word or an unmatched repeat fails
 * before the first step runs.
 */
#include "engine/core/files/Files.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/script/ScriptPlayer.h"

// Reads and runs the text of a script; the steps themselves are in ScriptSteps.cpp.
namespace Com::Velquor {
namespace {

template <class Function> struct Named {
    // Only a view: the text passed at registration must live as long as the list, as a literal
    // does.
    std::string_view name;
    Function function;
};

// The list is created on first use, so it is ready even for a ScriptCommand built during static
// initialisation. It is never deleted, so it also outlasts other statics.
List<Named<ScriptCommand::Action>>& Commands() {
    static auto& commands = *new List<Named<ScriptCommand::Action>>;
    return commands;
}

List<Named<bool (*)()>>& Conditions() {
    static auto& conditions = *new List<Named<bool (*)()>>;
    return conditions;
}

struct Step {
    int line = 0;
    std::string text;
    ScriptCommand::Action action = nullptr; // null for the command "repeat"
    std::string arguments;
    int times = 0;
    int end = 0; // for a repeat, the index of the first step after it
};

class Script {
public:
    Script(std::string_view source, std::string_view name) : name(name) {
        // Indices of the repeats still without an end, the innermost last.
        List<int> openRepeats;
        int line = 0;
        for (const std::string& written : Text::Split(source, '\n')) {
            // Counts blank and comment lines too, so that messages give the line in the source.
            Step step{.line = ++line, .text = Text::Trim(WithoutComment(written))};
            const std::string word = step.text.substr(0, step.text.find_first_of(Text::Blanks));
            step.arguments = Text::Trim(step.text.substr(word.size()));
            if (word.empty()) continue;
            if (word == "end") {
                if (openRepeats.IsEmpty()) Fail(step, "there is no repeat to end");
                // The "end" itself isn't stored. For "repeat 3", one step and "end", the repeat is
                // step 0, its body step 1, and its `end` becomes 2.
                steps[openRepeats.TakeLast()].end = steps.Count();
                continue;
            }
            if (word == "repeat") {
                // Text that isn't a number becomes -1 and fails like a negative count. Zero is
                // allowed and skips the body.
                step.times = Parse::Int(step.arguments).value_or(-1);
                if (step.times < 0) Fail(step, "a count is expected");
                openRepeats.Add(steps.Count());
            } else if (step.action = ScriptCommand::Find(word); !step.action) {
                Fail(step, "there is no such step");
            }
            steps.Add(std::move(step));
        }
        if (!openRepeats.IsEmpty()) Fail(steps[openRepeats.Last()], "its end is missing");
    }

    void Run(ScriptPlayer& player) const { Run(player, 0, steps.Count()); }

private:
    // Cuts off the comment. A '#' inside a word, as in a colour or "#1", doesn't begin one.
    static std::string_view WithoutComment(std::string_view line) {
        // A comment after a step needs a blank on both sides of its '#'.
        return Text::TrimView(line).starts_with('#') ? "" : line.substr(0, line.find(" # "));
    }

    void Run(ScriptPlayer& player, int first, int end) const {
        for (int i = first; i < end;) {
            const Step& step = steps[i++];
            if (!step.action) {
                // `i` already points to the first step of the body. This call is outside the try
                // block, so a failure in the body isn't wrapped again for the repeat.
                for (int round = 0; round < step.times; ++round) Run(player, i, step.end);
                i = step.end;
                continue;
            }
            try {
                step.action(player, step.arguments);
            } catch (const std::exception& error) {
                Fail(step, error.what());
            }
        }
    }

    [[noreturn]] void Fail(const Step& step, std::string_view problem) const {
        throw ScriptFailure(Format("{0}:{1}: {2}: {3}", name, step.line, step.text, problem));
    }

    std::string name;
    List<Step> steps;
};

}

void ScriptPlayer::Run(std::string_view script, std::string_view name) { Script(script, name).Run(*this); }

void ScriptPlayer::RunFile(std::string_view path) {
    const std::string file = scriptFolder.empty() || path.starts_with('/') ? std::string(path) : Files::Combine(scriptFolder, path);
    const std::optional<std::string> script = Files::Read(file);
    if (!script) throw ScriptFailure(Format("there is no script {0}", file));
    // While the file runs, relative paths in it start from its own folder.
    const std::string folder = std::exchange(scriptFolder, Files::FolderOf(file));
    Run(*script, file);
    scriptFolder = folder;
}

ScriptCommand::ScriptCommand(const char* name, Action action) { Commands().Add({name, action}); }

ScriptCommand::Action ScriptCommand::Find(std::string_view name) {
    // The constructor of Script takes a null function as an unknown command.
    return Commands().Find([&](const auto& command) { return command.name == name; }).function;
}

ScriptCondition::ScriptCondition(const char* name, bool (*holds)()) { Conditions().Add({name, holds}); }

bool ScriptCondition::Exists(std::string_view name) {
    return Conditions().Any([&](const auto& condition) { return condition.name == name; });
}

bool ScriptCondition::Holds(std::string_view name) {
    // An unknown name holds too, as no entry contradicts it; Exists tells the two cases apart.
    return Conditions().All([&](const auto& condition) { return condition.name != name || condition.function(); });
}

}
