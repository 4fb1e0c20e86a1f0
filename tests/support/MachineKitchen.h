#pragma once
#include "backend/slots/MachinePlanRecords.h"
#include "engine/core/Json.h"
#include "engine/core/files/Files.h"
#include "tools/cook/Stage.h"

#include <map>

namespace Com::Velquor::Cook {

// Expands machine files given as text, on the project's own plain machine and pay lines, and keeps their rows and plans.
class MachineKitchen final : public Kitchen {
public:
    // By file name.
    explicit MachineKitchen(std::map<std::string, std::string> files) {
        const std::filesystem::path root = std::getenv("CORVANE_SOURCE") ? std::getenv("CORVANE_SOURCE") : ".";
        for (const char* path : {"machines/kit/plain.machine.jsonc", "machines/kit/plain.outcomes.jsonc", "slots/payLines.rows.jsonc"})
            files.emplace(std::filesystem::path(path).filename(), Files::Read(root / "game" / path).value());
        for (const auto& [name, bytes] : files) sources.push_back({name, "", name, name.substr(0, name.find('.')), bytes});
        for (const auto& stage : Stage::CreateAll())
            if (std::ranges::count(stage->Endings(), ".machine.jsonc")) stage->CookBundle(*this, "test", Sources(".machine.jsonc"));
    }

    Server::MachinePlan Plan(const std::string& title) const { return *FromJson<Server::MachinePlan>(made.at(title + ".server.json")); }

    JsonValue rows; // by table and id
    std::string faults;

    void AddRow(const Source& from, int line, std::string_view table, JsonValue row) override {
        const std::string id = std::as_const(row)["Id"].AsText();
        if (rows.Ensure(table).Contains(id)) Report(Fault(from, line, id + " is defined twice"));
        rows.Ensure(table).Set(id, row);
    }
    void AddSource(const Source&, std::string_view name, std::string bytes) override { made[std::string(name)] = std::move(bytes); }
    void Report(const Fault& fault) override { faults += fault.what() + std::string("\n"); }
    void AddEntry(const Source&, int, std::string_view, std::string_view, std::string) override {}
    void AddText(const Source&, int, std::string_view, std::string_view, std::string_view) override {}

    const Source* FindSource(std::string_view name) const override {
        const auto found = std::ranges::find(sources, name, &Source::name);
        return found == sources.end() ? nullptr : &*found;
    }
    std::vector<const Source*> Sources(std::string_view ending) const override {
        std::vector<const Source*> found;
        for (const Source& source : sources)
            if (source.name.ends_with(ending)) found.push_back(&source);
        return found;
    }
    const std::filesystem::path& Packages() const override { return packages; }
    std::string Cached(std::initializer_list<std::string_view>, const std::function<std::string()>& make) override { return make(); }
    void ForEach(std::size_t count, const std::function<void(std::size_t)>& work) override {
        for (std::size_t i = 0; i < count; ++i) work(i);
    }

private:
    std::vector<Source> sources;
    std::map<std::string, std::string> made;
    std::filesystem::path packages;
};

// Five reels of three rows with twenty lines, and these keys laid over them.
inline std::string SmallMachine(std::string_view changes = "{}") {
    JsonValue machine = JsonValue::ParseFile(R"({
        "prefix": "T_",
        "theme": { "colors": ["#FFF0A0", "#FF9A2E", "#8A2440", "#D9A030", "#42121E"], "icons": ["lion", "leaf"] },
        "symbols": {
            "Wild":    { "count": [0, 1, 1, 1, 1], "stack": 3, "wild": true, "look": "sun" },
            "Bonus":   { "count": 2, "scatter": true, "pays": { "3": 0 }, "look": "drum" },
            "Coin":    { "count": 3, "stack": 2, "most": 5, "look": "coin" },
            "Mystery": { "count": 2, "look": "gift" },
            "A":       { "count": 4, "stack": 2, "pays": [50, 200, 1000] },
            "K":       { "count": 5, "pays": [20, 60, 200] },
            "Q":       { "count": 5, "pays": [10, 30, 100] },
            "J":       { "count": 5, "pays": [10, 20, 50] } } })",
                                             "small");
    machine.Merge(JsonValue::ParseFile(changes, "changes"));
    return machine.ToText();
}

}
