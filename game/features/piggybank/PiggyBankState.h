#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/piggybank/PiggyBankRecords.h"

namespace Com::Velquor::Corvane {

// How full the player's piggy bank is.
class PiggyBankState : public PlayerShare {
public:
    std::int64_t PiggyBankAmount = 0, PiggyBankBreakCounter = 0;
    int PiggyBankLevel = 0;

private:
    void TakePlayer(const PlayerStatsTO& player);
    void TakePayload(const FetchPlayerServiceResponse& reply) override { TakePlayer(*reply.PlayerTO); }
    // The savings are taken even if the rest of the record is not, as only the backend counts them.
    void TakeRefusedPayload(const FetchPlayerServiceResponse& reply) override { TakePlayer(*reply.PlayerTO); }
    void TakePurchaseReply(const StoreReply& reply) override { TakePlayer(reply.PlayerTO); }
    void TakeSlotsReply(const SlotsReply& reply) override;
};

}
