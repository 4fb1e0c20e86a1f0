#pragma once
#include "framework/ui/progress/BaseLevelProgressBars.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/vip/VIPContract.h"

namespace Com::Velquor::Corvane {

// Counts down to the end of the player's VIP status, and then asks for the next.
class VIPManager : public Object, public virtual IVIP, public virtual IVipStandingSource {
public:
    // Empty for the highest tier.
    static Ptr<VIPTierVO> TierAbove(const VIPTierVO& tier);

    const Ptr<VIPStatusTO>& CurrentVIPStatusTO() const { return status; }
    // In milliseconds; 0 once the status has lapsed.
    std::int64_t RemainingTime() const;

    LevelStanding VipStanding() const override;
    void OpenVIPProfile() override;

    void Destroy() override {}

protected:
    void OnCreated() override;

private:
    void OnVipStatsToUpdate();
    void OnLateUpdate(float);

    Ptr<VIPStatusTO> status;
};

}
