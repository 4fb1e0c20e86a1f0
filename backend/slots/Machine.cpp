#include "backend/slots/Machine.h"

#include "backend/BackendCore.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"

#include <map>

namespace Com::Velquor::Server {

namespace {

constexpr std::string_view Ending = ".json";

// The machines whose plans are in one folder. Each plan is read when it is first needed.
struct Shelf {
    std::string folder;
    std::map<std::string, std::unique_ptr<Machine>> byTitle;
    std::map<std::string, const Machine*> byRow;
    std::map<std::string, List<std::string>> families;
};

Shelf& ShelfOf(const std::string& cookedFolder) {
    static auto& shelves = *new std::map<std::string, Shelf>;
    Shelf& shelf = shelves[cookedFolder];
    if (shelf.byTitle.empty()) {
        shelf.folder = Files::Combine(cookedFolder, MachinePlanFolder);
        for (const std::string& name : Files::FilesIn(shelf.folder))
            if (name.ends_with(Ending)) shelf.byTitle[name.substr(0, name.size() - Ending.size())];
    }
    return shelf;
}

std::string PlanPath(const Shelf& shelf, const std::string& title) { return Files::Combine(shelf.folder, title + std::string(Ending)); }

List<MachineHooks::Set> HooksOf(const List<std::string>& family) {
    List<MachineHooks::Set> sets;
    for (const std::string& title : family)
        for (const MachineHooks* hooks : MachineHooks::All())
            if (hooks->title == title) sets.Insert(0, hooks->set);
    return sets;
}

// The titles of a machine and of those on which it is based. The check at the backend's start needs no more of the machine's plan, and
// reading whole plans would take ten times as long.
struct PlannedFamily {
    List<std::string> family;
    FIELDS(PlannedFamily, void, family)
};

const List<std::string>& FamilyOf(Shelf& shelf, const std::string& title) {
    const auto [known, isNew] = shelf.families.try_emplace(title);
    if (isNew) {
        PlannedFamily plan;
        ReadJson(Files::Read(PlanPath(shelf, title)).value_or(""), &plan, TypeOf<PlannedFamily>());
        known->second = std::move(plan.family);
    }
    return known->second;
}

// Checks that each MachineHooks has the title of a machine, or of one that other machines are based on.
const StartCheck hooksHaveMachines([](const BackendCore& core) {
    const std::string& folder = core.Options().cookedFolder;
    const List<std::string> titles = Machine::Titles(folder);
    for (const MachineHooks* hooks : MachineHooks::All()) {
        const std::string name(hooks->title);
        const auto descends = [&](const std::string& title) { return FamilyOf(ShelfOf(folder), title).Contains(name); };
        if (!titles.IsEmpty() && !titles.Contains(name) && !titles.Any(descends))
            Throw(Format("There are hooks for \"{0}\", but no such machine is cooked in {1}", name, folder));
    }
});

}

Machine::Machine(MachinePlan cooked) : plan(std::move(cooked)), hooks(HooksOf(plan.family)), jackpotSymbols(plan.JackpotSymbols()) {
    for (const ModePlan& mode : plan.modes) evaluators.push_back(std::make_unique<Rules::WinEvaluator>(mode.pays));
}

const Machine& Machine::OfTitle(const std::string& cookedFolder, const std::string& title) {
    Shelf& shelf = ShelfOf(cookedFolder);
    const auto found = shelf.byTitle.find(title);
    if (found == shelf.byTitle.end()) Throw(Format("There is no machine \"{0}\"", title));
    if (!found->second) {
        MachinePlan plan;
        ReadJson(Files::Read(PlanPath(shelf, title)).value_or(""), &plan, TypeOf<MachinePlan>());
        found->second = std::make_unique<Machine>(std::move(plan));
    }
    return *found->second;
}

const Machine& Machine::OfRow(const std::string& cookedFolder, const std::string& slotConfigId) {
    Shelf& shelf = ShelfOf(cookedFolder);
    if (const auto known = shelf.byRow.find(slotConfigId); known != shelf.byRow.end()) return *known->second;
    for (const auto& [title, machine] : shelf.byTitle)
        if (slotConfigId.starts_with(title) && OfTitle(cookedFolder, title).FindMode(slotConfigId))
            return *(shelf.byRow[slotConfigId] = machine.get());
    Throw(Format("No machine has the row \"{0}\"", slotConfigId));
}

List<std::string> Machine::Titles(const std::string& cookedFolder) {
    List<std::string> titles;
    for (const auto& [title, machine] : ShelfOf(cookedFolder).byTitle) titles.Add(title);
    return titles;
}

const ModePlan* Machine::FindMode(std::string_view nameOrId) const {
    const int at = plan.modes.FindIndex([&](const ModePlan& mode) { return mode.name == nameOrId || mode.id == nameOrId; });
    return at < 0 ? nullptr : &plan.modes[at];
}

const Outcome* Machine::FindOutcome(std::string_view name) const {
    for (const Outcome& outcome : plan.outcomes)
        if (outcome.name == name) return &outcome;
    return nullptr;
}

const Outcome& Machine::OutcomeNamed(std::string_view name) const {
    if (const Outcome* outcome = FindOutcome(name)) return *outcome;
    const auto names = plan.outcomes.Select([](const Outcome& outcome) { return outcome.name; });
    Throw(Format("{0} has no outcome \"{1}\", but {2}", plan.title, name, Text::Join(names, ", ")));
}

const RowTable& Machine::TableOf(const Type& rowType) const {
    const RowTable* derived = nullptr;
    for (const auto& [name, rows] : plan.tables.Members()) {
        const RowTable* table = RowTable::Find(name);
        if (table && &table->rowType == &rowType) return *table;
        for (const Fields* fields = table ? &table->rowType.fields() : nullptr; fields; fields = fields->base)
            if (fields == &rowType.fields()) derived = table;
    }
    if (derived) return *derived;
    Throw(Format("{0} has no table of {1}", plan.title, rowType.fields().className));
}

std::string Machine::Collected(const BetStates& states) const {
    for (const MachineHooks::Set& set : hooks)
        if (set.collected) return set.collected(*this, states);
    return {};
}

}
