#pragma once
#include "backend/slots/MachinePlanRecords.h"
#include "engine/core/Json.h"
#include "engine/core/files/Files.h"
#include "tests/support/StageKitchen.h"

namespace Com::Velquor::Cook {

// Cooks machine files that are given as text, and keeps the rows and plans that come out. Adds the project's own files on which every
// machine builds: the machine `plain` and the pay lines.
class MachineKitchen final : public StageKitchen {
public:
    // `machineFiles` holds the texts by file name.
    explicit MachineKitchen(std::map<std::string, std::string> machineFiles) {
        files = std::move(machineFiles);
        for (const char* path : {"machines/kit/plain.machine.jsonc", "machines/kit/plain.outcomes.jsonc", "slots/payLines.rows.jsonc"})
            files.emplace(std::filesystem::path(path).filename(), Files::Read(ProjectFolder() + "/game/" + path).value());
        Run(".machine.jsonc");
    }

    Server::MachinePlan Plan(const std::string& title) const { return *FromJson<Server::MachinePlan>(added.at(title + ".server.json")); }

    JsonValue Added(const std::string& name) const { return JsonValue::Parse(added.at(name)); }

    JsonValue tables; // the rows by table and id
    std::map<std::string, std::string, std::less<>> texts;

    void AddRow(const Source& from, int line, std::string_view table, JsonValue row) override {
        const std::string id = std::as_const(row)["Id"].AsText();
        if (tables.Ensure(table).Contains(id)) Report(Fault(from, line, id + " is defined twice"));
        tables.Ensure(table).Set(id, row);
    }
    void AddText(const Source&, int, std::string_view key, std::string_view text, std::string_view) override { texts.emplace(key, text); }
    void AddSource(const Source&, std::string_view name, const JsonValue& content) override {
        added[std::string(name)] = content.IsText() ? content.AsText() : content.ToText(true);
    }

private:
    std::map<std::string, std::string> added;
};

// The text of a machine with five reels, three rows and twenty lines. `changes` adds or replaces keys.
inline std::string SmallMachine(std::string_view changes = "{}") {
    JsonValue machine = JsonValue::ParseFile(R"({
        "prefix": "T_",
        "theme": { "colors": ["#FFF0A0", "#FF9A2E", "#8A2440", "#D9A030", "#42121E"], "icons": ["lion", "herb"] },
        "symbols": {
            "Wild":    { "count": [0, 1, 1, 1, 1], "stack": 3, "wild": true, "look": "sun" },
            "Bonus":   { "count": 2, "scatter": true, "pays": { "3": 0 }, "look": "drum" },
            "Coin":    { "count": 3, "stack": 2, "most": 5, "look": "coin" },
            "Mystery": { "count": 2, "look": "wrapped-gift" },
            "A":       { "count": 4, "stack": 2, "pays": [50, 200, 1000] },
            "K":       { "count": 5, "pays": [20, 60, 200] },
            "Q":       { "count": 5, "pays": [10, 30, 100] },
            "J":       { "count": 5, "pays": [10, 20, 50] } } })",
                                             "small");
    machine.Merge(JsonValue::ParseFile(changes, "changes"));
    return machine.ToText();
}

}
