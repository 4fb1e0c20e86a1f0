/*
 * Runs the spins of one game mode, from the bet to the symbols on the reels. Init creates the
 * symbols and puts the first strips on the reels. RequestSpin takes the bet and announces the
 * start; the reply then enters through OnSpinResultReceived, which stores it, loads its strips and
 * works out which places are visible. Events tell the rest of the game about each step. In a
 * battle a spin is counted instead of paid, and after a fatal error no new spin starts.
 */
#include "game/casino/logic/BaseSlotsLogicController.h"

#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/casino/logic/GemBets.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CasinoGameModule.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/BattlesContract.h"
#include "game/features/bingo/BingoContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

BaseSlotsLogicController::BaseSlotsLogicController(std::string_view slotsConfigId, bool deductBet, bool storesRewards,
                                                   std::int64_t startingMultiplier, std::int64_t minBet)
    : deductBet(deductBet), storesRewards(storesRewards), slotsConfigVO(GameEngine::GetVO<Corvane::SlotsConfigVO>(slotsConfigId)),
      minBet(minBet), currentSpinBetMultiplier(startingMultiplier), pendingPlayerBetMultiplier(startingMultiplier) {}

void BaseSlotsLogicController::Init() {
    currentSpinIndices = List<List<int>>::Filled(NumberOfReels(), {});
    symbolsById.Clear();
    // The symbols must exist before InitiateReelSymbols, which looks up each place of the strips
    // in `symbolsById`.
    for (const Ptr<SlotSymbolVO>& row : slotsConfigVO->UniqueSymbolsVOs()) symbolsById.Set(row->Id, CreateSymbol(row));
    symbols = symbolsById.Values();
    InitiateReelSymbols();
}

void BaseSlotsLogicController::Destroy() {
    for (const Ptr<BaseSlotSymbol>& symbol : std::exchange(symbols, {})) symbol->Destroy();
    symbolsById.Clear();
}

// The key is the machine's title directly followed by `name`. If this machine has no such setting,
// the result is an empty string, which is normal as long as another machine has one.
std::string BaseSlotsLogicController::OwnSetting(std::string_view name) const {
    const auto& settings = GameSettings();
    const auto keyOf = [&](CasinoGamesEnum game) { return std::string(MachineDescription::TitleOf(game)).append(name); };
    if (const std::string key = keyOf(slotsConfigVO->CasinoGamesEnum()); settings.Has(key)) return settings.GetText(key);

    // Logs an error if no machine has such a setting, as the name must be misspelt then.
    const auto isKnown = [&](const MachineDescription& machine) { return settings.Has(keyOf(machine.game)); };
    if (!name.empty() && !MachineDescription::All().Any(isKnown)) GameEngine::LogError("No machine has a setting [{0}].", name);
    return "";
}

void BaseSlotsLogicController::OnGameError() {
    // From now on RequestSpin returns at once.
    isFatalGameError = true;
    // Synchronises the player at the next start, as the server may have counted a spin that is never shown or paid here.
    if (IPlayerStateManager* state = GameEngine::FindService<IPlayerStateManager>()) state->RequestStateSyncOnNextStartup();
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnFatalError, this);
}

// Null outside a battle, so callers also use the result as the test for being in one.
Ref<IBattles> BaseSlotsLogicController::Battle() const {
    return competitiveGameId.empty() ? nullptr : Ref<IBattles>(&*GameEngine::GetService<IBattles>());
}

std::string BaseSlotsLogicController::CurrencyId() const {
    const auto& settings = GameSettings();
    return CorvaneEngine::IsInvitational() ? settings.InvitationalCurrencyId() : settings.RegularCurrencyId();
}

Ptr<IStorageItem> BaseSlotsLogicController::Coins(std::int64_t amount) const {
    return BaseStorageItem::FromStorageItemSTO({CurrencyId(), amount});
}

// How this mode's minimum bet compares with the configured one, rounded to two decimals. With 50
// against 150, 33.33 is rounded to 33, which gives 0.33. Outside a battle it is 1.
double BaseSlotsLogicController::MinBetRatio() const {
    return competitiveGameId.empty() ? 1 : std::nearbyint(100.0 * double(MinBet()) / double(slotsConfigVO->MinBet)) / 100;
}

void BaseSlotsLogicController::SetCurrentSpinBetMultiplier(std::int64_t value) {
    currentSpinBetMultiplier = value;
    // The pending multiplier follows, or the next RequestSpin would go back to the older choice.
    SetPendingPlayerBetMultiplier(value);
}

// In a battle the battle sets the level, and the multiplier of the spin plays no part.
std::int64_t BaseSlotsLogicController::CurrentSpinMultiplierBetLevel() const {
    const auto battle = Battle();
    return battle ? battle->BetLevel() : CorrespondingBetLevel(currentSpinBetMultiplier);
}

void BaseSlotsLogicController::RequestSpin() {
    if (isFatalGameError) return;
    // Reset before the battle checks, so that a refused, free or battle spin doesn't keep the mark
    // of an earlier paid one.
    wasBetDeducted = false;
    if (const auto battle = Battle()) {
        if (battle->IsFatalError()) return;
        // Only a base game spin that costs something needs a remaining battle spin. Free spins and
        // other modes go on at 0, so a feature won with the last spin can still be played.
        if (dynamic_cast<IBaseGameLogicController*>(this) && !IsFreeOfCharge() && battle->RemainingSpins() < 1)
            return GameEngine::LogError("Player is out of competitive spins.");
    }
    ForgetWins();
    // The player's choice takes effect here, and must do so before the bet is worked out from it.
    SetCurrentSpinBetMultiplier(pendingPlayerBetMultiplier);
    // The bet is passed as a change of the balance, and so is negative: a minimum bet of 100 at
    // multiplier 5 gives -500. Saturating arithmetic stops at the limits of the type instead of
    // overflowing.
    DeductBetIfApplicable(Saturate::Subtract(0, Saturate::Multiply(MinBet(), currentSpinBetMultiplier)));
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnStartSpinRequestSuccess, this);
}

// `deductedBet` is zero or negative. The order of the checks matters: a free spin costs nothing
// even in a battle, and a battle spin never touches the coins.
void BaseSlotsLogicController::DeductBetIfApplicable(std::int64_t deductedBet) {
    if (IsFreeOfCharge()) return;
    if (const auto battle = Battle()) return CountBattleSpin(*battle);
    if (!deductBet) return;
    // Turns -500 back into 500, for the total and the event. The storage and the loyalty rewards
    // get the negative number.
    const std::int64_t bet = Saturate::Subtract(0, deductedBet);
    GameEngine::GetService<IStorageManager>()->Store(Coins(deductedBet));
    CasinoGameModule::TotalSpent = Saturate::Add(CasinoGameModule::TotalSpent, bet);
    wasBetDeducted = true;
    UpdateLoyaltyRewards(deductedBet, currentSpinBetMultiplier);
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnBetDeducted, this, bet);
}

void BaseSlotsLogicController::UpdateLoyaltyRewards(std::int64_t coinAmount, std::int64_t betMultiplier) {
    // Eligibility depends on the bet level and on whether the player is a high roller;
    // invitational play is never eligible. The spending is reported in either case, together with
    // this answer.
    const bool isEligible = ValidBetLevelForGemCollection(CorrespondingBetLevel(betMultiplier), CorvaneEngine::IsHighRoller(), false) &&
                            !CorvaneEngine::IsInvitational();
    GameEngine::GetStateController<PlayerStatsStateController>()->CoinsSpendingToLoyaltyFragments(coinAmount, isEligible);
}

void BaseSlotsLogicController::SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) {
    currentSpinData = std::move(spinData);
    // This amount belongs to the previous record, and must not carry over to the new one.
    paidLater = 0;
}

// The order matters: the record is stored first, so that listeners to OnSpinAnswered find it, and
// the strips are loaded before the indices, which wrap at the strips' lengths. A preset reel set
// takes precedence over the one that the reply names.
void BaseSlotsLogicController::OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO) {
    SetCurrentSpinData(spinData);
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnSpinAnswered, this);
    if (presetReelSetVO) LoadReelSet(presetReelSetVO);
    else RefreshCurrentReelsSymbols(spinData, false);
    if (PopulateNewSpinIndices(spinData->ResultIndices)) DispatchOnSpinResultReadyEvent();
}

void BaseSlotsLogicController::DispatchOnSpinResultReadyEvent() {
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnSpinResultReady, this);
}

// Lists the visible places of each reel, from its stop index downwards. A strip is a ring: with 30
// places, a stop at 29 and 3 rows, the places are 29, 0 and 1.
bool BaseSlotsLogicController::PopulateNewSpinIndices(const List<int>& indices) {
    currentSpinIndices.Resize(NumberOfReels());
    for (int col = 0; col < NumberOfReels(); ++col) {
        const int start = GetIndexWithSanity(indices, col);
        currentSpinIndices[col].Clear();
        for (int row = 0; row < NumberOfRowsInReel(col); ++row)
            currentSpinIndices[col].Add((start + row) % CurrentReelsSymbols()[col].Count());
    }
    return true;
}

// Returns an index that is valid for the reel's strip, from 0 to its length minus 1. On a strip of
// 30 places, 32 becomes 2. A reel for which the reply has no index stops at a random place.
int BaseSlotsLogicController::GetIndexWithSanity(const List<int>& indices, int col) const {
    const int length = CurrentReelsSymbols()[col].Count();
    // An empty strip has no valid index, and the remainder below would divide by zero.
    if (length == 0) Throw(Format("Reel {0} of [{1}] has no strip", col, slotsConfigVO->Id));
    const int index = (indices.HasIndex(col) ? indices[col] : Random::Shared().Range(0, 10)) % length;
    // In C++ the remainder keeps the sign of the dividend: -1 % 30 is -1, which becomes 29 here.
    return index < 0 ? index + length : index;
}

// Splits the record's text into reels at '&' and into symbol ids at '~': "A~B&C~D" becomes [A, B]
// and [C, D]. Empty parts are dropped, so a reel without symbols leaves no empty list. Without a
// record the result is empty.
List<List<std::string>> BaseSlotsLogicController::SlotFace() const {
    return Text::Split(currentSpinData ? currentSpinData->SlotFace : "", '&', Text::Empties::Drop).Select([](const std::string& reel) {
        return Text::Split(reel, '~', Text::Empties::Drop);
    });
}

void BaseSlotsLogicController::SetTournamentRank(std::int64_t rank) {
    // A smaller number is a better rank, and 0 means that none is known yet. After rank 5, a 3 is
    // taken and announced, but a 7 or another 5 is ignored.
    if (rank < 0 || (tournamentRank != 0 && rank >= tournamentRank)) return;
    tournamentRank = rank;
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnTournamentRankUp, this, rank);
}

void BaseSlotsLogicController::ForgetWins() {
    currentSpinMatchesWinnings = totalAdditionalPay = 0;
    currentSpinWinMultiplier = 0;
}

Ptr<BaseSlotSymbol> BaseSlotsLogicController::GetSlotSymbolFromSymbolVO(const Ptr<SlotSymbolVO>& symbolVO) const {
    return symbolVO ? symbolsById.Get(symbolVO->Id) : nullptr;
}

Ptr<BaseSlotSymbol> BaseSlotsLogicController::GetSlotSymbolFromSymbolVOId(std::string_view symbolVOId) const {
    return symbolVOId.empty() ? nullptr : GetSlotSymbolFromSymbolVO(GameEngine::GetVO<SlotSymbolVO>(symbolVOId));
}

const List<List<Ptr<SlotSymbolVO>>>& BaseSlotsLogicController::GetConfigReelSymbols(std::string_view setId) const {
    return GameEngine::GetConfigController<SlotReelsPositionsConfigController>()->GetPositionReelsSymbols(setId);
}

// Turns configuration rows into this controller's own symbol objects. Equal ids give the same
// object, so converting a symbol changes it in all its places on the strips.
ReelStrips BaseSlotsLogicController::GetPositionReelsSymbols(std::string_view setId) const {
    return GetConfigReelSymbols(setId).Select([&](const List<Ptr<SlotSymbolVO>>& strip) {
        return strip.Select([&](const Ptr<SlotSymbolVO>& row) { return GetSlotSymbolFromSymbolVO(row); });
    });
}

void BaseSlotsLogicController::InitiateReelSymbols() {
    // Uses the last record only if it is of this game mode. One of another mode names a reel set of that mode.
    const bool namesSet = currentSpinData && currentSpinData->SlotConfigId == slotsConfigVO->Id && !currentSpinData->ReelsSetId.empty();
    const Ptr<SlotReelSetVO> named = namesSet ? GameEngine::GetVO<SlotReelSetVO>(currentSpinData->ReelsSetId) : nullptr;
    // Without a usable set in the record, the reels start with a random one of this mode, so that
    // there is something to show before the first spin.
    LoadReelSet(named ? named : SlotsConfigConfigController::GetRandomSlotPositionSet(*slotsConfigVO));
}

// Puts the strips that the reply names on the reels. If they are unknown, the present ones stay, so that the reels can still stop and the
// spin is paid.
void BaseSlotsLogicController::RefreshCurrentReelsSymbols(const Ptr<const BaseSlotDataSTO>& spinData, bool populateResultIndices) {
    const Ptr<SlotReelSetVO> set = RowNamed<SlotReelSetVO>(spinData->ReelsSetId);
    if (set) LoadReelSet(set);
    else GameEngine::LogError("[{0}] has no reel set [{1}]", slotsConfigVO->Id, spinData->ReelsSetId);
    // Comes after loading, as the indices are fitted to the strips that are on the reels now.
    if (populateResultIndices) PopulateNewSpinIndices(spinData->ResultIndices);
}

// Sets the strips and their configuration row together, so that both describe the same set.
void BaseSlotsLogicController::LoadReelSet(const Ptr<SlotReelSetVO>& set) {
    currentReelsSymbols = GetPositionReelsSymbols(set->Id);
    currentReelSetVO = set;
}

// The service is looked up with FindService, as it may be absent; the id is then empty. The
// functions below treat mini tournaments and bingo in the same way.
std::string BaseSlotsLogicController::TournamentId() const {
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    return tournaments ? tournaments->TournamentId(CorvaneEngine::IsInvitational()) : "";
}

std::string BaseSlotsLogicController::MiniTournamentId() const {
    const auto* tournaments = GameEngine::FindService<IMiniTournaments>();
    return tournaments ? tournaments->MiniTournamentId(*this) : "";
}

std::optional<std::string> BaseSlotsLogicController::MiniTournamentTeam() const {
    const auto* tournaments = GameEngine::FindService<IMiniTournaments>();
    return tournaments ? tournaments->MiniTournamentTeam(*this) : std::nullopt;
}

std::optional<std::string> BaseSlotsLogicController::CurrentBingoDroppedNumbers() const {
    const auto* bingo = GameEngine::FindService<IBingo>();
    return bingo ? bingo->DroppedNumbers() : std::nullopt;
}

std::string BaseSlotsLogicController::GetStoString() const { return ToJson(currentSpinData); }

// Writes the symbols that the reels show here in the format that SlotFace reads, with '~' between
// symbols and '&' between reels.
std::string BaseSlotsLogicController::SlotFaceStr() const {
    try {
        List<std::string> reels;
        for (int col = 0; col < NumberOfReels(); ++col) {
            List<std::string> ids;
            for (int row = 0; row < NumberOfRowsInReel(col); ++row) {
                // Each place is read twice. The first reading, with `true`, only finds out whether
                // a scatter is there; the second passes `true` again for a scatter and `false` for
                // other symbols, and gives the id that is written.
                const bool isScatter = IsScatterSymbol(GetCurrentResultSymbol(col, row, true)->SymbolVO());
                ids.Add(GetCurrentResultSymbol(col, row, isScatter)->Id());
            }
            reels.Add(Text::Join(ids, "~"));
        }
        return Text::Join(reels, "&");
    } catch (const std::exception&) {
        // An exception on the way becomes this text, so the caller gets a string in that case too.
        return "Error obtaining client slot face";
    }
}

}
