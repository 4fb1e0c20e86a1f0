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

// What both modes make of their strips, and what they know of the map.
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
    // What the strips' inner symbols show on a reel that is not upgraded.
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

    // For analytics: "ml=5&smr=Free Game&poc=312".
    std::string MapParam(const char* feature) const {
        return Format("ml={0}&smr={1}&poc={2}", CurrentState()->MapSteps, feature, CurrentState()->AccumulatedPurpleOrbs);
    }
    // Sends a further record, of a whole feature, before the spin is paid.
    void RecordFeature(const char* suffix) const;
};

// Holds red and purple orbs. Analytics has a record of its own for what their respins have won.
class NileSpellBaseGameLogicController : public NileSpellLogic<HoldSpinLogic<BaseRespinBaseGameLogicController>> {
public:
    using NileSpellLogic::NileSpellLogic;

    List<std::string> HeldSymbolIds() const override {
        return {GameSettings().NileSpellProgSymbolId(), GameSettings().NileSpellProg2SymbolId()};
    }
    // The player has chosen the respins that a step on the map has offered. They begin without any orb, and count from nothing.
    void ChooseRespins() { areRespinsChosen = true; }
    bool AreRespinsChosen() const { return areRespinsChosen; }
    SpinRun Run() const override { return areRespinsChosen ? SpinRun{Record()->NumberOfRespins} : NileSpellLogic::Run(); }
    std::int64_t AccumulatedWinnings() const override { return areRespinsChosen ? 0 : NileSpellLogic::AccumulatedWinnings(); }
    bool IsRespinSymbol(int col, int row) const override { return !areRespinsChosen && NileSpellLogic::IsRespinSymbol(col, row); }

    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) override;
    SlotPayResults ProcessResult() override;
    void OnBackToStandardGame() override;
    std::string ExtraAnalyticsParam() const override;
    // The current result has a record of its own, so it needs no ordinary one.
    bool IsRespinLogged() const { return isRespinLogged; }

protected:
    void Replace(Shown& shown) const override;
    std::string InnerSymbolId(int reel) const override;

private:
    void LogRespins();

    bool areRespinsChosen = false; // until their first reply
    bool shouldLogMapRespin = false, isRespinLogged = false;
};

// The free game. What has been won before stays out of its total.
class NileSpellFreeGameLogicController : public NileSpellLogic<BaseFreeGameLogicController> {
public:
    using NileSpellLogic::NileSpellLogic;

    void NewGameReadyToStart(std::int64_t playerBetMultiplier) override {
        NileSpellLogic::NewGameReadyToStart(playerBetMultiplier);
        previousSpinAccumulatedWinnings = 0;
    }
    SlotPayResults ProcessResult() override;
    std::string ExtraAnalyticsParam() const override;
};

}
