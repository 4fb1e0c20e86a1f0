#pragma once
#include "backend/slots/Machine.h"
#include "backend/slots/OpenRecords.h"
#include "backend/slots/SlotSession.h"
#include "engine/core/Json.h"
#include "engine/core/values/WeightedDraw.h"
#include "game/GameModeEnum.h"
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

// On the ladder of that room.
int BetLevelIn(std::string_view lobbyType, const MachinePlan& machine, std::int64_t multiplier);

// One record in the making: a spin's, a purchase's or a new game's.
class Spin {
public:
    enum class Kind { NewGame, Ordinary, Respin, Purchase };

    Spin(Kind kind, const Machine& machine, const ModePlan& mode, RoundState& round, BetStates& states, Random& random);

    // Also true of the respins that such a spin has won.
    bool IsInBaseGame() const { return mode.name.empty(); }
    bool IsInFreeGame() const { return mode.name == "Free"; }

    // Whether its free or bonus game ends with it, unless it wins more spins yet. A hook may end the game early.
    bool IsLast() const { return isCounted && round.spinsLeft == 1 && step.extraFree + step.extraBonus == 0; }
    void MakeLast() {
        round.spinsLeft = 1;
        step.extraFree = step.extraBonus = 0;
    }

    // What pays for it, and gets its win.
    bool IsForChips() const { return record.IsFromCIVT; }
    bool IsInBattle() const { return record.LobbyType == NameOf(Corvane::LobbyTypeEnum::Battle); }
    bool IsForCoins() const { return !IsForChips() && !IsInBattle(); }
    int BetLevel() const { return BetLevelIn(record.LobbyType, machine.plan, round.multiplier); }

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
    // One of its settings, without the title in front, and one that lists whole numbers.
    const std::string& Setting(std::string_view name) const { return machine.plan.settings[name]; }
    List<int> NumbersIn(std::string_view setting) const;

    // What hooks read and write, each as a class with the fields that the data and the client know by name.
    // The record as the machine's own class. The fields that every record has are in `record`, and only those that are set here win over
    // it.
    template <class T> T& Record() { return records.Change<T>(fields); }
    template <class T> const T& Record() const { return records.Read<T>(fields); }
    // Fields that all records have until the feature ends: from the next record on, or from this one if `prepare` sets them.
    template <class T> T& Kept() { return records.Change<T>(round.kept); }
    template <class T> const T& Kept() const { return records.Read<T>(round.kept); }
    // The round's record before this one. To its first spin it looks like a new one.
    template <class T> const T& Last() const { return records.Read<T>(*previous); }
    // What only the backend remembers, until the round is over.
    template <class T> T& Memory() { return records.Change<T>(round.memory); }
    template <class T> const T& Memory() const { return records.Read<T>(round.memory); }
    // The entry of this bet, made when it is missing.
    template <class T> T& State() { return records.Change<T>(StateEntry()); }
    template <class T> const T& State() const { return records.Read<T>(StateEntry()); }
    // What is kept beside them for all bets.
    template <class T> T& Shared() { return records.Change<T>(states.shared); }
    // The entries of all bets that have been played.
    template <class T> List<T*> States() {
        List<T*> all;
        for (JsonValue& entry : states.entries) all.Add(&records.Change<T>(entry));
        return all;
    }
    // What an outcome's `own` asks for, where it is an object.
    template <class T> T Own() const {
        T own;
        if (step.own.IsObject()) ReadContent(step.own, own);
        return own;
    }
    // Like an assignment to a field of one of these. Only for a value that the class starts with, where the data would say another one.
    template <class V> void Insist(V& field, const V& value) {
        field = value;
        records.Insist(&field);
    }
    // The rows of one of the machine's tables, by id in their order.
    template <class Row> const Dictionary<std::string, Ptr<Row>>& Rows() const { return machine.Rows<Row>(); }
    // One of them, by a weight that is a field or calculated; null when none has any.
    template <class Row, class Weight> const Row* Draw(Weight weightOf) const {
        WeightedDraw draw(random);
        const Row* drawn = nullptr;
        for (const auto& [id, row] : Rows<Row>())
            if (draw.Takes(double(std::invoke(weightOf, *row)))) drawn = row.Get();
        return drawn;
    }

    // The same by name, for the data.
    JsonValue& Fields() { return records.ByName(fields); }
    JsonValue& Kept() { return records.ByName(round.kept); }
    JsonValue& State() { return records.ByName(StateEntry()); }

    // The wins of any face at this bet. They count in MatchesWins from now on, so the record must list them somewhere.
    Pays Award(const Face& face);
    // Multiplies each win of the main window by what its cells are worth.
    void MultiplyWins(const std::function<std::int64_t(const Rules::Win&)>& factorOf);
    // Adds to TotalAdditionalPay.
    void Pay(std::int64_t coins) { record.TotalAdditionalPay = Saturate::Add(record.TotalAdditionalPay, coins); }
    // Pays its seed; what its pool has gathered is added when the spin is settled.
    void WinJackpot(const std::string& type);

    // Settles each "oneOf", and with a face each formula.
    void Resolve(JsonValue& value) const;
    // Gives the field a value unless a step or hook has.
    void Suggest(std::string_view field, JsonValue value);
    // Finds a field by a path such as "StateMap.MCState", and makes it when it is missing.
    JsonValue& FieldAt(std::string_view path);
    // Lists the entries of all bets in the record, as they are now.
    void TellStates();
    void RunHooks(void (*MachineHooks::Set::*hook)(Spin&));
    JsonValue ToJsonValue() const;

    const Kind kind;
    const Machine& machine;
    const ModePlan& mode;
    const Rules::WinEvaluator& evaluator;
    RoundState& round;
    const bool isCounted; // among the spins of a free or bonus game, unlike the respins in between
    BetStates& states;
    Random& random;

    static inline const JsonValue NoRecord;
    const JsonValue* previous = &NoRecord;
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
    JsonValue fields; // the machine's own, which win over the record's; a hook goes through Record

private:
    JsonValue& StateEntry() const;
    JsonValue Calculate(const std::string& formula) const;

    mutable OpenRecords records;
};

}
