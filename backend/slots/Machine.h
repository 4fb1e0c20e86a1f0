#pragma once
#include "backend/Registered.h"
#include "backend/slots/MachinePlanRecords.h"
#include "engine/core/Json.h"
#include "engine/core/RowTable.h"
#include "rules/slots/WinEvaluator.h"

#include <any>
#include <map>
#include <memory>
#include <vector>

// docs/backend.md explains the words that are used here: plan, mode, outcome, step, record, round, window and face.
namespace Com::Velquor::Server {

class Machine;
class Spin;
struct BetStates;

// The rules of a machine that its data can't express, as a static object in <Title>.backend.cpp. They also hold for the machines that are
// based on it, whose own hooks run after them.
struct MachineHooks : Registered<MachineHooks> {
    struct Set {
        // Runs before the reels turn. It may change `spin.step`, which says what this spin is to bring, the record's fields and the round.
        void (*prepare)(Spin&) = nullptr;
        // Changes the symbols that a window shows, for instance by expanding wilds. It must not draw random numbers, as it is called for
        // every face that the backend tries. To reject a face, it can put a symbol there that the mode forbids (`ModePlan::most` is 0).
        void (*show)(const Spin&, Rules::Face&) = nullptr;
        // Runs when the faces and their wins are known. It may add wins, pay coins, and award further spins by changing `spin.step`.
        void (*settle)(Spin&) = nullptr;
        // Returns what a face wins in all. Needed only if `settle` multiplies wins: if a spin must win a certain amount, the backend uses
        // this to find a face that does.
        std::int64_t (*worth)(const Spin&, const Rules::Face&) = nullptr;
        // Runs last, and may change the fields of every record, including the first one that the player gets at the machine.
        void (*describe)(Spin&) = nullptr;
        // Returns the name of the feature for which the player has collected enough, or an empty text. The client starts this feature by a
        // spin of the base game with the name as its parameter. Such a spin costs nothing.
        std::string (*collected)(const Machine&, const BetStates&) = nullptr;
    };
    MachineHooks(const char* title, Set set) : title(title), set(set) {}

    std::string_view title;
    Set set;
};

// A slot machine: the plan that the cook has written for it, and its hooks.
class Machine {
public:
    using Strips = List<List<Rules::SymbolNumber>>;

    explicit Machine(MachinePlan plan);
    // `OfTitle` and `OfRow` load a machine's plan when it is first needed, and throw if there is no such machine.
    static const Machine& OfTitle(const std::string& cookedFolder, const std::string& title);
    static const Machine& OfRow(const std::string& cookedFolder, const std::string& slotConfigId);
    static List<std::string> Titles(const std::string& cookedFolder);

    // Finds a mode by its name, such as "Free", or by its SlotConfigId. Null if there is none.
    const ModePlan* FindMode(std::string_view nameOrId) const;
    const Rules::WinEvaluator& Evaluator(const ModePlan& mode) const { return *evaluators[&mode - plan.modes.data()]; }
    // For an unknown name, `FindOutcome` returns null and `OutcomeNamed` throws.
    const Outcome* FindOutcome(std::string_view name) const;
    const Outcome& OutcomeNamed(std::string_view name) const;
    // Returns the name of a feature that the player can start now, as he has collected enough symbols for it, or an empty text. The
    // machine's hook `collected` decides that.
    std::string Collected(const BetStates& states) const;
    // The rows of one of the machine's tables, by id. `Row` is the class of its rows, or a base of that class.
    template <class Row> const Dictionary<std::string, Ptr<Row>>& Rows() const {
        using Table = Dictionary<std::string, Ptr<Row>>;
        std::any& cached = tables[&TypeOf<Row>()];
        if (!cached.has_value()) {
            const Type& type = TypeOf<Row>();
            const RowTable& declared = TableOf(type);
            Table table;
            for (const auto& [id, json] : plan.tables[declared.name].Members()) {
                Ptr<Row> row;
                ReadJsonValue(json, &row, TypeOf<Ptr<Row>>(), {{&type, &declared.rowType}});
                row->SetVOId(id);
                table.Set(id, row);
            }
            cached = std::move(table);
        }
        return *std::any_cast<Table>(&cached);
    }

    const MachinePlan plan;
    const List<MachineHooks::Set> hooks;
    // The symbols that win a jackpot if one of them fills a line.
    const List<std::string> jackpotSymbols;

private:
    const RowTable& TableOf(const Type& rowType) const;

    mutable std::map<const Type*, std::any> tables;
    std::vector<std::unique_ptr<Rules::WinEvaluator>> evaluators;
};

}
