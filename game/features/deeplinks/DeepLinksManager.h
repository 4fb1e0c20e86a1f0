#pragma once
#include "engine/core/Routine.h"
#include "game/features/deeplinks/DeepLinkRecords.h"
#include "game/features/deeplinks/DeepLinksContract.h"

namespace Com::Velquor::Corvane {

// Claims the rewards of links. Each id is first pending, then verified by the backend, and then awarded. Ids that aren't awarded yet are
// stored on the device, for the next time that the game runs.
class DeepLinksManager : public Object, public virtual IGameService {
public:
    static constexpr const char* RetryLinksIDsKey = "DeepLinksManager.RetryLinksIDs";

    enum class AwardPendingLinksResult { Success, NoLinksToVerify, AwaitingVerification };
    using CheckCallback = Delegate<void(bool isSuccess, const List<int>& errorCodes)>;
    using AwardCallback = Delegate<void(bool isSuccess, const List<Ptr<DeepLinkVO>>& links)>;

    void AddPendingDeepLinkId(const std::string& id);
    // Whether any link has not been verified yet.
    bool HasDeepLinksPending() const { return IsAnyWaiting() || !awaitingVerificationDeepLinkIds.IsEmpty(); }
    // Whether any link has yet to be sent to the backend.
    bool IsAnyWaiting() const { return !pendingDeepLinkIds.IsEmpty(); }

    // Sends the pending links to the backend to verify them. Returns false if there are none, or if links are already being verified.
    bool CheckPendingLinks(CheckCallback callback);
    // Claims the rewards of the verified links. When `callback` is called, the player owns the coins, but the coin counter doesn't show
    // them yet.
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
