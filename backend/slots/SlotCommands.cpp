#include "backend/dev/DevCommand.h"
#include "backend/slots/BattleReferee.h"
#include "backend/slots/Odds.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

namespace {

constexpr int OddsSpins = 40000, OddsPlays = 1000;

const Machine& MachineOf(Call& call, const std::string& title) { return Machine::OfTitle(call.Core().Options().cookedFolder, title); }

const DevCommand next("next <outcome>...", [](Call& call, const DevCommand::Words& names) {
    const Ptr<SlotSession> session = LatestSession(call);
    if (session->title.empty()) Throw("No machine is open");
    for (const std::string& name : names) session->asked.Add(MachineOf(call, session->title).OutcomeNamed(name).name);
    return "Next: " + Text::Join(session->asked, " ");
});

const DevCommand odds("odds <title>", [](Call& call, const DevCommand::Words& words) {
    return Odds(MachineOf(call, words[0]), OddsSpins, OddsPlays).ToText();
});

}

}
