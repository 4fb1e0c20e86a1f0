#pragma once
#include "framework/core/state/BasePlayerStateController.h"
#include "game/data/player/PlayerServiceResponse.h"

namespace Com::Velquor::Corvane {

// The half of PlayerStatsStateController that keeps what the backend sends beside the player's own record, as far as it is no feature's:
// see PlayerShare for those. None of it is written to a file.
class PlayerRecordsController : public BasePlayerStateController {
public:
    using BasePlayerStateController::BasePlayerStateController;

    const std::string& TargetManifestVersion() const { return targetManifestVersion; }
    bool IsFirstLogin() const { return isFirstLogin; }
    void ClearFirstLogin() { isFirstLogin = false; }
    const List<Ptr<ABTestTO>>& ABTests() const { return abTests; }
    List<Ptr<ServiceMessageTO>>& ServiceMessagesList() { return serviceMessages; }
    Ptr<Pelmont::TermsConfig> TermsConfig() const { return terms; }
    void OnAcceptedTerms() { terms = nullptr; }
    Ptr<ShowUpdateButtonTO> ShowUpdateButtonConfig() const { return showUpdateButtonConfig; }

    Ptr<Backend::VIPStatusTO> VIPStatusTO() const { return vipStatus; }
    void SetVIPStatusTO(Ptr<Backend::VIPStatusTO> status);
    Ptr<VIPTierVO> VipTier() const { return vipStatus ? vipStatus->VIPTierVO : nullptr; }
    int VipLevel() const { return VipTier() ? VipTier()->Level : 0; }
    float LoyaltyDiscount() const { return VipTier() ? VipTier()->LoyaltyDiscount : 0; }

protected:
    // Also hands the reply to the features' shares.
    void TakeRecords(const FetchPlayerServiceResponse& reply);

private:
    std::string targetManifestVersion;
    bool isFirstLogin = false;
    List<Ptr<ABTestTO>> abTests;
    List<Ptr<ServiceMessageTO>> serviceMessages;
    Ptr<Pelmont::TermsConfig> terms;
    Ptr<ShowUpdateButtonTO> showUpdateButtonConfig;
    Ptr<Backend::VIPStatusTO> vipStatus;
};

}
