#pragma once
#include "backend/slots/MachinePlanRecords.h"
#include "tools/cook/machines/MachineFile.h"

// The steps from a machine file to its rows. Each fills its share of the backend's plan from the same values, so that both agree.
namespace Com::Velquor::Cook {

// Gives the kitchen one machine's rows.
class MachineRows {
public:
    MachineRows(Kitchen& kitchen, const MachineFile& machine) : kitchen(kitchen), machine(machine) {}

    // A row of `fields` with the file's `changes` laid over them.
    void Add(std::string_view table, const std::string& id, JsonValue fields, const JsonValue& changes = {}) const;
    // Modes with the same `content` share its rows. Answers the id of the first of them, and only that mode writes the rows.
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

// Pay table, entries and lines of a mode.
PayIds CookPays(MachineRows& rows, const MachineMode& mode, Server::ModePlan& plan);
// The title's settings, with the side bets and the options to buy that they hold.
void CookSettings(const MachineRows& rows, Server::MachinePlan& plan);
// The rows of the jackpots' pools.
void CookJackpots(const MachineRows& rows, Server::MachinePlan& plan);
// The setting <Title>StartFaces: those of the file, else some that show no win on any of these sets.
void CookStartFaces(const MachineRows& rows, const Server::MachinePlan& plan, const List<std::string>& setIds);
// The rows of each wheel's wedges. `readPrize` checks a step against the machine.
void CookWheels(const MachineRows& rows, Server::MachinePlan& plan, const std::function<Server::Step(const JsonValue&)>& readPrize);
// The backend's keys of the machine file, and its outcomes.
void PlanOutcomes(const MachineRows& rows, Server::MachinePlan& plan);
// The texts of the rules page that follow from the finished plan, unless the machine has its own.
void CookRules(const MachineRows& rows, const Server::MachinePlan& plan);

bool IsTitle(const std::string& name);
std::string ReelSetId(const MachineFile& machine, std::string_view name);

}
