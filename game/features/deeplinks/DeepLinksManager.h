#pragma once
#include "engine/core/Routine.h"
#include "game/features/deeplinks/DeepLinkRecords.h"
#include "game/features/deeplinks/DeepLinksContract.h"

namespace Com::Velquor::Corvane {

// Takes the ids of reward links from pending through verified to awarded. Those that have not come that far stay on the device for the
// next run.
class DeepLinksManager : public Object, public virtual IGameService {
public:
    static constexpr const char* RetryLinksIDsKey = "DeepLinksManager.RetryLinksIDs";

    enum class AwardPendingLinksResult { Success, NoLinksToVerify, AwaitingVerification };
    using CheckCallback = Delegate<void(bool isSuccess, const List<int>& errorCodes)>;
    using AwardCallback = Delegate<void(bool isSuccess, const List<Ptr<DeepLinkVO>>& links)>;

    void AddPendingDeepLinkId(const std::string& id);
    // Links that are verified do not count.
    bool HasDeepLinksPending() const { return IsAnyWaiting() || !awaitingVerificationDeepLinkIds.IsEmpty(); }
    // Whether a link waits that has not been sent to the backend.
    bool IsAnyWaiting() const { return !pendingDeepLinkIds.IsEmpty(); }

    // False when nothing is pending, or a verification is under way.
    bool CheckPendingLinks(CheckCallback callback);
    // The coins are the player's, and the counter has not moved, when the callback comes.
    AwardPendingLinksResult AwardPendingLinks(AwardCallback callback);

    void Destroy() override {}

protected:
    void OnCreated() override;

private:
    void TakeReceivedLinks(bool announce);
    Routine Verify(CheckCallback callback);
    Routine Award(AwardCallback callback);
    void WriteUnclaimedIdsToLocalData() const;

    List<std::string> pendingDeepLinkIds, awaitingVerificationDeepLinkIds, validatedLinksIds;
};

}
