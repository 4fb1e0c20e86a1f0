/*
 * Carries symbols between spins in `round.stuck`, a text of cells. `Settle` writes it from the
 * main window's face, and the next spin's `Prepare` turns it into wishes of the step. Both leave
 * modes without a sticky symbol alone.
 */
#include "backend/slots/Sticky.h"

namespace Com::Velquor::Server::Sticky {

void Prepare(Spin& spin) {
    const std::string& symbol = spin.mode.sticky.symbol;
    if (symbol.empty()) return;
    Step& step = spin.step;
    const int stuck = Rules::CellText::Read(spin.round.stuck).Count();
    // Comes before the return below, so that the first symbols can land too. With 3 stuck and
    // `stick` 2, the step asks for 5.
    if (step.stick) step.see.Set(symbol, stuck + *step.stick);
    if (stuck == 0) return;
    step.show.Set(symbol, spin.round.stuck + "&" + step.show.Get(symbol));
    // Drops the win that the step asks for: with wilds in place, the reels may be unable to lose or to win little.
    step.win = JsonValue();
}

void Settle(Spin& spin) {
    const StickyRules& rules = spin.mode.sticky;
    if (rules.symbol.empty()) return;
    RoundState& round = spin.round;
    const bool isFeature = !spin.IsInBaseGame(), goesOn = round.again || (isFeature && round.mode == spin.mode.name);
    // Needs the old `round.stuck`, which is overwritten below.
    const bool ends = !goesOn && (isFeature || !round.stuck.empty());
    const std::string cells = Rules::CellText::Write(spin.Main().face.CellsOf(spin.Symbol(rules.symbol)),
                                                     rules.held ? Rules::CellText::HeldCells : Rules::CellText::Positions);
    round.stuck = goesOn ? cells : "";
    spin.FieldAt(rules.field) = round.stuck;
    // Without a `lastField`, this replaces the empty text just written.
    if (ends) spin.FieldAt(rules.lastField.empty() ? rules.field : rules.lastField) = cells;
}

}
