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

// The round remembers all hands of its free game.
int HandsBefore(const Spin& spin) { return spin.Memory<int>(); }

// Counts each hand on the reels, as no reel shows two.
int HandsWith(const Spin& spin, const Face& face) { return HandsBefore(spin) + face.CellsOf(spin.Symbol("KT_EFS")).Count(); }

// The more is gold, the more a win is worth.
void RaiseWins(Spin& spin) {
    if (!IsTouched(spin) || !spin.step.win.IsArray()) return;
    for (JsonValue& end : spin.step.win.Items()) end = end.AsDouble() * (1 + 0.3 * std::min(HandsBefore(spin) / HandsInMeter, 4));
}

// Shows what the hands have touched before this spin as gold. `KT_Hidden` rules out a face with symbols that its own hands will turn, as
// these would be gold before the touch.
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
