#include "framework/core/config/RowNamed.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/CorvaneEngine.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CasinoGameModule.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/features/battles/BattlesContract.h"
#include "game/settings/SettingsConfigController.h"

// What BaseSlotsLogicController does once the reels have stopped: it pays the wins and checks the sums.
namespace Com::Velquor::Corvane {

namespace {

void CountEarned(std::int64_t amount) { CasinoGameModule::TotalEarned = Saturate::Add(CasinoGameModule::TotalEarned, amount); }

}

SlotPayResults BaseSlotsLogicController::ProcessResult() {
    if (isFatalGameError) return {};
    SlotPayResults payResults = PayResultsOf(currentSpinData->SlotPayResultInfos);
    DispatchCombinationsEvents(payResults);
    DetectFreeSpins();
    payResults = PrePayRewards(std::move(payResults));

    // Pays what the spin has won besides its lines and jackpots. In a battle, the battle's record of the player also has this sum, and the
    // larger of the two is paid.
    const std::int64_t additionalPay = std::max<std::int64_t>(currentSpinData->TotalAdditionalPay, 0);
    if (const auto battle = Battle(); battle && battle->LastTotalAdditionalWins() > additionalPay)
        StoreRewardIfApplicable(Coins(battle->LastTotalAdditionalWins() - additionalPay));
    if (additionalPay > 0) StoreAdditionalPayIfApplicable(Coins(additionalPay));
    PayMatchesWins(payResults);
    CheckForProgressivesWins();

    currentSpinWinMultiplier = PlayerBet() > 0 ? double(AllWinnings()) / double(PlayerBet()) : 0;
    ValidateWins();
    return payResults;
}

SlotPayResults BaseSlotsLogicController::PayResultsOf(const List<Ptr<SlotPayResultInfo>>& infos) const {
    SlotPayResults payResults;
    for (const Ptr<SlotPayResultInfo>& info : infos) {
        const Ptr<SlotPayResult> result = info ? Create<SlotPayResult>(*info, *this) : nullptr;
        if (result && result->PayEntryVO) payResults.Add(result);
        else GameEngine::LogError("A win of [{0}] has no pay entry: {1}", slotsConfigVO->Id, ToJson(info));
    }
    return payResults;
}

void BaseSlotsLogicController::DispatchCombinationsEvents(const SlotPayResults& payResults) {
    for (const Ptr<SlotPayResult>& result : payResults)
        GameEngine::Dispatch<SlotsCombinationEvent>(SlotsCombinationEvent::OnSlotCombination, this, result->PayEntryVO->MatchSymbol,
                                                    result->MatchCount, result);
}

std::int64_t BaseSlotsLogicController::AllWinnings() const {
    const std::int64_t jackpots = Saturate::Add(CurrentSpinJackpotWinnings(), CurrentSpinMysteryJackpotWinnings());
    return Saturate::Add(Saturate::Add(currentSpinMatchesWinnings, TotalAdditionalPay()), jackpots);
}

std::int64_t BaseSlotsLogicController::AccumulatedWinnings() const {
    return currentSpinData ? Saturate::Add(currentSpinData->AccumulatedWinnings, paidLater) : 0;
}

void BaseSlotsLogicController::PayLater(std::int64_t amount) {
    paidLater = Saturate::Add(paidLater, amount);
    StoreAdditionalPayIfApplicable(Coins(amount));
}

void BaseSlotsLogicController::StoreRewardIfApplicable(const Ptr<IStorageItem>& reward) {
    if (!storesRewards) return;
    GameEngine::Dispatch<BaseCountEvent>(PlayerStatsEvent::OnWinPaid, reward->StorageItemId(), reward->AmountToStore());
    if (const auto battle = Battle()) battle->OnSpinPay(reward->AmountToStore());
    else GameEngine::GetService<IStorageManager>()->Store(reward);
}

void BaseSlotsLogicController::StoreAdditionalPayIfApplicable(const Ptr<IStorageItem>& reward) {
    StoreRewardIfApplicable(reward);
    if (!storesRewards) return;
    if (!Battle()) CountEarned(reward->AmountToStore());
    totalAdditionalPay = Saturate::Add(totalAdditionalPay, reward->AmountToStore());
}

// Pays what the symbols on the reels have won: each win once for every reward that its row of the pay table lists.
void BaseSlotsLogicController::PayMatchesWins(const SlotPayResults& payResults) {
    if (payResults.IsEmpty()) return;
    std::int64_t amount = 0;
    for (const Ptr<SlotPayResult>& result : payResults)
        amount = Saturate::Add(amount, Saturate::Multiply(result->FinalPay, result->PayEntryVO->Rewards().Count()));
    currentSpinMatchesWinnings = amount;

    StoreRewardIfApplicable(Coins(amount));
    if (!storesRewards || Battle()) return;
    CountEarned(amount);
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnLastSpinWinsPaid, this, amount);
}

void BaseSlotsLogicController::CheckForProgressivesWins() {
    if (const std::int64_t amount = CurrentSpinJackpotWinnings(); amount > 0) {
        StoreRewardIfApplicable(Coins(amount));
        CountEarned(amount);
        AwardJackpot("Jackpot", currentSpinData->ProgressiveVoId, amount);
    }
    if (const std::int64_t amount = CurrentSpinMysteryJackpotWinnings(); amount > 0) {
        StoreRewardIfApplicable(BaseStorageItem::FromStorageItemSTO({GameSettings().RegularCurrencyId(), amount}));
        AwardJackpot("Mystery Jackpot", currentSpinData->MysteryProgressiveVoId, amount);
    }
}

void BaseSlotsLogicController::AwardJackpot(const char* kind, const std::string& rowId, std::int64_t amount) {
    // `row` is null for a machine's own prize, such as that for a full meter, as only jackpots with a pool have a row.
    const Ptr<SlotsProgressivesDataVO> row = RowNamed<SlotsProgressivesDataVO>(rowId);
    if (EnvironmentConfig::EnableDetailedSlotsLogs())
        GameEngine::DebugMsg("Awarded {0} [{1}] Wins [{2:n0}]", kind, row ? row->JackpotType : "N/A", amount);
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnProgressivesWon, this,
                                               row ? row->JackpotTypeEnum() : JackpotTypeEnum::None, amount, row);
}

BaseSlotsLogicController::WinTotals BaseSlotsLogicController::GetWinsForValidation() const {
    return {AllWinnings(), currentSpinData->WinningsWithMystery()};
}

// Logs and reports an error if the client and the server disagree about what the spin has won. Doesn't correct the balance.
void BaseSlotsLogicController::ValidateWins() {
    const WinTotals wins = GetWinsForValidation();
    if (wins.client == wins.server) return;
    const OutOfSyncSpin spin{.gameId = slotsConfigVO->Id,
                             .gameName = std::string(NameOf(slotsConfigVO->CasinoGamesEnum())),
                             .serverWins = wins.server,
                             .clientWins = wins.client,
                             .betLevel = CorrespondingBetLevel(currentSpinData->BetMultiplier),
                             .isHighRoller = CorvaneEngine::IsHighRoller(),
                             .battleId = competitiveGameId,
                             .serverSlotData = GetStoString(),
                             .clientSlotFace = SlotFaceStr()};
    const std::string message = Format("Matches winnings mismatch Server[{0:n0}] Client[{1:n0}] Server STO[{2}] Client Slot Face[{3}]",
                                       wins.server, wins.client, spin.serverSlotData, spin.clientSlotFace);
    if (GameSettings().AllowSlotsSpinOosPopup()) OnGameError();
    GameEngine::LogError(message);
    BackendGatewayErrorHandler::OnOutOfSyncSpin("BaseSlotsLogicController.ProcessResult", message, spin);
}

void BaseSlotsLogicController::PrintPayResultDetails(const SlotPayResult& payResult) const {
    const SlotsPayTableEntryVO& entry = *payResult.PayEntryVO;
    GameEngine::DebugMsg("Pay: Symbol[{0}] MatchCount [{1}]  Line[{2}] Rewards[Multiplier:{3} x Pay:{4} x MinBetRatio:{5} = {6:n0}]",
                         payResult.WinningScatterSymbolVo ? payResult.WinningScatterSymbolVo->Id : entry.MatchSymbol, payResult.MatchCount,
                         payResult.LineVO ? payResult.LineVO->Id : "", currentSpinBetMultiplier, entry.RewardAmount1, MinBetRatio(),
                         payResult.FinalPay);
}

}
