#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// The reward for the link corvane-vq://reward/<LinkId>. Each player gets it once.
struct RewardLink {
    std::string LinkId;
    std::int64_t Coins = 0;
    std::int64_t ExpiresAt = 0;     // 0 if it never expires
    std::string Title, Description; // keys of texts; if they are empty, the client shows its usual texts

    FIELDS(RewardLink, void, LinkId, Coins, ExpiresAt, Title, Description)
};

// Gives the calling player a link that only he can use. If he has already claimed a link with this id, he can claim it again.
void IssueRewardLink(Call& call, const RewardLink& link);

// Called when a link has been claimed and its coins have been paid.
struct RewardLinkHook : Registered<RewardLinkHook> {
    using Run = void (*)(Call&, const RewardLink&);
    explicit RewardLinkHook(Run run) : run(run) {}
    Run run;
};

}
