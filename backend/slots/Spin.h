#pragma once
#include "backend/slots/Machine.h"
#include "backend/slots/SlotSession.h"
#include "engine/core/Json.h"
#include "engine/core/values/Random.h"
#include "game/casino/services/BaseSlotDataSTO.h"

#include <functional>

namespace Com::Velquor::Server {

using Corvane::Backend::BaseSlotDataSTO;
using Corvane::Backend::SlotPayResultInfo;
using Rules::Cell;
using Rules::Face;
using Rules::SymbolNumber;
using Pays = List<Ptr<SlotPayResultInfo>>;

// One set of reels.
struct Window {
    std::string reelSet;
    const Machine::Strips* strips = nullptr;
    List<int> stops;
    Face face; // as shown
    Pays pays;

    int IndexAt(Cell cell) const { return (stops[cell.col] + cell.row) % (*strips)[cell.col].Count(); }
};

// One record in the making: a spin's, a purchase's or a new game's.
class Spin {
public:
    enum class Kind { NewGame, Ordinary, Respin, Purchase };

    Spin(Kind kind, const Machine& machine, const ModePlan& mode, Round& round, BetStates& states, Random& random);

    std::int64_t Bet() const;
    std::int64_t TimesBet(double times) const { return Saturate::RoundToLong(times * double(Bet())); }
    SymbolNumber Symbol(std::string_view id) const { return evaluator.NumberOf(id); }
    const std::string& IdOf(SymbolNumber symbol) const { return evaluator.Symbol(symbol).id; }
    // What finds the wins of this spin.
    const Rules::WinEvaluator& Payer() const { return ownEvaluator ? *ownEvaluator : evaluator; }
    Window& Main() { return windows.First(); }
    const Window& Main() const { return windows.First(); }
    // One of the machine file's own numbers, or all of a list or group.
    template <class T = int> T Number(std::string_view name) const {
        T number{};
        ReadContent(machine.plan.numbers[name], number);
        return number;
    }
    // A setting of the machine that lists whole numbers.
    List<int> NumbersIn(std::string_view setting) const;
    // The entry of this bet, made when it is missing.
    JsonValue& State();

    // The wins of any face at this bet. They count in MatchesWins from now on, so the record must list them somewhere.
    Pays Award(const Face& face);
    // Multiplies each win of the main window by what its cells are worth.
    void MultiplyWins(const std::function<std::int64_t(const Rules::Win&)>& factorOf);
    // As TotalAdditionalPay.
    void Pay(std::int64_t coins) { record.TotalAdditionalPay = Saturate::Add(record.TotalAdditionalPay, coins); }
    // Pays its seed; what its pool has gathered is added when the spin is settled.
    void WinJackpot(const std::string& type);

    // Settles each "oneOf", and with a face each formula.
    void Resolve(JsonValue& value) const;
    // Gives the field a value unless a step or hook has.
    void Suggest(std::string_view field, JsonValue value);
    // By a path such as "StateMap.MCState"; made when it is missing.
    JsonValue& FieldAt(std::string_view path);
    void RunHooks(void (*MachineHooks::Set::*hook)(Spin&));
    JsonValue ToJsonValue() const;

    const Kind kind;
    const Machine& machine;
    const ModePlan& mode;
    const Rules::WinEvaluator& evaluator;
    Round& round;
    BetStates& states;
    Random& random;

    int option = -1;       // of a purchase
    std::string parameter; // the request's additional one
    std::int64_t cost = 0;
    Step step;
    std::optional<int> extraWindows;                   // a hook may open fewer than the mode has
    std::shared_ptr<const Machine::Strips> ownStrips;  // a hook may put them together for the main window, as its client does
    const Rules::WinEvaluator* ownEvaluator = nullptr; // a hook may have the lines of another mode pay
    bool isAsWished = true;                            // false when the strips could not show the step
    List<Window> windows;                              // the main one first
    List<std::string> jackpotsWon;                     // their rows; the record names only the last
    BaseSlotDataSTO record;
    JsonValue fields; // the machine's own; they win over the record's

private:
    JsonValue Calculate(const std::string& formula) const;
};

}
