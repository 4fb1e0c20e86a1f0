#pragma once
#include "game/machines/keeps/PlayOrKeepRecords.h"
#include "game/machines/kit/sidebet/SideBet.h"

namespace Com::Velquor::Corvane {

// The base game of a play-or-keep machine. Symbols fill a meter toward four tiers. At each tier, the player either plays its bonus game or
// keeps on collecting. The bonus game's spins are a `SpinRun` of the base game, with four rows on each reel.
class PlayOrKeepLogic : public SideBetLogic<> {
public:
    static constexpr int BonusRows = 4;

    using SideBetLogic::SideBetLogic;

    TierTargets Targets() const;
    // How many symbols are on the meter; 0 without a record.
    int NumberCollected() const;
    int NextBonusTarget() const { return target > 0 ? target : Targets().Of(BonusTier::Bronze); }
    BonusTier GetBonusGameTypeEnum() const { return Targets().Reached(NumberCollected()); }
    // Whether the highest tier is reached, so that there is nothing more to collect for.
    bool IsMaxBonusGame() const { return GetBonusGameTypeEnum() == BonusTier::Platinum; }
    // Whether the player has collected enough symbols for the next tier, and must now choose: to play its bonus game, or to keep on
    // collecting.
    bool IsChoiceDue() const { return run.left < 1 && NumberCollected() >= NextBonusTarget(); }
    std::string CollectSymbolId() const;
    bool IsBonusSpin() const { return run.hasBegun; }

    // Call one of the next two functions when the player has chosen: to play the bonus game of the tier that is reached, or to keep on
    // collecting.
    void PlayBonusGame(int spins);
    void OnPlayerCollectMore() { target = Targets().Of(Targets().Next(NumberCollected())); }

    SpinRun Run() const override { return run; }
    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> record) override;
    int NumberOfRowsInReel(int reelIndex) const override { return IsBonusSpin() ? BonusRows : SideBetLogic::NumberOfRowsInReel(reelIndex); }
    // Bonus spins pay nothing by themselves. The last one pays the reward for the whole bonus game.
    SlotPayResults ProcessResult() override;
    std::int64_t CurrentSpinMatchesAndAdditionalWinnings() const override;
    std::string ExtraAnalyticsParam() const override;

private:
    Ptr<const PlayOrKeepSlotDataSTO> Record() const { return Data<PlayOrKeepSlotDataSTO>(); }

    // `run` has the spins of the bonus game, and `target` is the number of symbols that win the next bonus game. Both come from the record
    // of each spin, and change when the player chooses to play the bonus game or to go on collecting.
    SpinRun run;
    int target = 0;
};

}
