#pragma once
#include "framework/core/economy/UnlimitedStorage.h"
#include "game/data/player/FeatureState.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// Stores the player's clan and his membership in it. Both are null if he is in no clan.
class ClansState : public FeatureState, public UnlimitedStorage {
public:
    ClansState() : FeatureState(Place{20}) {}

    bool IsClanEnabled() const { return isClanEnabled; }
    const Ptr<PlayerClanInfoTO>& ClanMemberTO() const { return clanMember; }
    const Ptr<Backend::ClanTO>& ClanTO() const { return clan; }
    std::string ClanId() const { return clan ? clan->ClanId : ""; }

    void UpdateClanMemberTO(Ptr<PlayerClanInfoTO> member);
    // Sends `OnClanToUpdate` if the record has changed.
    void UpdateClanTo(Ptr<Backend::ClanTO> newClan);
    void UpdateClanData(Ptr<Backend::ClanTO> newClan, Ptr<PlayerClanInfoTO> member);

    // The clan points, which can be part of a reward. `AddToStorage` does nothing, as the clan's next record brings the new number.
    List<std::string> SupportedItems() const override;
    std::int64_t CurrentStoredAmount(std::string_view) const override { return clan ? clan->XP : 0; }

private:
    void AddToStorage(const std::string&, std::int64_t) override {}
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
    void TakePurchaseReply(const StoreReply& reply) override;

    Ptr<Backend::ClanTO> clan;
    Ptr<PlayerClanInfoTO> clanMember;
    bool isClanEnabled = false;
};

}
