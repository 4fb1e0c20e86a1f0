#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// The player's clan and his place in it. A record without its id is ignored; null means that there is none.
class ClansState : public PlayerShare {
public:
    ClansState() : PlayerShare(ShareOrder::Clans) {}

    bool IsClanEnabled() const { return isClanEnabled; }
    const JsonValue& ClanMemberTO() const { return clanMember; }
    const JsonValue& ClanTO() const { return clan; }
    std::string ClanId() const;
    std::string ClanName() const;

    void UpdateClanMemberTO(const JsonValue& member);
    void UpdateClanTo(const JsonValue& newClan);
    void UpdateClanData(const JsonValue& newClan, const JsonValue& member, std::optional<bool> isEnabled = {});

private:
    void TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad road) override;
    void TakePurchaseReply(const StoreReply& reply) override;

    JsonValue clan, clanMember;
    bool isClanEnabled = false;
};

}
