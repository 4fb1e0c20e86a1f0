#include "game/machines/holdspins/EruptionIsle/EruptionIsleLogic.h"

#include "game/casino/registry/Machine.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::EruptionIsle {

MACHINE(EruptionIsle, EruptionIsleBaseGameLogicController, EruptionIsleFreeGameLogicController)

Ptr<EruptionIsleProgressInfo> EruptionIsleBaseGameLogicController::CurrentProgress() const {
    const auto data = Newest<EruptionIsleSlotDataSTO>();
    const int spins = GameSettings().EruptionIsleFreeSpinsBase();
    return PerBet::Find(data ? data->ProgressMap.ProgressInfoList : List<Ptr<EruptionIsleProgressInfo>>(), *this,
                        {.RubyCount = spins, .OpalCount = spins, .SapphireCount = spins, .JadeiteCount = spins});
}

void EruptionIsleFreeGameLogicController::Replace(Shown& shown) const {
    const auto data = Data<EruptionIsleSlotDataSTO>();
    const std::string& volcano = SlotsConfigVO()->WildSymbolsVOs().First()->Id;
    if (!shown.IsDrawn()) {
        if (data->GetTransferSymbol({shown.Col(), shown.Row()})) shown.As(volcano);
    } else if (!shown.IsSwap() && shown.Id() == volcano) {
        // The wilds are volcanoes. Each gem's free game has volcanoes of its own look, except the ruby's.
        if (const auto gem = data->FreeGameGem(); gem > EruptionIsleGemTypeEnum::Ruby) shown.As(OwnSetting(Format("Wild{0}SymbolId", gem)));
        const auto opal = data->TransferSymbolsList.Find([&](const auto& wild) { return wild && shown.IsOnStrip(wild->Col, wild->Index); });
        if (opal) shown.SetMark(opal->Multiplier);
    }
}

SlotPayResults EruptionIsleFreeGameLogicController::ProcessResult() {
    const SlotPayResults wins = BaseFreeGameLogicController::ProcessResult();
    for (int i = 0; i < wins.Count() && EnvironmentConfig::EnableDetailedSlotsLogs(); ++i) PrintPayResultDetails(*wins[i]);
    return wins;
}

void EruptionIsleFreeGameLogicController::PrintPayResultDetails(const SlotPayResult& payResult) const {
    const auto data = Data<EruptionIsleSlotDataSTO>();
    if (data->FreeGameGem() != EruptionIsleGemTypeEnum::Opal) return BaseFreeGameLogicController::PrintPayResultDetails(payResult);
    std::int64_t factor = 1;
    for (const Cell cell : Rules::CellText::Read(payResult.WaysPositions))
        if (const auto wild = data->GetTransferSymbol(cell)) factor = Saturate::Multiply(factor, std::int64_t(wild->Multiplier));
    const SlotsPayTableEntryVO& entry = *payResult.PayEntryVO;
    GameEngine::DebugMsg(
        "Pay: Symbol[{0}] MatchCount [{1}]  Line[{2}] Rewards[Multiplier:{3} Opal Multiplier:{4} x Pay:{5} x MinBetRatio:{6} = {7:n0}]",
        payResult.WinningScatterSymbolVo ? payResult.WinningScatterSymbolVo->Id : entry.MatchSymbol, payResult.MatchCount,
        payResult.LineVO ? payResult.LineVO->Id : "N/A", CurrentSpinBetMultiplier(), factor, entry.RewardAmount1, MinBetRatio(),
        payResult.FinalPay);
}

}
