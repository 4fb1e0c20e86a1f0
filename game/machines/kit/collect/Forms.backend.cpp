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

JsonValue Transfer(const Spin& spin, Cell cell) {
    const Rules::SymbolRule& form = spin.evaluator.Symbol(spin.Main().face[cell]);
    return JsonValue::Object({{"Id", form.id},
                              {"Location", Rules::CellText::Write({cell})},
                              {"Col", cell.col},
                              {"Row", cell.row},
                              {"ResultIndex", spin.Main().IndexAt(cell)},
                              {"Multiplier", form.multiplier}});
}

void ListTransfers(Spin& spin, std::string_view field) {
    const Window& window = spin.Main();
    const Machine::Strips& strips = spin.machine.plan.reelSets[window.reelSet];
    JsonValue& transfers = spin.fields.Set(field, JsonValue::Array());
    for (const Cell cell : window.face.Cells())
        if (window.face[cell] != strips[cell.col][window.IndexAt(cell)]) transfers.Add(Transfer(spin, cell));
}

Tally Count(Spin& spin, int more) {
    const int before = spin.round.memory.IsNull() ? 0 : spin.round.memory.AsInt();
    spin.round.memory = before + more;
    return {before, before + more};
}

}
