#pragma once
#include "backend/slots/MachinePlanRecords.h"
#include "tools/cook/machines/MachineFile.h"

// Turns a machine file into rows of the configuration and into the plan that the backend plays by. Each function makes both from the same
// values, so that they agree.
namespace Com::Velquor::Cook {

// Adds the rows of one machine to the configuration.
class MachineRows {
public:
    MachineRows(Kitchen& kitchen, const MachineFile& machine) : kitchen(kitchen), machine(machine) {}

    // Adds a row with these fields. The machine file's `changes` replace some of them.
    void Add(std::string_view table, const std::string& id, JsonValue fields, const JsonValue& changes = {}) const;
    // Call this before adding rows that several modes of the machine may share, such as pay tables. `what` names the kind of rows, and
    // `content` is what they say. Returns the id of the first mode with this content. Only that mode adds the rows, and the others refer to
    // them.
    const std::string& OwnerOf(std::string_view what, const JsonValue& content, const MachineMode& mode);

    Kitchen& kitchen;
    const MachineFile& machine;

private:
    struct Made {
        std::string_view what;
        JsonValue content;
        std::string owner;
    };
    List<Made> made;
};

struct PayIds {
    std::string table, lineSet;
};

// Adds the rows of a mode's pay table, of its entries and of its lines.
PayIds CookPays(MachineRows& rows, const MachineMode& mode, Server::ModePlan& plan);
// Adds the machine's settings, including those for its side bets and for what players can buy.
void CookSettings(const MachineRows& rows, Server::MachinePlan& plan);
// Adds the rows of the jackpots' pools.
void CookJackpots(const MachineRows& rows, Server::MachinePlan& plan);
// Adds the setting <Title>StartFaces, which says where the reels stand when the machine opens. If the machine's file doesn't list these
// positions, they are chosen so that the player sees no win, whichever of the reel sets `setIds` is shown.
void CookStartFaces(const MachineRows& rows, const Server::MachinePlan& plan, const List<std::string>& setIds);
// Adds the rows of each wheel's wedges. `readPrize` reads a wedge's prize, and checks it against the machine.
void CookWheels(const MachineRows& rows, Server::MachinePlan& plan, const std::function<Server::Step(const JsonValue&)>& readPrize);
// Adds to the plan what spins can win, and all other parts of the machine file that only the backend needs.
void PlanOutcomes(const MachineRows& rows, Server::MachinePlan& plan);
// Writes the rules page's texts that can be worked out from the plan, such as what scatters win. A text in the machine file has priority.
void CookRules(const MachineRows& rows, const Server::MachinePlan& plan);

bool IsTitle(const std::string& name);
std::string ReelSetId(const MachineFile& machine, std::string_view name);

}
