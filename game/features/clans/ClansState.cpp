#include "game/features/clans/ClansState.h"

#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/data/player/RecordIds.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(ClansState)

std::string ClansState::ClanId() const { return RecordIds::TextOf(clan, "ClanId"); }
std::string ClansState::ClanName() const { return RecordIds::TextOf(clan, "ClanName"); }

void ClansState::UpdateClanMemberTO(const JsonValue& member) {
    if (!RecordIds::IsHollow(member, "PlayerId")) clanMember = member;
}

void ClansState::UpdateClanTo(const JsonValue& newClan) {
    if (RecordIds::IsHollow(newClan, "ClanId") || newClan == clan) return;
    clan = newClan;
    GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnClanToUpdate);
}

void ClansState::UpdateClanData(const JsonValue& newClan, const JsonValue& member, std::optional<bool> isEnabled) {
    isClanEnabled = isEnabled.value_or(isClanEnabled);
    UpdateClanMemberTO(member);
    UpdateClanTo(newClan);
}

void ClansState::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad) {
    const auto share = reply.Shares.As<ClansShare>();
    UpdateClanData(share->ClanTO, share->PlayerClanInfoTO, share->IsClanEnabled);
}

void ClansState::TakePurchaseReply(const StoreReply& reply) {
    const auto share = reply.Shares.As<ClansShare>();
    UpdateClanData(share->ClanTO, share->PlayerClanInfoTO);
}

}
