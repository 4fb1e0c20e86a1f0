#pragma once
#include "framework/core/state/BasePlayerStateController.h"
#include "game/data/player/PlayerServiceResponse.h"

namespace Com::Velquor::Corvane {

// The base of PlayerStatsStateController. Keeps the data that the backend sends with the player's own record and that belongs to no
// feature; for features see FeatureState. None of it is saved on the device.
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
    // Stores the player's records from the reply, and passes the reply to each FeatureState.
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
