#pragma once
#include "engine/core/text/Text.h"
#include "game/machines/holdspins/HoldSpinLogic.h"
#include "game/machines/holdspins/NileSpell/NileSpellSettings.h"
#include "game/machines/holdspins/NileSpell/NileSpellSlotDataSTO.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane {
struct FinishedSpin;
}

namespace Com::Velquor::Corvane::NileSpell {

// What the logics of both game modes have in common. On the reels, they replace the strips' placeholder, the "inner symbol". They also know
// how far the player has come on a map, whose steps win free games or respins.
template <class Mode> class NileSpellLogic : public Mode {
public:
    static constexpr int MiddleReel = 2;

    using Mode::Mode;

    Ptr<const NileSpellSlotDataSTO> Record() const { return this->template Data<NileSpellSlotDataSTO>(); }
    Ptr<NileSpellPlayerStateEntry> CurrentState() const {
        const auto data = this->template Newest<NileSpellSlotDataSTO>();
        return PerBet::Find(data ? data->StateMap.NISState : List<Ptr<NileSpellPlayerStateEntry>>(), *this);
    }

protected:
    // Returns the symbol that replaces the placeholder on this reel. Not called for the reels in the reply's `UpgradedReels`, where wilds
    // replace it.
    virtual std::string InnerSymbolId(int /*reel*/) const { return Record()->InnerAltSymbolId; }

    void Replace(Shown& shown) const override {
        Mode::Replace(shown);
        const std::string wild = this->SlotsConfigVO()->WildSymbolsVOs().First()->Id;
        if (shown.Id() == GameSettings().NileSpellInnerSymbolId()) {
            const bool isUpgraded = Text::Split(Record()->UpgradedReels, '&').Contains(ToText(shown.Col()));
            const std::string inner = isUpgraded ? wild : InnerSymbolId(shown.Col());
            shown.As(inner.empty() ? wild : inner);
        }
        if (shown.Id() == wild && shown.Col() == MiddleReel) shown.SetMark(Record()->RewardMultiplier);
    }

    // For analytics: the steps on the map, the feature, and how many purple orbs were collected. An example is "ml=5&smr=Free
    // Game&poc=312".
    std::string MapParam(const char* feature) const {
        return Format("ml={0}&smr={1}&poc={2}", CurrentState()->MapSteps, feature, CurrentState()->AccumulatedPurpleOrbs);
    }
    // Sends analytics one more record, about a whole feature: all respins together, for instance. The record names the machine's id with
    // `suffix` at its end.
    void RecordFeature(const char* suffix) const;
};

// The logic of the base game, whose respins hold red and purple orbs. Analytics gets an additional record of what the respins have won.
class NileSpellBaseGameLogicController : public NileSpellLogic<HoldSpinLogic<BaseRespinBaseGameLogicController>> {
public:
    using NileSpellLogic::NileSpellLogic;

    List<std::string> HeldSymbolIds() const override {
        return {GameSettings().NileSpellProgSymbolId(), GameSettings().NileSpellProg2SymbolId()};
    }
    // Prepares the respins that the player has chosen as his prize on the map. The last spin didn't win them, so they begin without its
    // orbs and winnings.
    void ChooseRespins() { areRespinsChosen = true; }
    bool AreRespinsChosen() const { return areRespinsChosen; }
    SpinRun Run() const override { return areRespinsChosen ? SpinRun{Record()->NumberOfRespins} : NileSpellLogic::Run(); }
    std::int64_t AccumulatedWinnings() const override { return areRespinsChosen ? 0 : NileSpellLogic::AccumulatedWinnings(); }
    bool IsRespinSymbol(int col, int row) const override { return !areRespinsChosen && NileSpellLogic::IsRespinSymbol(col, row); }

    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) override;
    SlotPayResults ProcessResult() override;
    std::string ExtraAnalyticsParam() const override;
    // Whether this was the last respin and has paid for all of them. Analytics then gets one record of all respins together, and none of
    // the last one.
    bool HaveRespinsPaid() const;

protected:
    void Replace(Shown& shown) const override;
    std::string InnerSymbolId(int reel) const override;

private:
    bool AreMapRespinsOver() const {
        const auto data = Record();
        return data && data->IsRespin && data->IsMapRespin && data->NumberOfRespins == 0;
    }

    bool areRespinsChosen = false; // whether the player has just chosen respins, and the reply to the first one hasn't arrived
};

// The logic of the free game. The sum of its winnings starts at 0, without the win of the spin before it.
class NileSpellFreeGameLogicController : public NileSpellLogic<BaseFreeGameLogicController> {
public:
    using NileSpellLogic::NileSpellLogic;

    void NewGameReadyToStart(std::int64_t playerBetMultiplier) override {
        NileSpellLogic::NewGameReadyToStart(playerBetMultiplier);
        wonBefore = 0;
    }
    SlotPayResults ProcessResult() override;
    std::string ExtraAnalyticsParam() const override;
};

}
