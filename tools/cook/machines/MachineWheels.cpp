// Makes a wedge's row from its prize, so that a wheel cannot promise another thing than the backend pays.
#include "engine/core/Json.h"
#include "engine/core/text/Format.h"
#include "tools/cook/machines/MachineRows.h"

#include <cctype>

namespace Com::Velquor::Cook {

namespace {

// Returns what the prize of a wedge brings, such as its "pay". In the machine's file, "columns" names the field of the wedge's row for each
// of these values.
JsonValue FactsOf(const Server::Step& prize, int index, double angle, std::int64_t minBet) {
    JsonValue facts = JsonValue::Object({{"index", index}, {"angle", angle}, {"pays", prize.pay > 0}});
    if (prize.pay > 0) facts.Set("pay", prize.pay), facts.Set("credits", std::int64_t(std::llround(prize.pay * double(minBet))));
    if (prize.free > 0) facts.Set("free", prize.free);
    if (prize.multiplier > 1) facts.Set("multiplier", prize.multiplier);
    if (!prize.jackpot.empty()) facts.Set("jackpot", prize.jackpot);
    return facts;
}

// Allows the keys "wheels" and "pick" in a machine file. They aren't cooked here, but together with the machine's outcomes.
const MachineCourse wheelKeys([](Kitchen&, const MachineFile&) {}, {"wheels", "pick"});

}

void CookWheels(const MachineRows& rows, Server::MachinePlan& plan, const std::function<Server::Step(const JsonValue&)>& readPrize) {
    for (const auto& [name, wheel] : rows.machine.json["wheels"].Members()) {
        AllowKeys(wheel, {"table", "field", "isList", "idPrefix", "firstIndex", "columns", "row", "wedges"});
        AllowKeys(wheel["columns"], {"index", "angle", "pays", "pay", "credits", "free", "multiplier", "jackpot"});
        const int count = wheel["wedges"].Count();
        if (count == 0 || !wheel.Contains("table") || !wheel.Contains("field"))
            wheel.Fail("a wheel has a \"table\", a \"field\" and \"wedges\"");
        const std::string idPrefix = wheel.Contains("idPrefix") ? wheel["idPrefix"].AsText() : plan.title + name;
        const int firstIndex = wheel.Contains("firstIndex") ? wheel["firstIndex"].AsInt() : 0;

        List<Server::WedgePlan> made;
        for (int place = 0; place < count; ++place) {
            const JsonValue& json = wheel["wedges"][place];
            Server::WedgePlan wedge{.id = idPrefix + ToText(firstIndex + place),
                                    .names = {name, Format("{0}.{1}", name, place)},
                                    .field = wheel["field"].AsText(),
                                    .isList = wheel["isList"] == true};
            JsonValue prize = json, row = wheel.Contains("row") ? wheel["row"] : JsonValue::Object();
            for (const auto& [key, value] : json.Members()) {
                if (key == "weight") wedge.weight = value.AsDouble(), prize.Remove(key);
                else if (std::isupper(static_cast<unsigned char>(key[0]))) row.Set(key, value), prize.Remove(key);
                else wedge.names.Add(name + "." + key);
                if (row.Contains(key) && value.IsText()) wedge.names.Add(name + "." + value.AsText());
            }
            if (wedge.weight <= 0) json.Fail("every wedge that is shown can be won");
            AllowKeys(prize, {"pay", "free", "multiplier", "jackpot", "set", "keep", "wheel"});
            wedge.prize = readPrize(prize);

            const JsonValue facts = FactsOf(wedge.prize, firstIndex + place, 360.0 * place / count, plan.minBets.First());
            for (const auto& [fact, column] : wheel["columns"].Members())
                if (facts.Contains(fact)) row.Set(column.AsText(), facts[fact]);
            const std::string& table = wheel["table"].AsText();
            rows.Add(table, wedge.id, plan.tables.Ensure(table).Set(wedge.id, row));
            made.Add(wedge);
        }
        plan.wedges.AddRange(made);
    }
}

}
