#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/piggybank/PiggyBankRecords.h"

namespace Com::Velquor::Corvane {

class PiggyBankState : public FeatureState {
public:
    std::int64_t PiggyBankAmount = 0, PiggyBankBreakCounter = 0;
    int PiggyBankLevel = 0;

private:
    void TakePlayer(const PlayerStatsTO& player);
    void TakePayload(const FetchPlayerServiceResponse& reply) override { TakePlayer(*reply.PlayerTO); }
    // Takes the piggy bank's numbers from any reply, as the client never changes them by itself.
    void TakeEssentials(const FetchPlayerServiceResponse& reply) override { TakePlayer(*reply.PlayerTO); }
    void TakePurchaseReply(const StoreReply& reply) override { TakePlayer(reply.PlayerTO); }
    void TakeSlotsReply(const SlotsReply& reply) override;
};

}
