#include "game/machines/keeps/GoldSymbols.backend.h"
#include "game/machines/keeps/KingTouch/KingTouchSlotDataSTO.h"
#include "game/machines/keeps/PlayOrKeep.backend.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"

namespace Com::Velquor::Server::KingTouch {

namespace {

using Corvane::Backend::KingTouchSlotDataSTO;

constexpr int HandsInMeter = KingTouchSlotDataSTO::HandsInMeter;
constexpr std::string_view Gold = "_W";

bool IsTouched(const Spin& spin) { return spin.IsInFreeGame(); }

// How many hands, symbols that turn others to gold, the free game has collected before this spin.
int HandsBefore(const Spin& spin) { return spin.Memory<int>(); }

// How many hands the free game has collected after this spin if the reels show `face`.
int HandsWith(const Spin& spin, const Face& face) { return HandsBefore(spin) + face.CellsOf(spin.Symbol("KT_EFS")).Count(); }

// Raises the win that the step asks for by 30 % for each symbol that is golden, up to four. Golden symbols are wild, so with more of them
// the reels win more.
void RaiseWins(Spin& spin) {
    if (!IsTouched(spin) || !spin.step.win.IsArray()) return;
    for (JsonValue& end : spin.step.win.Items()) end = end.AsDouble() * (1 + 0.3 * std::min(HandsBefore(spin) / HandsInMeter, 4));
}

// Shows the symbols in gold that hands have turned to gold in earlier free spins. If the hands on this face turn another symbol that it
// shows, the client would show that one in gold too early. So this puts `KT_Hidden` in its place, for which the backend rejects the face.
void ShowTouched(const Spin& spin, Face& face) {
    ShowLevelWilds(spin, face);
    if (!IsTouched(spin)) return;
    ShowGold(spin, face, Gold, HandsBefore(spin) / HandsInMeter);
    Face touched = face;
    ShowGold(spin, touched, Gold, HandsWith(spin, face) / HandsInMeter);
    for (const Cell cell : face.Cells())
        if (touched[cell] != face[cell]) face[cell] = spin.Symbol("KT_Hidden");
}

void CollectHands(Spin& spin) {
    if (!IsTouched(spin)) return;
    const int before = HandsBefore(spin), hands = HandsWith(spin, spin.Main().face);
    auto& record = spin.Record<KingTouchSlotDataSTO>();
    List<std::string>& gold = record.CollectedSymbols;
    for (const auto& symbol : spin.evaluator.Rules().symbols)
        if (symbol.id.ends_with(Gold) && gold.Count() < hands / HandsInMeter) gold.Add(symbol.id.substr(0, symbol.id.size() - Gold.size()));
    spin.step.extraFree = (hands / HandsInMeter - before / HandsInMeter) * spin.Number("HandSpins");
    record.FreeGameExtraSpinSymbolCount = hands % HandsInMeter;
    record.CollectedEFS = spin.Memory<int>() = hands;
}

const MachineHooks meter("KingTouch", PlayOrKeep::HooksOf<KingTouchSlotDataSTO>());
const MachineHooks hooks("KingTouch", {.prepare = RaiseWins, .show = ShowTouched, .settle = CollectHands});

}

}
