#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/text/Parse.h"

// These commands change only what the backend stores. The client shows the change when it next fetches the player's data, for example at
// the next launch.
namespace Com::Velquor::Server {
namespace {

using Words = DevCommand::Words;

std::string Give(Call& call, const Words& words) {
    Account account(call);
    const std::string& itemId = words[0];
    const std::int64_t amount = Parse::Long(words[1]).value();
    // Takes the amount directly, as spending it would earn XP.
    if (const auto holding = account.HoldingOf(itemId); holding && amount < 0)
        account.Stats().*Account::BalanceOf(*holding) = std::max<std::int64_t>(Saturate::Add(account.Holds(itemId), amount), 0);
    else account.Grant(itemId, amount);
    return std::to_string(account.Holds(itemId));
}

std::string SetLevel(Call& call, const Words& words) {
    const Account account(call);
    const int level = Parse::Int(words[0]).value();
    if (!account.FindLevel(level)) Throw("There is no such level");
    account.Stats().Level = level;
    account.Stats().XP = 0;
    return "ok";
}

std::string SetVipTier(Call& call, const Words& words) {
    *call.Player().Get<VipPoints>() = {.Points = call.Config().Row<Corvane::VIPTierVO>("VIPTiers", words[0]).PointRequired};
    Account(call).TurnVipPeriod();
    return "ok";
}

const DevCommand playerCommands[] = {{"give <item> <amount>", Give}, {"level <number>", SetLevel}, {"vip <tier>", SetVipTier}};

}
}
