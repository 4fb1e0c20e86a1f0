#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"
#include "game/machines/kit/sidebet/SideBet.h"

namespace Com::Velquor::Corvane {

// The base game of the family. Its symbols fill a meter toward four tiers; at each of them the player plays that tier's bonus game or
// keeps on collecting. The bonus game is a run of this logic's own spins, on reels of four rows.
class PlayOrKeepLogic : public SideBetLogic<> {
public:
    static constexpr int BonusRows = 4;

    using SideBetLogic::SideBetLogic;

    TierTargets Targets() const;
    // The symbols on the meter; 0 without a record.
    int NumberCollected() const;
    int NextBonusTarget() const { return target > 0 ? target : Targets().Of(BonusTier::Bronze); }
    BonusTier GetBonusGameTypeEnum() const { return Targets().Reached(NumberCollected()); }
    // Whether there is nothing more to collect for.
    bool IsMaxBonusGame() const { return GetBonusGameTypeEnum() == BonusTier::Platinum; }
    // The meter has reached its target, and the player has yet to choose.
    bool IsChoiceDue() const { return run.left < 1 && NumberCollected() >= NextBonusTarget(); }
    std::string CollectSymbolId() const;
    bool IsBonusSpin() const { return run.hasBegun; }

    // The choice: to play the tier that is reached, in so many spins, or to keep on collecting.
    void PlayBonusGame(int spins);
    void OnPlayerCollectMore() { target = Targets().Of(Targets().Next(NumberCollected())); }

    SpinRun Run() const override { return run; }
    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> record) override;
    int NumberOfRowsInReel(int reelIndex) const override { return IsBonusSpin() ? BonusRows : SideBetLogic::NumberOfRowsInReel(reelIndex); }
    // A bonus spin pays nothing but the bonus game's reward.
    SlotPayResults ProcessResult() override;
    std::int64_t CurrentSpinMatchesAndAdditionalWinnings() const override;
    std::string ExtraAnalyticsParam() const override;

private:
    Ptr<const PlayOrKeepSlotDataSTO> Record() const { return Data<PlayOrKeepSlotDataSTO>(); }

    // `run` and `target` are as the record has them, until the player chooses.
    SpinRun run;
    int target = 0;
};

}
