#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/casino/logic/SpinRecord.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/NileSpell/NileSpellLogic.h"
#include "game/machines/holdspins/NileSpell/NileSpellMachineView.h"
#include "game/machines/holdspins/NileSpell/NileSpellSettings.h"

namespace Com::Velquor::Corvane::NileSpell {

// The tables of these rows are part of the configuration's format, but the game doesn't use them, and the content has no rows for them.
struct NileSpellReelConfigVO : BaseValueObject {
    int Index = 0, Reel1 = 0, Reel2 = 0, Reel3 = 0, Reel4 = 0, Reel5 = 0;

    FIELDS(NileSpellReelConfigVO, BaseValueObject, Index, Reel1, Reel2, Reel3, Reel4, Reel5)
};
PLAIN_ROW(NileSpellInnerMainSymbolVO, BaseValueObject)
PLAIN_ROW(NileSpellRespinWeightVO, BaseValueObject)
PLAIN_ROW(NileSpellMapRespinWeightVO, BaseValueObject)
PLAIN_ROW(NileSpellMatrixVO, BaseValueObject)
PLAIN_ROW(NileSpellWinLevelVO, BaseValueObject)
PLAIN_ROW(NileSpellBcVO, BaseValueObject)

CONFIG_TABLE(NileSpellProgPrizeWeight, NileSpellProgPrizeWeightVO)
CONFIG_TABLE(NileSpellMapFGBonusWeights, NileSpellMapFGBonusWeightsVO)
CONFIG_TABLE(NileSpellReelConfig, NileSpellReelConfigVO)
CONFIG_TABLE(NileSpellInnerMainSymbol, NileSpellInnerMainSymbolVO)
CONFIG_TABLE(NileSpellRespinWeights, NileSpellRespinWeightVO)
CONFIG_TABLE(NileSpellMapRespinWeights, NileSpellMapRespinWeightVO)
CONFIG_TABLE(NileSpellMatrix, NileSpellMatrixVO)
CONFIG_TABLE(NileSpellWinLevels, NileSpellWinLevelVO)
CONFIG_TABLE(NileSpellBCs, NileSpellBcVO)

MACHINE(NileSpell, NileSpellBaseGameLogicController, NileSpellFreeGameLogicController)

template <class Mode> void NileSpellLogic<Mode>::RecordFeature(const char* suffix) const {
    SpinRecord::Send(*this, [&](FinishedSpin& spin) {
        spin.gameId += suffix;
        spin.win = Record()->TotalAdditionalPay;
        spin.finalWin = Record()->AllWinnings();
        spin.isF = false;
        spin.bingoDroppedNumbers.reset();
    });
}

void NileSpellBaseGameLogicController::Replace(Shown& shown) const {
    NileSpellLogic::Replace(shown);
    if (Record()->IsProgUpgraded) shown.Symbol(GameSettings().NileSpellProgSymbolId(), GameSettings().NileSpellProg2SymbolId());
}

std::string NileSpellBaseGameLogicController::InnerSymbolId(int reel) const {
    const bool isMain = Text::Split(Record()->ReelConfig, '&').At(reel) == "1";
    return isMain ? Record()->InnerMainSymbolId : Record()->InnerAltSymbolId;
}

// Stores the reply. If it lacks the amount of an orb's jackpot, the orb counts as one with a plain value. Otherwise it would be worth
// nothing.
void NileSpellBaseGameLogicController::SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) {
    if (const auto data = Cast<const NileSpellSlotDataSTO>(spinData))
        for (const auto& orb : data->ProgSymbolsInfo)
            if (orb && !orb->JackpotType.empty() && data->JackpotValue(orb->JackpotEnum()) == 0) orb->JackpotType.clear();
    areRespinsChosen = false;
    NileSpellLogic::SetCurrentSpinData(std::move(spinData));
}

SlotPayResults NileSpellBaseGameLogicController::ProcessResult() {
    if (!IsFatalGameError()) {
        const auto data = Record();
        GameEngine::DebugMsg("INNER MAIN SYMBOL = {0} INNER ALT SYMBOL = {1} REEL CONF {2} UPGRADED = {3}", data->InnerMainSymbolId,
                             data->InnerAltSymbolId, data->ReelConfig, data->UpgradedReels);
        if (HaveRespinsPaid()) RecordFeature(AreMapRespinsOver() ? "_MAP" : "_RESPIN");
    }
    return NileSpellLogic::ProcessResult();
}

bool NileSpellBaseGameLogicController::HaveRespinsPaid() const {
    const auto data = Record();
    return data->IsRespin && data->TotalAdditionalPay > 0 && (data->NumberOfRespins == 0 || CurrentState()->NewMapStepReached);
}

std::string NileSpellBaseGameLogicController::ExtraAnalyticsParam() const {
    return AreMapRespinsOver() ? MapParam("Map Respin") : NileSpellLogic::ExtraAnalyticsParam();
}

SlotPayResults NileSpellFreeGameLogicController::ProcessResult() {
    if (!IsFatalGameError() && Record()->NumberOfFreeSpins == 0) RecordFeature("_MAP");
    return NileSpellLogic::ProcessResult();
}

std::string NileSpellFreeGameLogicController::ExtraAnalyticsParam() const {
    return Record() && Record()->IsMapRespin ? MapParam("Free Game") : NileSpellLogic::ExtraAnalyticsParam();
}

void NileSpellReelSymbolView::ShowMark(std::int64_t multiplier) {
    if (!wildValueText) return;
    wildValueText->OwnerSceneObject().SetActive(multiplier > 1);
    wildValueText->SetText(Format("{0}x", multiplier));
}

// A reel on which purple orbs are animated as soon as they have landed, as they then fly to the meter.
class NileSpellReelView : public BaseRespinReelView {
protected:
    void OnBounceSequenceDone() override {
        Base::OnBounceSequenceDone();
        for (const auto& view : CurrentResultSymbols())
            if (view->SymbolId() == GameSettings().NileSpellProg2SymbolId()) view->ToggleAnimation(true);
    }

    FIELDS(NileSpellReelView, BaseRespinReelView)
};

COMPONENT(NileSpellReelSymbolView)
COMPONENT(NileSpellReelView)

}
