// The machine pays the number that the digits on its pay line form. If there are only zeros, their reels are held, and each zero brings a
// respin.
#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "game/machines/classic/MintPress/MintPressSlotDataSTO.h"

namespace Com::Velquor::Server::MintPress {

namespace {

using Corvane::Backend::MintPressSlotDataSTO;

constexpr int Reels = 3, LineRow = 1;
constexpr std::string_view NumberPrefix = "MP_N";
constexpr const char* Seal = "MP_Seal";
constexpr const char* PrintedEntry = "MintPressPrinted";

// The respins of a round. `held` has an entry for each reel: the strip position at which the respins hold it, or nothing.
struct Respins {
    int awarded = 0, played = -1;
    List<std::optional<int>> held;

    FIELDS(Respins, void, awarded, played, held)
};

struct Line {
    List<std::string> ids;

    std::string DigitsOn(int col) const { return ids[col].starts_with(NumberPrefix) ? ids[col].substr(NumberPrefix.size()) : ""; }
    std::string Digits() const { return DigitsOn(0) + DigitsOn(1) + DigitsOn(2); }
    std::int64_t Number() const { return Parse::Long(Digits()).value_or(0); }
    int Respins() const { return Number() == 0 ? int(Digits().size()) : 0; }
};

Line LineAt(const Spin& spin, const List<int>& stops) {
    const Machine::Strips& strips = spin.machine.plan.reelSets[spin.mode.reelSet];
    Line line;
    for (int col = 0; col < Reels; ++col) line.ids.Add(spin.IdOf(strips[col][(stops[col] + LineRow) % strips[col].Count()]));
    return line;
}

// Whether the pay line shows what the step asks for. If the step's `own` is a text, such as "00", the line must have exactly these digits.
// Outside the respins, only such a step can bring a line whose digits are all zeros, as that starts respins.
bool Fulfils(const Spin& spin, const Line& line) {
    const Step& step = spin.step;
    if (line.ids.Contains(Seal) != !step.jackpot.empty()) return false;
    if (step.own.IsText()) return line.Digits() == step.own.AsText();
    if (line.Respins() > 0 && !spin.round.again) return false;
    const double times = double(line.Number()) / double(spin.machine.plan.minBets[0]);
    if (step.win.IsArray()) return times >= step.win[0].AsDouble() && times <= step.win[1].AsDouble();
    return step.win.IsNull() || step.win.AsBool() == (times > 0);
}

// Finds reel positions that win what the step asks for. `TurnReels` can't find them, as it uses the pay table: this machine pays any number
// that stands on its pay line, and the table has only a few examples.
void ChooseStops(Spin& spin) {
    constexpr int Tries = 50'000;
    const Machine::Strips& strips = spin.machine.plan.reelSets[spin.mode.reelSet];
    const Respins& respins = spin.Memory<Respins>();
    List<int> stops = List<int>::Filled(Reels, 0);
    for (int tries = 0; tries < Tries; ++tries) {
        for (int col = 0; col < Reels; ++col) {
            const bool isHeld = spin.round.again && respins.held[col];
            stops[col] = isHeld ? *respins.held[col] : spin.random.Index(strips[col].Count());
        }
        if (!Fulfils(spin, LineAt(spin, stops))) continue;
        static_cast<Wish&>(spin.step) = {.stops = stops};
        return;
    }
    Throw(Format("The press cannot print {0}", ToJson(spin.step)));
}

void PayNumber(Spin& spin, const Line& line) {
    spin.Main().pays.Clear();
    spin.record.MatchesWins = Saturate::Multiply(line.Number(), spin.round.multiplier);
    if (line.Number() == 0) return;

    const auto win = spin.Main().pays.Add(Create<SlotPayResultInfo>());
    auto& record = spin.Record<MintPressSlotDataSTO>();
    for (int col = 0; col < Reels; ++col) {
        const std::string digits = line.DigitsOn(col);
        const bool isLeadingZero = digits.starts_with('0') && win->WinningSymbolsIds.IsEmpty();
        if (record.WinningSymbolMap.Add(line.ids[col] == Seal || (!digits.empty() && !isLeadingZero)))
            win->WinningSymbolsIds.Add(line.ids[col]);
    }
    win->PayEntryVOId = PrintedEntry;
    win->LineVOId = spin.mode.pays.lines.First().id;
    win->MatchCount = Reels;
    win->Multiplier = 1;
    win->FinalPay = spin.record.MatchesWins;
    record.PayTableEntryReward = line.Number();
    record.PayTableEntryMatchSymbol = win->WinningSymbolsIds.First();
}

void CountRespins(Spin& spin, const Line& line) {
    auto& respins = spin.Memory<Respins>();
    if (!spin.round.again) {
        respins = {.awarded = line.Respins()};
        for (int col = 0; col < Reels; ++col)
            respins.held.Add(line.DigitsOn(col).empty() ? std::nullopt : std::optional(spin.Main().stops[col]));
    }
    ++respins.played;
    const int left = respins.awarded - respins.played;
    spin.step.again = left > 0;
    auto& record = spin.Record<MintPressSlotDataSTO>();
    record.IsRespin = spin.round.again;
    record.RemainingRespins = left;
    record.CurrentRespinCount = respins.played;
    for (const auto& stop : respins.held) record.RespinSymbolMap.Add(left == 0 || !stop);
}

void Settle(Spin& spin) {
    const Line line = LineAt(spin, spin.Main().stops);
    PayNumber(spin, line);
    CountRespins(spin, line);
}

const MachineHooks hooks("MintPress", {.prepare = ChooseStops, .settle = Settle});

}

}
