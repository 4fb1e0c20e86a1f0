#pragma once
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/logic/Shown.h"
#include "game/casino/logic/SlotPayResult.h"
#include "game/casino/services/SlotsServiceResponse.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

using Rules::Cell;
class IBattles;

// The strip of each reel, from top to bottom.
using ReelStrips = List<List<Ptr<BaseSlotSymbol>>>;

// The logic of one game mode of one machine: the bet, the strips and the result of the current spin. It takes the bet, pays what the
// backend has decided, and checks the sums. It never works out wins itself.
class BaseSlotsLogicController : public Object {
public:
    BaseSlotsLogicController(std::string_view slotsConfigId, bool deductBet, bool storesRewards, std::int64_t startingMultiplier,
                             std::int64_t minBet);

    // Makes the symbols and chooses the first strips.
    virtual void Init();
    virtual void Destroy();
    const Ptr<Corvane::SlotsConfigVO>& SlotsConfigVO() const { return slotsConfigVO; }
    // The text of the machine's setting whose name is its title followed by `name`; empty if there is none.
    std::string OwnSetting(std::string_view name) const;
    // Stops this game mode after an error: it neither spins nor pays any more.
    void OnGameError();
    bool IsFatalGameError() const { return isFatalGameError; }

    // The bet. The pending multiplier is what the player has chosen. It becomes that of the current spin when a spin is requested.

    virtual std::string CurrencyId() const;
    virtual std::int64_t MinBet() const { return minBet; }
    // The minimum bet if the player has chosen the extra bet with this index; 0 stands for none.
    virtual std::int64_t MinBetAt(int /*additionalBetIndex*/) const { return MinBet(); }
    // In a battle, the battle's minimum bet divided by the machine's own. Otherwise 1.
    double MinBetRatio() const;
    std::int64_t CurrentSpinBetMultiplier() const { return currentSpinBetMultiplier; }
    // Sets the multiplier for the current spin and the pending one.
    void SetCurrentSpinBetMultiplier(std::int64_t value);
    std::int64_t PendingPlayerBetMultiplier() const { return pendingPlayerBetMultiplier; }
    void SetPendingPlayerBetMultiplier(std::int64_t value) { pendingPlayerBetMultiplier = value; }
    std::int64_t PlayerBet() const { return Saturate::Multiply(CurrentSpinBetMultiplier(), MinBet()); }
    std::int64_t PendingPlayerBet() const { return Saturate::Multiply(PendingPlayerBetMultiplier(), MinBet()); }
    std::int64_t CurrentSpinMultiplierBetLevel() const;
    std::int64_t CorrespondingBetLevel(std::int64_t multiplier) const { return slotsConfigVO->GetSpinMultiplierBetLevel(multiplier); }
    virtual SpinRun Run() const { return currentSpinData ? currentSpinData->Run() : SpinRun(); }
    // Whether the next spin takes no bet, such as a respin that the last reply has won.
    virtual bool IsFreeOfCharge() const { return false; }
    bool WasBetDeducted() const { return wasBetDeducted; }
    void UpdateLoyaltyRewards(std::int64_t coinAmount, std::int64_t betMultiplier);

    // What is sent with the request for a spin

    int AdditionalBetIndex() const { return additionalBetIndex; }
    virtual void SetAdditionalBetIndex(int value) { additionalBetIndex = value; }
    std::string AdditionalParams() const { return additionalParams; }
    void SetAdditionalParams(std::string value) { additionalParams = std::move(value); }
    const std::string& CompetitiveGameId() const { return competitiveGameId; }
    void SetCompetitiveGameId(std::string value) { competitiveGameId = std::move(value); }

    // The steps of a spin. The functions stand in the order in which they are called. The view has checked before whether the player can
    // pay for the spin.

    virtual void RequestSpin();
    virtual void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO = {});
    // Works out which positions of its strip each reel will show. `indices` has the first of them for each reel, as the backend's reply
    // says. Returns false if the machine itself calls DispatchOnSpinResultReadyEvent later.
    virtual bool PopulateNewSpinIndices(const List<int>& indices);
    // Called when the last reel has stopped: pays the wins, checks the sums, and returns the wins to show.
    virtual SlotPayResults ProcessResult();

    // The backend's reply to the latest spin, unchanged. While a spin waits for its reply, this is still the reply to the spin before.

    const Ptr<const BaseSlotDataSTO>& CurrentSpinData() const { return currentSpinData; }
    virtual void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData);
    // The reply as a record of type `T`; null if it has another type.
    template <class T> Ptr<const T> Data() const { return Cast<const T>(currentSpinData); }
    // The reply that says what the player has collected so far. After a free game, the base game returns the free game's last reply here,
    // as its own is older.
    virtual Ptr<const BaseSlotDataSTO> NewestReply() const { return currentSpinData; }
    template <class T> Ptr<const T> Newest() const { return Cast<const T>(NewestReply()); }
    // The symbols that the player sees at the end of the spin, as the reply lists them: for each reel, their ids from top to bottom. Some
    // may differ from those on the strips.
    List<List<std::string>> SlotFace() const;
    bool IsF() const { return isF; }
    void SetIsF(bool value) { isF = value; }
    const List<Ptr<StorageItemSTO>>& Rewards() const { return rewards; }
    void SetRewards(List<Ptr<StorageItemSTO>> value) { rewards = std::move(value); }
    const List<Ptr<CollectionRewardsSTO>>& CollectionsRewards() const { return collectionsRewards; }
    void SetCollectionsRewards(List<Ptr<CollectionRewardsSTO>> value) { collectionsRewards = std::move(value); }
    // The player's best tournament rank since he opened the machine; 0 for none.
    std::int64_t TournamentRank() const { return tournamentRank; }
    void SetTournamentRank(std::int64_t rank);
    const std::string& TournamentTier() const { return tournamentTier; }
    void SetTournamentTier(std::string value) { tournamentTier = std::move(value); }

    // What the spin has won. Only valid after ProcessResult.

    std::int64_t CurrentSpinMatchesWinnings() const { return currentSpinMatchesWinnings; }
    std::int64_t TotalAdditionalPay() const { return totalAdditionalPay; }
    virtual std::int64_t CurrentSpinMatchesAndAdditionalWinnings() const {
        return Saturate::Add(currentSpinMatchesWinnings, TotalAdditionalPay());
    }
    std::int64_t CurrentSpinJackpotWinnings() const { return currentSpinData ? currentSpinData->ProgressivesWins : 0; }
    std::int64_t CurrentSpinMysteryJackpotWinnings() const { return currentSpinData ? currentSpinData->MysteryProgressivesWins : 0; }
    virtual std::int64_t AllWinnings() const;
    virtual std::int64_t AccumulatedWinnings() const;
    double CurrentSpinWinMultiplier() const { return currentSpinWinMultiplier; }

    // Pays a prize of the last spin that its reply didn't contain yet, as the player had to choose it first.
    void PayLater(std::int64_t amount);
    // These two functions pay what a machine's own feature has won. StoreAdditionalPayIfApplicable also adds it to the spin's total. Use
    // the other one if the total already includes it.
    void StoreAdditionalPayIfApplicable(const Ptr<IStorageItem>& reward);
    void StoreRewardIfApplicable(const Ptr<IStorageItem>& reward);
    // Returns `amount` of the currency that is played for, as an item.
    Ptr<IStorageItem> Coins(std::int64_t amount) const;

    // Symbols and strips

    const List<Ptr<BaseSlotSymbol>>& Symbols() const { return symbols; }
    // Returns the object that stands for this symbol in this game mode. Null if none of the mode's reels has the symbol.
    Ptr<BaseSlotSymbol> GetSlotSymbolFromSymbolVO(const Ptr<SlotSymbolVO>& symbolVO) const;
    Ptr<BaseSlotSymbol> GetSlotSymbolFromSymbolVOId(std::string_view symbolVOId) const;
    const ReelStrips& CurrentReelsSymbols() const { return currentReelsSymbols; }
    void AlterCurrentReelsSymbols(ReelStrips newSymbols) { currentReelsSymbols = std::move(newSymbols); }
    virtual ReelStrips GetPositionReelsSymbols(std::string_view setId) const;
    // Loads the reel set that the reply names, or a random one if there is no reply.
    virtual void InitiateReelSymbols();
    // Loads the reel set that the record names. With `populateResultIndices`, the result grid also gets the symbols of the record's result.
    void RefreshCurrentReelsSymbols(const Ptr<const BaseSlotDataSTO>& spinData, bool populateResultIndices);

    // The symbols of the latest result. Before the first one, `GetCurrentResultSymbol` returns null, and the functions that count symbols
    // return 0.

    virtual int NumberOfReels() const { return slotsConfigVO->NumberOfReels(); }
    virtual int NumberOfRowsInReel(int reelIndex) const { return slotsConfigVO->ReelRows(reelIndex); }
    // For each reel, the strip position in each row.
    const List<List<int>>& CurrentSpinIndices() const { return currentSpinIndices; }
    bool HasValidCurrentSpinIndices() const { return !CurrentSpinIndices().IsEmpty() && !CurrentSpinIndices().First().IsEmpty(); }
    // Returns the symbol that is shown and counted in place of `symbol`, as a reply can change symbols, for example to let wilds stick
    // (`Replace`). If this game mode doesn't have the new symbol, the one on the strip stays.
    Shown Resolve(const Shown& symbol) const;
    // The symbol in this cell of the result. For a cell outside the grid returns null, and an error popup opens.
    virtual Ptr<BaseSlotSymbol> GetCurrentResultSymbol(int col, int row, bool forScatters = false) const;
    // The cells that show the symbol, reel by reel and each from the top.
    List<Cell> CellsShowing(std::string_view symbolId) const;

    virtual bool IsWildSymbol(const Ptr<SlotSymbolVO>& symbolVO, int col, int row) const;
    virtual bool IsScatterSymbol(const Ptr<SlotSymbolVO>& symbolVO) const;
    int NumberOfWildsInLastSpin(int reelIndex) const;
    int NumberOfWildsInAllReels() const;
    int NumberOfSymbolInLastSpin(std::string_view symbolId, int reelIndex) const;
    int NumberOSymbolInAllReels(std::string_view symbolId) const;
    virtual int NumberOfScattersInLastSpin(int reelIndex) const;
    virtual int NumberOfScattersInAllReels() const;
    int NumberOfScattersInPreceedingReels(int reelIndex, bool includePassedReel) const;

    // For analytics and reports

    virtual std::string ExtraAnalyticsParam() const { return {}; }
    std::string TournamentId() const;
    std::string MiniTournamentId() const;
    std::optional<std::string> MiniTournamentTeam() const;
    std::optional<std::string> CurrentBingoDroppedNumbers() const;
    std::string GetStoString() const;
    // The symbols that the client shows, in the same form as the server's SlotFace.
    std::string SlotFaceStr() const;

protected:
    struct WinTotals {
        std::int64_t client, server;
    };

    Ptr<BaseSlotSymbol> CreateSymbol(const Ptr<SlotSymbolVO>& symbolVO) { return Create<BaseSlotSymbol>(symbolVO); }
    virtual const List<List<Ptr<SlotSymbolVO>>>& GetConfigReelSymbols(std::string_view setId) const;
    void LoadReelSet(const Ptr<SlotReelSetVO>& set);
    // Returns the position of a reel's top row on its strip, from the `indices` of a record. If they lack this reel, returns a random
    // position, so that it shows something.
    int GetIndexWithSanity(const List<int>& indices, int col) const;

    // Override this if replies can change symbols, such as for wilds that stick. The new symbol is both shown and counted. If you look at
    // the grid from inside your override, you get the strips' symbols, not the replaced ones.
    virtual void Replace(Shown&) const {}

    // Takes the player's bet, unless the spin is free. `deductedBet` is the bet as a negative number.
    virtual void DeductBetIfApplicable(std::int64_t deductedBet);
    virtual void CountBattleSpin(IBattles& battle) = 0;
    void DispatchOnSpinResultReadyEvent();

    // The steps of ProcessResult, in their order.
    void DispatchCombinationsEvents(const SlotPayResults& payResults);
    virtual void DetectFreeSpins() = 0;
    // Override this to add wins that are paid and shown with the others, such as those of extra windows.
    virtual SlotPayResults PrePayRewards(SlotPayResults payResults) { return payResults; }
    virtual void PayMatchesWins(const SlotPayResults& payResults);
    void CheckForProgressivesWins();
    void ValidateWins();
    virtual WinTotals GetWinsForValidation() const;
    // Turns the wins of a reply into results, with the rows of the configuration that describe them. Leaves out a win whose pay entry is
    // unknown, and logs an error.
    SlotPayResults PayResultsOf(const List<Ptr<SlotPayResultInfo>>& infos) const;
    virtual void PrintPayResultDetails(const SlotPayResult& payResult) const;
    void ForgetWins();

    // Null outside battles.
    Ref<IBattles> Battle() const;

    bool deductBet, storesRewards;
    bool wasBetDeducted = false;
    std::int64_t currentSpinMatchesWinnings = 0, totalAdditionalPay = 0;
    double currentSpinWinMultiplier = 0;
    Ptr<SlotReelSetVO> currentReelSetVO;
    ReelStrips currentReelsSymbols;
    List<List<int>> currentSpinIndices;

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
