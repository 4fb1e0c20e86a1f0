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

// One set of reels, with what it shows and wins.
struct Window {
    std::string reelSet;
    const Machine::Strips* strips = nullptr;
    List<int> stops;
    Face face; // the symbols that it shows: those of the strips, of which a hook or the step can change some
    Pays pays;

    int IndexAt(Cell cell) const { return (stops[cell.col] + cell.row) % (*strips)[cell.col].Count(); }
};

// The level of the bet with this multiplier: its number in the list of bets that the lobby room `lobbyType` offers.
int BetLevelIn(std::string_view lobbyType, const MachinePlan& machine, std::int64_t multiplier);

// One spin, purchase or new game while it is played, and the record (the reply's JSON) that tells the client about it.
class Spin {
public:
    enum class Kind { NewGame, Ordinary, Respin, Purchase };

    Spin(Kind kind, std::string_view lobbyType, const Machine& machine, const ModePlan& mode, RoundState& round, BetStates& states,
         Random& random);

    // True for spins of the base game, and for the respins that these have won.
    bool IsInBaseGame() const { return mode.name.empty(); }
    bool IsInFreeGame() const { return mode.name == "Free"; }

    // Whether the free or bonus game ends with this spin. It goes on if the spin wins further free or bonus spins. A hook may call
    // `MakeLast` to end the game early.
    bool IsLast() const { return isCounted && round.spinsLeft == 1 && step.extraFree + step.extraBonus == 0; }
    void MakeLast() {
        round.spinsLeft = 1;
        step.extraFree = step.extraBonus = 0;
    }

    bool IsForChips() const { return record.IsFromCIVT; }
    bool IsInBattle() const { return record.LobbyType == NameOf(Corvane::LobbyTypeEnum::Battle); }
    bool IsForCoins() const { return !IsForChips() && !IsInBattle(); }
    int BetLevel() const { return BetLevelIn(record.LobbyType, machine.plan, round.multiplier); }

    std::int64_t Bet() const;
    std::int64_t TimesBet(double times) const { return Saturate::RoundToLong(times * double(Bet())); }
    SymbolNumber Symbol(std::string_view id) const { return evaluator.NumberOf(id); }
    const std::string& IdOf(SymbolNumber symbol) const { return evaluator.Symbol(symbol).id; }
    const Rules::WinEvaluator& Payer() const { return ownEvaluator ? *ownEvaluator : evaluator; }
    Window& Main() { return windows.First(); }
    const Window& Main() const { return windows.First(); }
    // One of the machine file's `numbers`. T may also be a class for a list or a group of them.
    template <class T = int> T Number(std::string_view name) const {
        T number{};
        ReadContent(machine.plan.numbers[name], number);
        return number;
    }
    // One of the machine's settings, by its key without the title. `NumbersIn` reads one that lists whole numbers.
    const std::string& Setting(std::string_view name) const { return machine.plan.settings[name]; }
    List<int> NumbersIn(std::string_view setting) const;

    // The functions below let hooks read and change JSON as a class T, whose fields have the names that the machine's data and the client
    // use.
    //
    // `Record` has the fields that the client gets only from this machine. If T also has a field of the member `record`, the client gets
    // the value that a hook sets in T.
    template <class T> T& Record() { return records.Change<T>(fields); }
    template <class T> const T& Record() const { return records.Read<T>(fields); }
    // The fields that every record gets until the feature ends. What the hook `prepare` changes here is already in this spin's record. What
    // later hooks change is only in the records of the following spins.
    template <class T> T& Kept() { return records.Change<T>(round.kept); }
    template <class T> const T& Kept() const { return records.Read<T>(round.kept); }
    // The previous record of the round. The round's first spin gets one with default values.
    template <class T> const T& Last() const { return records.Read<T>(*previous); }
    // What only the backend remembers, until the round is over.
    template <class T> T& Memory() { return records.Change<T>(round.memory); }
    template <class T> const T& Memory() const { return records.Read<T>(round.memory); }
    // The player's progress at this bet, such as a meter; created if it is missing.
    template <class T> T& State() { return records.Change<T>(StateEntry()); }
    template <class T> const T& State() const { return records.Read<T>(StateEntry()); }
    // The player's progress that doesn't depend on his bet.
    template <class T> T& Shared() { return records.Change<T>(states.shared); }
    // The player's progress at every bet that he has played: what `State` returns for each of them.
    template <class T> List<T*> States() {
        List<T*> all;
        for (JsonValue& entry : states.entries) all.Add(&records.Change<T>(entry));
        return all;
    }
    // The `own` of this spin's step: wishes that only this machine's hooks understand. T's default values if it is no object.
    template <class T> T Own() const {
        T own;
        if (step.own.IsObject()) ReadContent(step.own, own);
        return own;
    }
    // Sets `field`, a member of a record that one of the functions above has returned, and makes sure that the client gets this value. A
    // plain assignment is left out if the field had the value before, such as 0, and the backend may then send another one.
    template <class V> void Insist(V& field, const V& value) {
        field = value;
        records.Insist(&field);
    }
    // The rows of one of the machine's tables by their ids, in the table's order.
    template <class Row> const Dictionary<std::string, Ptr<Row>>& Rows() const { return machine.Rows<Row>(); }
    // Picks a random row of one of the machine's tables. `weightOf` is a member of Row or a function. Null if no row has a weight.
    template <class Row, class Weight> const Row* Draw(Weight weightOf) const {
        WeightedDraw draw(random);
        const Row* drawn = nullptr;
        for (const auto& [id, row] : Rows<Row>())
            if (draw.Takes(double(std::invoke(weightOf, *row)))) drawn = row.Get();
        return drawn;
    }

    // `Record`, `Kept` and `State` as JSON, for code that gets the names of the fields from data.
    JsonValue& Fields() { return records.ByName(fields); }
    JsonValue& Kept() { return records.ByName(round.kept); }
    JsonValue& State() { return records.ByName(StateEntry()); }

    // Returns what a face wins at this bet, and adds the coins to the record's MatchesWins. The caller must list the wins in the record.
    Pays Award(const Face& face);
    // Multiplies each win of the main window by `factorOf(win)`.
    void MultiplyWins(const std::function<std::int64_t(const Rules::Win&)>& factorOf);
    // Pays coins besides the wins on the reels: adds them to the record's TotalAdditionalPay. `jackpot` names the jackpot that they are, if
    // it is one to which bets add nothing.
    void Pay(std::int64_t coins, std::string_view jackpot = {});
    // Pays the coins that the jackpot starts with, multiplied by `factor`. What bets have added to its pool is paid on top, by a SpinHook's
    // `settle`.
    void WinJackpot(const std::string& type, std::int64_t factor = 1);

    // Replaces each "oneOf" by a random one of its values, and each formula, such as "=bet(2.5)", by its result. Before the reels have
    // turned, formulas stay as they are, because some depend on what the reels show.
    void Resolve(JsonValue& value) const;
    // Sets the field, unless a step or a hook has already set it.
    void Suggest(std::string_view field, JsonValue value);
    // Finds a field by a path such as "StateMap.MCState", and creates it if it is missing.
    JsonValue& FieldAt(std::string_view path);
    // Writes the player's progress, such as the meters that he has at each bet, into the record.
    void TellStates();
    void RunHooks(void (*MachineHooks::Set::*hook)(Spin&));
    JsonValue ToJsonValue() const;

    const Kind kind;
    const Machine& machine;
    const ModePlan& mode;
    const Rules::WinEvaluator& evaluator;
    RoundState& round;
    const bool isCounted; // whether this uses up one of the free or bonus spins; a respin doesn't
    // The player has bought that all wins on the reels count so many times (`MachinePlan::buyTimes`); 1 if he hasn't. A step's `win` leaves
    // it out, and hooks multiply what they pay besides.
    const std::int64_t boughtTimes;
    BetStates& states;
    Random& random;

    static constexpr const char* BoughtTimesField = "HyperBonusMultiplier"; // in `Kept`
    static inline const JsonValue NoRecord;
    const JsonValue* previous = &NoRecord;
    int option = -1;       // the index of what a purchase buys, in the machine's `buy`
    std::string parameter; // what the player has chosen for this spin, such as cells that he has picked; usually empty
    std::int64_t cost = 0;
    Step step;
    std::optional<int> extraWindows;                   // how many windows besides the main one, if a hook wants fewer than the mode has
    std::shared_ptr<const Machine::Strips> ownStrips;  // a hook's own strips for the main window; the client composes the same ones
    const Rules::WinEvaluator* ownEvaluator = nullptr; // a hook may set the evaluator of another mode, whose lines then pay
    bool isAsWished = true;                            // false if the strips can't show what the step asks for
    List<Window> windows;                              // the sets of reels, the main one first
    // the ids of the rows of all jackpots that were won; `record` names only the last one
    List<std::string> jackpotsWon;
    List<std::int64_t> fixedJackpots; // the coins of each jackpot that `Pay` has paid
    BaseSlotDataSTO record;
    JsonValue fields; // what the function `Record` reads and writes

private:
    JsonValue& StateEntry() const;
    JsonValue Calculate(const std::string& formula) const;

    mutable OpenRecords records;
};

}
