#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/text/Parse.h"

// These change the backend's side only: the client sees it at its next fetch or start.
namespace Com::Velquor::Server {
namespace {

using Words = DevCommand::Words;

std::string Give(Call& call, const Words& words) {
    Account account(call);
    const auto holding = account.HoldingOf(words[0]);
    if (!holding) Throw("The item " + words[0] + " is not one of the balances");
    const std::int64_t amount = Parse::Long(words[1]).value();
    std::int64_t& balance = account.Stats().*Account::BalanceOf(*holding);
    // What is taken away is not spent: it earns no XP.
    if (amount < 0) balance = std::max<std::int64_t>(Saturate::Add(balance, amount), 0);
    else account.Add(*holding, amount);
    return std::to_string(balance);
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
    call.Player().Get<VipPoints>()->Points = call.Config().Row<Corvane::VIPTierVO>("VIPTiers", words[0]).PointRequired;
    return "ok";
}

const DevCommand playerCommands[] = {{"give <item> <amount>", Give}, {"level <number>", SetLevel}, {"vip <tier>", SetVipTier}};

}
}
