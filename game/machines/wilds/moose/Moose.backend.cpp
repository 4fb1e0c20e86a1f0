#include "game/machines/wilds/moose/Moose.backend.h"

namespace Com::Velquor::Server::Moose {

namespace {

bool WantsToSee(const Step& step, const std::string& id) {
    const JsonValue* wanted = step.see.Find(id);
    return wanted && *wanted != 0;
}

}

void PlantForms(Spin& spin, const List<Form>& forms) {
    const auto strips = std::make_shared<Machine::Strips>(spin.machine.plan.reelSets[spin.mode.reelSet]);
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

List<Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance) {
    const auto& settings = spin.machine.plan.settings;
    const std::string& wild = settings["WildMultiplierPrefix"];
    return {{wild, wild + "3", multiplierChance / 3},
            {wild, wild + "2", multiplierChance},
            {settings["MooseSymbolId"], settings["MooseGoldSymbolId"], goldChance}};
}

void ListTransfers(Spin& spin) {
    const Window& window = spin.Main();
    const Machine::Strips& strips = spin.machine.plan.reelSets[window.reelSet];
    JsonValue& transfers = spin.fields.Set("TransferSymbolsInfo", JsonValue::Array());
    for (const Cell cell : window.face.Cells()) {
        const int index = window.IndexAt(cell);
        if (window.face[cell] == strips[cell.col][index]) continue;
        const Rules::SymbolRule& form = spin.evaluator.Symbol(window.face[cell]);
        transfers.Add(JsonValue::Object(
            {{"Id", form.id}, {"Location", Rules::CellText::Write({cell})}, {"ResultIndex", index}, {"Multiplier", form.multiplier}}));
    }
}

Tally Count(Spin& spin, int more) {
    const int before = spin.round.memory.IsNull() ? 0 : spin.round.memory.AsInt();
    spin.round.memory = before + more;
    return {before, before + more};
}

Tally CountGolden(Spin& spin) {
    const Tally tally = Count(spin, spin.Main().face.Count(spin.Symbol(spin.machine.plan.settings["MooseGoldSymbolId"])));
    spin.fields.Set("NumberOfGoldenSymbols", tally.after);
    return tally;
}

}
