#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"
#include "game/machines/kit/sidebet/SideBet.h"

namespace Com::Velquor::Corvane {

// The base game of the family. Its symbols fill a meter toward four tiers; at each of them the player plays that tier's bonus game or
// keeps on collecting. The bonus game is a run of this logic's own spins that cost nothing, on reels of four rows.
class PlayOrKeepLogic : public SideBetLogic<> {
public:
    static constexpr int BonusReels = 5, BonusRows = 4;

    using SideBetLogic::SideBetLogic;

    TierTargets Targets() const;
    // On the meter; 0 without a record.
    int NumberCollected() const;
    int NextBonusTarget() const;
    BonusTier GetBonusGameTypeEnum() const { return Targets().Reached(NumberCollected()); }
    // There is nothing more to collect for.
    bool IsMaxBonusGame() const { return GetBonusGameTypeEnum() == BonusTier::Platinum; }
    // The meter has reached its target, and the player has yet to choose.
    bool IsChoiceDue() const { return !IsInBonusGame() && NumberCollected() >= NextBonusTarget(); }
    std::string CollectSymbolId() const;

    bool IsBonusSpin() const;
    // From the choice to the end of the last spin.
    bool IsInBonusGame() const;
    // The current record is that of the last spin.
    bool IsBonusGameOver() const;

    // The choice: to play the tier that is reached, or to keep on collecting.
    void PlayBonusGame();
    void OnPlayerCollectMore();
    void BonusGameCompleted();

    bool IsFreeOfCharge() const override { return IsInBonusGame(); }
    int NumberOfReels() const override { return IsBonusSpin() ? BonusReels : SideBetLogic::NumberOfReels(); }
    int NumberOfRowsInReel(int reelIndex) const override { return IsBonusSpin() ? BonusRows : SideBetLogic::NumberOfRowsInReel(reelIndex); }
    // A bonus spin pays nothing but the bonus game's reward.
    SlotPayResults ProcessResult() override;
    std::int64_t CurrentSpinMatchesAndAdditionalWinnings() const override;
    std::string ExtraAnalyticsParam() const override;

private:
    Ptr<PlayOrKeepSlotDataSTO> Record() const { return Data<PlayOrKeepSlotDataSTO>(); }
};

}
