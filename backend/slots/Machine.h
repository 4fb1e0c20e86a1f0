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

namespace Com::Velquor::Server {

class Machine;
class Spin;
struct BetStates;

// The sums of one title and its siblings, as a static object in <Title>.backend.cpp. A sibling's own hooks run after its base's.
struct MachineHooks : Registered<MachineHooks> {
    struct Set {
        // The step is chosen and the reels have not turned: may change the step, the fields and the session.
        void (*prepare)(Spin&) = nullptr;
        // Changes each face that is tried, as expanding wilds do. It must not draw random numbers.
        void (*show)(const Spin&, Rules::Face&) = nullptr;
        // The faces and their wins are known: may add wins and pay, and award spins through the step.
        void (*settle)(Spin&) = nullptr;
        // The wins of a face as `settle` will multiply them. The least win of a spin reckons with that.
        std::int64_t (*worth)(const Spin&, const Rules::Face&) = nullptr;
        // Has the last word on the fields of every record, the new game's too.
        void (*describe)(Spin&) = nullptr;
        // What the player has collected for: a spin of the base game that names it costs nothing, and `prepare` starts the feature.
        std::string (*collected)(const Machine&, const BetStates&) = nullptr;
    };
    MachineHooks(const char* title, Set set) : title(title), set(set) {}

    std::string_view title;
    Set set;
};

// A cooked machine, ready to be played.
class Machine {
public:
    using Strips = List<List<Rules::SymbolNumber>>;

    explicit Machine(MachinePlan plan);
    // These read a plan when it is first needed, and throw when there is none.
    static const Machine& OfTitle(const std::string& cookedFolder, const std::string& title);
    static const Machine& OfRow(const std::string& cookedFolder, const std::string& slotConfigId);
    static List<std::string> Titles(const std::string& cookedFolder);

    // Finds a mode by its name or the id of its row; null for an unknown one.
    const ModePlan* FindMode(std::string_view nameOrId) const;
    const Rules::WinEvaluator& Evaluator(const ModePlan& mode) const { return *evaluators[&mode - plan.modes.data()]; }
    // The first is null for an unknown name, the second throws.
    const Outcome* FindOutcome(std::string_view name) const;
    const Outcome& OutcomeNamed(std::string_view name) const;
    // What the next spin may name to be free; empty for nothing.
    std::string Collected(const BetStates& states) const;
    // The rows of the table whose rows are of that class or derived from it.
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
    // The symbols of which a full line wins a jackpot.
    const List<std::string> jackpotSymbols;

private:
    const RowTable& TableOf(const Type& rowType) const;

    mutable std::map<const Type*, std::any> tables;
    std::vector<std::unique_ptr<Rules::WinEvaluator>> evaluators;
};

}
