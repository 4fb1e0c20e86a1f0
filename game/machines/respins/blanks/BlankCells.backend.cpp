#include "game/machines/respins/blanks/BlankCells.backend.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::BlankCells {

void Replace(Spin& spin) {
    constexpr int FaceTries = 50;
    const auto replacements = Text::Split(spin.Setting("ReplacementSymbolsIds"), '&');
    const SymbolNumber held = spin.Symbol(spin.machine.plan.respins.symbol);
    Face& face = spin.Main().face;
    for (int tries = 0; tries == 0 || (tries < FaceTries && !spin.evaluator.Wins(face).IsEmpty()); ++tries)
        for (const Cell cell : face.Cells())
            if (face[cell] != held) face[cell] = spin.Symbol(spin.random.Pick(replacements));
}

}
