#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/progress/BaseLevelProgressBars.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/vip/VIPContract.h"

namespace Com::Velquor::Corvane {

// Counts down to the end of the period for which the player has his VIP status, and then fetches the next status.
class VIPManager : public Object, public virtual IVIP, public virtual IVipStandingSource {
public:
    // The tier after this one; null if it is the highest.
    static Ptr<VIPTierVO> TierAbove(const VIPTierVO& tier);

    static Ptr<VIPStatusTO> CurrentVIPStatusTO();
    // For how many milliseconds the player still has his VIP status. 0 if it has expired, or if he has none.
    static std::int64_t RemainingTime();

    LevelStanding VipStanding() const override;
    void OpenVIPProfile() override;

    void Destroy() override {}

protected:
    void OnCreated() override;

private:
    void OnVipStatsToUpdate();

    Running periodEnding; // runs until the player loses his VIP status
};

}
