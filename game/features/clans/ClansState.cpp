/*
 * Replaces the stored clan and membership with records from player fetches, purchase replies and
 * direct updates, sanitizing them first; listeners hear only of a changed clan.
 */
#include "game/features/clans/ClansState.h"

#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/CorvaneEngine.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(ClansState)

List<std::string> ClansState::SupportedItems() const { return {GameSettings().ClanXpId()}; }

void ClansState::UpdateClanMemberTO(Ptr<PlayerClanInfoTO> member) {
    // A record without an id is ignored and the old one stays, whereas null clears it.
    if (member && !member->IsValidTo()) return;
    if (member) member->Sanitize();
    clanMember = std::move(member);
}

void ClansState::UpdateClanTo(Ptr<Backend::ClanTO> newClan) {
    if (newClan && !newClan->IsValidTo()) return;
    if (newClan) newClan->Sanitize(CorvaneEngine::PlayerId());
    // Two records are compared by content; otherwise only null against null counts as unchanged.
    if (newClan && clan ? newClan->IsIdentical(*clan) : newClan == clan) return;
    clan = std::move(newClan);
    GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnClanToUpdate);
}

void ClansState::UpdateClanData(Ptr<Backend::ClanTO> newClan, Ptr<PlayerClanInfoTO> member) {
    // The membership goes first, because `UpdateClanTo` sends the event, and its listeners may
    // read both records.
    UpdateClanMemberTO(std::move(member));
    UpdateClanTo(std::move(newClan));
}

void ClansState::TakePayload(const FetchPlayerServiceResponse& reply) {
    const auto slice = reply.Slices.As<ClansSlice>();
    isClanEnabled = slice->IsClanEnabled;
    UpdateClanData(slice->ClanTO, slice->PlayerClanInfoTO);
}

void ClansState::TakePurchaseReply(const StoreReply& reply) {
    const auto slice = reply.Slices.As<ClansSlice>();
    UpdateClanData(slice->ClanTO, slice->PlayerClanInfoTO);
}

}
