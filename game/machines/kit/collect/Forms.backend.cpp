#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::Forms {

namespace {

bool WantsToSee(const Step& step, const std::string& id) {
    const JsonValue* wanted = step.see.Find(id);
    return wanted && *wanted != 0;
}

}

void Plant(Spin& spin, const List<Form>& forms) {
    const std::string& set = spin.step.reelSet.empty() ? spin.mode.reelSet : spin.step.reelSet;
    const auto strips = std::make_shared<Machine::Strips>(spin.machine.plan.reelSets[set]);
    const auto plant = [&](const Form& form, double chance) {
        const SymbolNumber placeholder = spin.Symbol(form.placeholder), planted = spin.Symbol(form.id);
        for (List<SymbolNumber>& strip : *strips)
            for (SymbolNumber& symbol : strip)
                if (symbol == placeholder && spin.random.Chance(chance)) symbol = planted;
    };
    for (const Form& form : forms)
        if (WantsToSee(spin.step, form.id)) plant(form, 1);
    for (const Form& form : forms)
        if (!WantsToSee(spin.step, form.placeholder)) plant(form, form.chance);
    spin.ownStrips = strips;
}

Ptr<TransferSymbolInfo> Transfer(const Spin& spin, Cell cell) {
    const Rules::SymbolRule& form = spin.evaluator.Symbol(spin.Main().face[cell]);
    return Create<TransferSymbolInfo>(TransferSymbolInfo{.Id = form.id,
                                                         .Location = Rules::CellText::Write({cell}),
                                                         .ResultIndex = spin.Main().IndexAt(cell),
                                                         .Multiplier = form.multiplier});
}

List<Cell> Planted(const Spin& spin) {
    const Window& window = spin.Main();
    const Machine::Strips& strips = spin.machine.plan.reelSets[window.reelSet];
    return window.face.Cells().Where([&](Cell cell) { return window.face[cell] != strips[cell.col][window.IndexAt(cell)]; });
}

List<Ptr<TransferSymbolInfo>> Transfers(const Spin& spin) {
    return Planted(spin).Select([&](Cell cell) { return Transfer(spin, cell); });
}

Tally Count(Spin& spin, int more) {
    int& count = spin.Memory<int>();
    const int before = count;
    return {before, count += more};
}

}
