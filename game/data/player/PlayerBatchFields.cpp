// The player's share of every batch reply. An absent field counts too: it takes away what he had.
#include "game/CorvaneEngine.h"
#include "game/data/gateway/BatchReplyReceiver.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {
namespace {

void TakeActiveQuests(PlayerStatsStateController& stats, const BaseBatchResponse& reply) {
    stats.UpdateActiveQuestTO(reply.ActiveQuestTO);
    stats.UpdateActiveClanQuestTO(reply.ActiveClanQuestTO);
}

void TakeNextQuest(PlayerStatsStateController& stats, const BaseBatchResponse& reply) {
    stats.UpdateNextQuestInfo(reply.NextQuestId, reply.NextQuestStartTime, reply.NextQuestEndTime);
}

void TakeNextClanQuest(PlayerStatsStateController& stats, const BaseBatchResponse& reply) {
    stats.UpdateNextClanQuestInfo(reply.NextClanQuestId, reply.NextClanQuestStartTime, reply.NextClanQuestEndTime);
}

void TakeScratchers(PlayerStatsStateController& stats, const BaseBatchResponse& reply) { stats.UpdatePlayerScratchers(reply.Scratchers); }
void TakeGamePass(PlayerStatsStateController& stats, const BaseBatchResponse& reply) { stats.UpdateGamePassPlayerTO(reply.PlayerGamePass); }

void TakeInvitationalChips(PlayerStatsStateController& stats, const BaseBatchResponse& reply) {
    // The balance is taken over here only along with a bonus. It is stored before the event goes
    // out, so that listeners find the new value.
    if (reply.BonusCIVTCurrency > 0) {
        stats.PlayerStatsTO()->InvitationalBalance = reply.InvitationalBalance;
        GameEngine::Dispatch<BaseCountEvent>("InvitationalNotificationView.Started", "", reply.BonusCIVTCurrency);
    }
    // If the client still counts 40 chips and the reply says 0, the event for an empty balance
    // goes out. If the client already counts 0, nothing is sent.
    if (stats.InvitationalCurrency() > 0 && reply.InvitationalBalance < 1)
        GameEngine::Dispatch<BaseCountEvent>("InvitationalNotificationView.NoCoins", "", 0);
}

// A receiver holds a plain function pointer, which can't capture anything, so the function to call
// is a template argument.
template <auto take> void IfLoaded(const BaseBatchResponse& reply) {
    // A reply that comes before the player's stats exist is skipped.
    if (const auto stats = CorvaneEngine::PlayerStats()) take(*stats, reply);
}

// Each share has its own entry, so that an exception in one doesn't cost the others theirs. The
// two entries for NextQuests run in the order given here, as a receiver is inserted behind those
// of the same step.
const BatchReplyReceiver receivers[] = {
    {BatchReplyStep::ActiveQuests, IfLoaded<TakeActiveQuests>}, {BatchReplyStep::NextQuests, IfLoaded<TakeNextQuest>},
    {BatchReplyStep::NextQuests, IfLoaded<TakeNextClanQuest>},  {BatchReplyStep::Scratchers, IfLoaded<TakeScratchers>},
    {BatchReplyStep::GamePass, IfLoaded<TakeGamePass>},         {BatchReplyStep::Invitational, IfLoaded<TakeInvitationalChips>}};

}
}
