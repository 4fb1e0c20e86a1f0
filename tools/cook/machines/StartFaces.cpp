#include "engine/core/Json.h"
#include "engine/core/files/Digest.h"
#include "engine/core/values/Random.h"
#include "tools/cook/machines/MachineRows.h"
#include "tools/cook/machines/Strips.h"

namespace Com::Velquor::Cook {

namespace {

using Stops = List<int>;
using Sets = List<List<Strip>>;

constexpr int FaceCount = 8, MaxTries = 4000;

// Returns the positions at which the reel shows no symbol that could start a feature. Each of the `sets` has a strip for this reel, and
// that must be true of all these strips. If there are no such positions, returns all.
Stops CalmStops(const MachineFile& machine, const Sets& sets, int reel) {
    const auto isCalm = [&](int stop, const Strip& strip) {
        for (int row = 0; row < machine.modes[0].rows[reel]; ++row)
            if (IsPromise(machine, strip[(stop + row) % strip.Count()])) return false;
        return true;
    };
    Stops all;
    for (int stop = 0; stop < sets[0][reel].Count(); ++stop) all.Add(stop);
    const Stops calm = all.Where([&](int stop) { return sets.All([&](const List<Strip>& strips) { return isCalm(stop, strips[reel]); }); });
    return calm.IsEmpty() ? all : calm;
}

// Placeholders are symbols on the strips for which a spin shows others. Returns the reel sets and, for each symbol that may show in place
// of a placeholder, copies of the sets with that symbol.
Sets AsShown(const MachineFile& machine, Sets sets) {
    const auto numberOf = [&](const JsonValue& name) { return Rules::SymbolNumber(&machine.Symbol(name) - &machine.symbols.First()); };
    for (const auto& [field, rule] : machine.modes[0].json["replaces"].Members())
        for (const List<Strip>& set : Sets(sets))
            for (const JsonValue& shown : rule["with"].Items())
                for (Strip& strip : sets.Add(set))
                    for (const JsonValue& placeholder : rule["placeholders"].Items())
                        std::ranges::replace(strip, numberOf(placeholder), numberOf(shown));
    return sets;
}

// Finds strip positions at which the reels show no win when the machine opens. They must show none with any of the reel sets in `sets`, as
// all windows of the machine start at the same positions.
List<Stops> FindFaces(const MachineFile& machine, const Sets& sets, const Rules::WinEvaluator& evaluator) {
    const List<int>& rows = machine.modes[0].rows;
    List<Stops> choices, faces;
    for (int reel = 0; reel < rows.Count(); ++reel) choices.Add(CalmStops(machine, sets, reel));
    const Sets shown = AsShown(machine, sets);
    Random random(Digest::Crc32(machine.title));
    for (int tries = 0; tries < MaxTries && faces.Count() < FaceCount; ++tries) {
        const Stops stops = choices.Select([&](const Stops& ofReel) { return random.Pick(ofReel); });
        if (shown.All([&](const List<Strip>& strips) { return evaluator.Wins(FaceAt(stops, strips, rows)).IsEmpty(); })) faces.Add(stops);
    }
    return faces;
}

}

void CookStartFaces(const MachineRows& rows, const Server::MachinePlan& plan, const List<std::string>& setIds) {
    const MachineFile& machine = rows.machine;
    List<Stops> faces =
        machine.json["startFaces"].Items().Select([&](const JsonValue& face) { return StopsOf(face, machine.modes[0].rows); });
    if (faces.IsEmpty())
        faces =
            FindFaces(machine, setIds.Select([&](const auto& id) { return plan.reelSets[id]; }), Rules::WinEvaluator(plan.modes[0].pays));
    rows.Add("Settings", machine.title + "StartFaces", JsonValue::Object({{"Value", ToJson(faces)}}));
}

}
