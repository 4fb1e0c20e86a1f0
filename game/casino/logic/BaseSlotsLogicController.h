#pragma once
#include "game/casino/config/SlotConfigControllers.h"
#include "game/casino/logic/Shown.h"
#include "game/casino/logic/SlotPayResult.h"
#include "game/casino/services/SlotsServiceResponse.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

using Rules::Cell;
class IBattles;

// For each reel its strip, from top to bottom.
using ReelStrips = List<List<Ptr<BaseSlotSymbol>>>;

// The model of one game mode of one machine: the bet, the strips and the result of the current spin. It takes the bet, pays what the
// backend decided and checks that the sums agree; it never looks for wins itself.
class BaseSlotsLogicController : public Object {
public:
    BaseSlotsLogicController(std::string_view slotsConfigId, bool deductBet, bool storesRewards, std::int64_t startingMultiplier,
                             std::int64_t minBet);

    // Makes the symbols and picks the first strips.
    virtual void Init();
    virtual void Destroy();
    const Ptr<Corvane::SlotsConfigVO>& SlotsConfigVO() const { return slotsConfigVO; }
    // The text of the setting that is called the machine's title and `name`; empty when it has none.
    std::string OwnSetting(std::string_view name) const;
    // After a game error this mode neither spins nor pays.
    void OnGameError();
    bool IsFatalGameError() const { return isFatalGameError; }

    // The bet. The pending multiplier is the player's choice; it becomes the spin's when the spin is requested.

    virtual std::string CurrencyId() const;
    virtual std::int64_t MinBet() const { return minBet; }
    // The least bet at that level of a side bet.
    virtual std::int64_t MinBetAt(int /*additionalBetIndex*/) const { return MinBet(); }
    // In a battle, how many times the machine's own minimum the battle's is.
    double MinBetRatio() const;
    std::int64_t CurrentSpinBetMultiplier() const { return currentSpinBetMultiplier; }
    // Sets the pending multiplier too.
    void SetCurrentSpinBetMultiplier(std::int64_t value);
    std::int64_t PendingPlayerBetMultiplier() const { return pendingPlayerBetMultiplier; }
    void SetPendingPlayerBetMultiplier(std::int64_t value) { pendingPlayerBetMultiplier = value; }
    std::int64_t PlayerBet() const { return Saturate::Multiply(CurrentSpinBetMultiplier(), MinBet()); }
    std::int64_t PendingPlayerBet() const { return Saturate::Multiply(PendingPlayerBetMultiplier(), MinBet()); }
    std::int64_t CurrentSpinMultiplierBetLevel() const;
    std::int64_t CorrespondingBetLevel(std::int64_t multiplier) const { return slotsConfigVO->GetSpinMultiplierBetLevel(multiplier); }
    virtual SpinRun Run() const { return currentSpinData ? currentSpinData->Run() : SpinRun(); }
    // Whether the previous reply makes the next spin free, as a respin is.
    virtual bool IsFreeOfCharge() const { return false; }
    bool WasBetDeducted() const { return wasBetDeducted; }
    void UpdateLoyaltyRewards(std::int64_t coinAmount, std::int64_t betMultiplier);

    // Sent with the spin.

    int AdditionalBetIndex() const { return additionalBetIndex; }
    virtual void SetAdditionalBetIndex(int value) { additionalBetIndex = value; }
    std::string AdditionalParams() const { return additionalParams; }
    void SetAdditionalParams(std::string value) { additionalParams = std::move(value); }
    const std::string& CompetitiveGameId() const { return competitiveGameId; }
    void SetCompetitiveGameId(std::string value) { competitiveGameId = std::move(value); }

    // A spin, in this order. Whether the player can afford it is the view's question.

    virtual void RequestSpin();
    virtual void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO = {});
    // A machine that answers false tells of the result itself, later.
    virtual bool PopulateNewSpinIndices(const List<int>& indices);
    // When the last reel has stopped: pays, checks, and gives the wins to show.
    virtual SlotPayResults ProcessResult();

    // The reply, which stays as it came. Until a spin's own arrives it is the previous one.

    const Ptr<const BaseSlotDataSTO>& CurrentSpinData() const { return currentSpinData; }
    virtual void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData);
    // The reply as the machine's own record; empty when it is none.
    template <class T> Ptr<const T> Data() const { return Cast<const T>(currentSpinData); }
    // The newest reply, whichever game mode it is of: it says how far the player's meters are.
    virtual Ptr<const BaseSlotDataSTO> NewestReply() const { return currentSpinData; }
    template <class T> Ptr<const T> Newest() const { return Cast<const T>(NewestReply()); }
    // The server's picture of the result, for each reel the ids from top to bottom. What is shown comes from the strips.
    List<List<std::string>> SlotFace() const;
    bool IsF() const { return isF; }
    void SetIsF(bool value) { isF = value; }
    const List<Ptr<StorageItemSTO>>& Rewards() const { return rewards; }
    void SetRewards(List<Ptr<StorageItemSTO>> value) { rewards = std::move(value); }
    const List<Ptr<CollectionRewardsSTO>>& CollectionsRewards() const { return collectionsRewards; }
    void SetCollectionsRewards(List<Ptr<CollectionRewardsSTO>> value) { collectionsRewards = std::move(value); }
    // The best rank of this game; 0 is none.
    std::int64_t TournamentRank() const { return tournamentRank; }
    void SetTournamentRank(std::int64_t rank);
    const std::string& TournamentTier() const { return tournamentTier; }
    void SetTournamentTier(std::string value) { tournamentTier = std::move(value); }

    // What the spin has won, once it is processed.

    std::int64_t CurrentSpinMatchesWinnings() const { return currentSpinMatchesWinnings; }
    std::int64_t TotalAdditionalPay() const { return totalAdditionalPay; }
    virtual std::int64_t CurrentSpinMatchesAndAdditionalWinnings() const {
        return Saturate::Add(currentSpinMatchesWinnings, TotalAdditionalPay());
    }
    std::int64_t CurrentSpinJackpotWinnings() const { return currentSpinData ? currentSpinData->ProgressivesWins : 0; }
    std::int64_t CurrentSpinMysteryJackpotWinnings() const { return currentSpinData ? currentSpinData->MysteryProgressivesWins : 0; }
    virtual std::int64_t AllWinnings() const;
    virtual std::int64_t AccumulatedWinnings() const;
    virtual std::int64_t PreviousSpinAccumulatedWinnings() const { return 0; }
    double CurrentSpinWinMultiplier() const { return currentSpinWinMultiplier; }
    int CurrentSpinScatterCount() const { return currentSpinScatterCount; }

    // Pays what the player has won with the spin since its reply.
    void PayLater(std::int64_t amount);
    // Both pay what a machine's own feature has won. Only an additional pay counts toward the spin's total.
    void StoreAdditionalPayIfApplicable(const Ptr<IStorageItem>& reward);
    void StoreRewardIfApplicable(const Ptr<IStorageItem>& reward);
    // An amount of the game's currency.
    Ptr<IStorageItem> Coins(std::int64_t amount) const;

    // Symbols and strips

    const List<Ptr<BaseSlotSymbol>>& Symbols() const { return symbols; }
    // Empty for a symbol that is on none of this mode's reels.
    Ptr<BaseSlotSymbol> GetSlotSymbolFromSymbolVO(const Ptr<SlotSymbolVO>& symbolVO) const;
    Ptr<BaseSlotSymbol> GetSlotSymbolFromSymbolVOId(std::string_view symbolVOId) const;
    const ReelStrips& CurrentReelsSymbols() const { return currentReelsSymbols; }
    void AlterCurrentReelsSymbols(ReelStrips newSymbols) { currentReelsSymbols = std::move(newSymbols); }
    virtual ReelStrips GetPositionReelsSymbols(std::string_view setId) const;
    // Loads the reply's reel set, or a random one while there is no reply.
    virtual void InitiateReelSymbols();
    // Changes to a record's reel set without a spin.
    void RefreshCurrentReelsSymbols(const Ptr<const BaseSlotDataSTO>& spinData, bool populateResultIndices);

    // The result grid. Before the first result there is no symbol and every count is 0.

    virtual int NumberOfReels() const { return slotsConfigVO->NumberOfReels(); }
    virtual int NumberOfRowsInReel(int reelIndex) const { return slotsConfigVO->ReelRows(reelIndex); }
    // For each reel, the strip position in each row.
    const List<List<int>>& CurrentSpinIndices() const { return currentSpinIndices; }
    bool HasValidCurrentSpinIndices() const { return !CurrentSpinIndices().IsEmpty() && !CurrentSpinIndices().First().IsEmpty(); }
    // What the machine's rules make of a strip's symbol. One that this mode doesn't have leaves the strip's.
    Shown Resolve(const Shown& symbol) const;
    // A cell outside the grid is reported to the player as an error.
    virtual Ptr<BaseSlotSymbol> GetCurrentResultSymbol(int col, int row, bool forScatters = false) const;
    // Reel by reel, each from the top.
    List<Cell> CellsShowing(std::string_view symbolId) const;

    virtual bool IsWildSymbol(const Ptr<SlotSymbolVO>& symbolVO, int col, int row) const;
    virtual bool IsScatterSymbol(const Ptr<SlotSymbolVO>& symbolVO) const;
    virtual bool IsMatchingSymbol(const Ptr<SlotSymbolVO>& symbol1, const Ptr<SlotSymbolVO>& symbol2, int col, int row) const;
    int NumberOfWildsInLastSpin(int reelIndex) const;
    int NumberOfWildsInAllReels() const;
    int NumberOfSymbolInLastSpin(std::string_view symbolId, int reelIndex) const;
    int NumberOSymbolInAllReels(std::string_view symbolId) const;
    virtual int NumberOfScattersInLastSpin(int reelIndex) const;
    virtual int NumberOfScattersInAllReels() const;
    int NumberOfScattersInPreceedingReels(int reelIndex, bool includePassedReel) const;
    // The reels that show nothing but this symbol.
    List<int> GetStacks(const Ptr<SlotSymbolVO>& target) const;
    // The reels with a wild, by row.
    Dictionary<int, List<int>> GetWildsPositions() const;

    // For analytics and reports

    virtual std::string ExtraAnalyticsParam() const { return {}; }
    std::string TournamentId() const;
    std::string MiniTournamentId() const;
    std::optional<std::string> MiniTournamentTeam() const;
    std::optional<std::string> CurrentBingoDroppedNumbers() const;
    std::string GetStoString() const;
    // The client's face in the server's form.
    std::string SlotFaceStr() const;

protected:
    struct WinTotals {
        std::int64_t client, server;
    };

    void OnCreated() override { CachePayTablesAndTags(); }
    void CachePayTablesAndTags();
    Ptr<BaseSlotSymbol> CreateSymbol(const Ptr<SlotSymbolVO>& symbolVO) { return Create<BaseSlotSymbol>(symbolVO); }
    virtual const List<List<Ptr<SlotSymbolVO>>>& GetConfigReelSymbols(std::string_view setId) const;
    void LoadReelSet(const Ptr<SlotReelSetVO>& set);
    // A record's start position for a reel, inside its strip; a random one when the record has none.
    int GetIndexWithSanity(const List<int>& indices, int col) const;

    // The rules by which the machine shows other symbols than its strips have, for the reels and the counts alike. Asked for each symbol,
    // once there is a record. What it asks about the grid is answered from the strips.
    virtual void Replace(Shown&) const {}

    // Takes the negative bet.
    virtual void DeductBetIfApplicable(std::int64_t deductedBet);
    virtual void CountBattleSpin(IBattles& battle) = 0;
    void DispatchOnSpinResultReadyEvent();

    // The steps of ProcessResult, in their order.
    void DispatchCombinationsEvents(const SlotPayResults& payResults);
    virtual void DetectFreeSpins() = 0;
    // Gives the results to pay and show, such as with those of extra windows.
    virtual SlotPayResults PrePayRewards(SlotPayResults payResults) { return payResults; }
    virtual void PayMatchesWins(const SlotPayResults& payResults);
    void CheckForProgressivesWins();
    void ValidateWins();
    virtual WinTotals GetWinsForValidation() const;
    // A win whose pay entry is unknown is logged and left out.
    SlotPayResults PayResultsOf(const List<Ptr<SlotPayResultInfo>>& infos) const;
    virtual void PrintPayResultDetails(const SlotPayResult& payResult) const;
    void ForgetWins();

    // For machines that work out which symbols a win is made of.
    Ptr<SlotsPayTableEntryVO> GetMatchPayVO(const Ptr<SlotSymbolVO>& targetSymbolVO, int matchesCount) const;
    bool ExistsInPayTable(const Ptr<SlotSymbolVO>& targetSymbolVo) const { return cachedPayTableMatchesDic.Contains(targetSymbolVo); }
    PayEntriesByCount GetPayTableEntriesForTargetSymbol(const Ptr<SlotSymbolVO>& targetSymbolVo) const;
    Ptr<BaseSlotSymbol> GetTargetSymbolForWildMatchCount(const Ptr<BaseSlotSymbol>& targetSymbol) const { return targetSymbol; }
    int IncrementMatchesInReel(int currentMatchesCount, const Ptr<BaseSlotSymbol>&, int, int) const { return currentMatchesCount + 1; }
    bool HasGreaterReward(const SlotPayResult& payResult1, const SlotPayResult& payResult2) const;

    // Empty outside battles.
    Ref<IBattles> Battle() const;

    bool deductBet, storesRewards;
    bool wasBetDeducted = false;
    int currentSpinScatterCount = 0;
    std::int64_t currentSpinMatchesWinnings = 0, totalAdditionalPay = 0;
    double currentSpinWinMultiplier = 0;
    Ptr<SlotReelSetVO> currentReelSetVO;
    ReelStrips currentReelsSymbols;
    List<List<int>> currentSpinIndices;
    PayEntriesBySymbol cachedPayTableMatchesDic;
    PayEntriesByTags cachedPayTableTagsDic;

private:
    template <class Test> int CountInReel(int reelIndex, bool forScatters, Test test) const;
    template <class Count> int SumOverReels(int reels, Count count) const;
    void AwardJackpot(const char* kind, const std::string& rowId, std::int64_t amount);
    void ReportInvalidCell(int col, int row) const;

    Ptr<Corvane::SlotsConfigVO> slotsConfigVO;
    Ptr<const BaseSlotDataSTO> currentSpinData;
    mutable bool isReplacing = false;
    List<Ptr<BaseSlotSymbol>> symbols;
    Dictionary<std::string, Ptr<BaseSlotSymbol>> symbolsById;
    std::int64_t minBet, currentSpinBetMultiplier, pendingPlayerBetMultiplier;
    std::int64_t paidLater = 0, tournamentRank = 0;
    int additionalBetIndex = 0;
    bool isFatalGameError = false, isF = false;
    std::string competitiveGameId, additionalParams, tournamentTier;
    List<Ptr<StorageItemSTO>> rewards;
    List<Ptr<CollectionRewardsSTO>> collectionsRewards;
};

}
