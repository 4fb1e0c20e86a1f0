#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// What corvane-vq://reward/<LinkId> pays, once to a player.
struct RewardLink {
    std::string LinkId;
    std::int64_t Coins = 0;
    std::int64_t ExpiresAt = 0;     // 0: never
    std::string Title, Description; // keys of texts; the client has words for a link without

    FIELDS(RewardLink, void, LinkId, Coins, ExpiresAt, Title, Description)
};

// Gives the calling player a link of his own. One that he has claimed before can be claimed again.
void IssueRewardLink(Call& call, const RewardLink& link);

// Runs when a link has been claimed, and its coins are paid.
struct RewardLinkHook : Registered<RewardLinkHook> {
    using Run = void (*)(Call&, const RewardLink&);
    explicit RewardLinkHook(Run run) : run(run) {}
    Run run;
};

}
