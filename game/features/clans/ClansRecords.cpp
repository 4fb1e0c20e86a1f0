/*
 * Turns the raw columns and lists of clan records into what callers use: rewards, members found by
 * id, and records cleaned for one viewer.
 */
#include "game/features/clans/ClansRecords.h"

#include "engine/core/Json.h"
#include "game/data/player/PlayerStatsTO.h"

namespace Com::Velquor::Corvane::Backend {

List<Ptr<StorageItemSTO>> ClanLevelVO::Rewards() const {
    List<Ptr<StorageItemSTO>> rewards;
    // A slot counts only with both an id and a positive amount: if `RewardAmount2` is 0, the list
    // holds at most the first reward.
    for (const StorageItemSTO& reward : {StorageItemSTO{RewardId1, RewardAmount1}, StorageItemSTO{RewardId2, RewardAmount2}})
        if (!reward.StorageItemId.empty() && reward.AmountToStore > 0) rewards.Add(Create<StorageItemSTO>(reward));
    return rewards;
}

std::string ClanMemberInfoTO::ProfileImageUrl() const { return ProfileImageUrlOf(FacebookId, ProfileImage); }

// Compares the serialized text, so the same members in another order count as a change.
bool ClanTO::IsIdentical(const ClanTO& other) const { return ToJson(*this) == ToJson(other); }

void ClanTO::Sanitize(const std::string& viewerId) {
    const auto isNobody = [](const auto& entry) { return !entry || entry->PlayerId.empty(); };
    Members.RemoveAll(isNobody);
    if (!Admins.IsEmpty() && !Admins.Contains(viewerId)) PendingMembers.Clear();
    PendingMembers.RemoveAll(isNobody);
}

Ptr<ClanMemberInfoTO> ClanTO::GetMemberById(std::string_view playerId) const {
    // Checks for null too, because a record that hasn't gone through `Sanitize` may hold empty
    // entries.
    return Members.Find([&](const Ptr<ClanMemberInfoTO>& member) { return member && member->PlayerId == playerId; });
}

std::string ClanTO::GetMemberNameById(std::string_view playerId) const {
    const Ptr<ClanMemberInfoTO> member = GetMemberById(playerId);
    return member ? member->Callsign : "";
}

std::string ClanTO::GetPictureURLForMember(std::string_view playerId) const {
    const Ptr<ClanMemberInfoTO> member = GetMemberById(playerId);
    return member ? member->ProfileImageUrl() : "";
}

}
