#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/state/BasePlayerStateController.h"
#include "game/data/player/PlayerServiceResponse.h"

namespace Com::Velquor::Corvane {

// Why the backend has sent the player's records. Each road takes a slightly different share of them.
enum class RecordsRoad { Fetch, Validation, FullSync };

// The half of PlayerStatsStateController that keeps what the backend sends beside the player's own record. None of it is written to a file.
class PlayerRecordsController : public BasePlayerStateController {
public:
    static constexpr const char* OnGiftBoxChanged = "GiftBoxEvent.GiftBoxChanged";
    static constexpr const char* OnGamePassStateUpdated = "GamePassEvents.OnGamePassStateUpdated";

    // The quest that is announced to start later.
    struct NextQuest {
        std::string id;
        DateTime startUtcTime, endUtcTime;
    };

    using BasePlayerStateController::BasePlayerStateController;

    // The session.

    const std::string& TargetManifestVersion() const { return session.ManifestVersion; }
    bool IsFirstLogin() const { return isFirstLogin; }
    void ClearFirstLogin() { isFirstLogin = false; }
    const List<Ptr<ABTestTO>>& ABTests() const { return abTests; }
    List<Ptr<ServiceMessageTO>>& ServiceMessagesList() { return standing.ServiceMessages; }
    Ptr<Pelmont::TermsConfig> TermsConfig() const { return standing.TermsNConditionsResponse; }
    void OnAcceptedTerms() { standing.TermsNConditionsResponse = nullptr; }
    Ptr<ShowUpdateButtonTO> ShowUpdateButtonConfig() const { return standing.ShowUpdateButtonConfig; }
    Ptr<LobbyGamesConfigTO> LobbyGamesConfig() const { return standing.LobbyGamesConfig; }
    const JsonValue& WhatsNew() const { return standing.WhatsNew; }

    // Credentials: never log them.

    const std::string& PlayerToken() const { return standing.PlayerToken; }
    void SetPlayerToken(std::string_view token) { standing.PlayerToken = token; }
    const std::string& IntercomAccountId() const { return session.IntercomAccountId; }
    const std::string& IntercomHash() const { return session.IntercomHash; }
    const std::string& IntercomiOSKey() const { return session.IntercomIOSKey; }
    const std::string& IntercomAndroidKey() const { return session.IntercomAndroidKey; }
    std::int64_t SpinToken() const { return spinToken; }
    void SetSpinToken(std::int64_t token) { spinToken = token; }
    std::int64_t BJToken() const { return bjToken; }
    void SetBJToken(std::int64_t token) { bjToken = token; }

    // Games to resume. A pending game without a GameId is none.

    Ptr<BaseSlotDataSTO> LastSpinSTO() const { return session.LastSpinSTO; }
    void SetLastSpinSTO(Ptr<BaseSlotDataSTO> spin) { session.LastSpinSTO = std::move(spin); }
    bool HasUnfinishedGame() const;
    const JsonValue& PendingBlackjackGameSto() const { return session.PendingBlackjackGameSto; }
    void SetPendingBlackjackGameSto(const JsonValue& game);
    const JsonValue& PendingCompetitiveGameInfo() const { return session.CompetitiveInfo; }
    void SetPendingCompetitiveGameInfo(const JsonValue& game);
    bool HasUnfinishedCompetitiveGame() const { return hasUnfinishedCompetitiveGame; }
    void SetHasUnfinishedCompetitiveGame(bool value) { hasUnfinishedCompetitiveGame = value; }
    bool IsBattleSuspended() const { return isBattleSuspended; }
    std::int64_t RedeemedBattleFees() const { return session.RedeemedBattleFee; }
    void SetRedeemedBattleFees(std::int64_t fees) { session.RedeemedBattleFee = fees; }

    // Jackpots. A record that is null leaves the stored one.

    void UpdateProgressivesValues(const JsonValue& progressivesTO, const JsonValue& currentMystery, const JsonValue& nextMystery);
    // By the id of the pool's row.
    const Dictionary<std::string, std::int64_t>& LocalProgressivesDic() const { return localProgressives; }
    const JsonValue& CurrentMysteryProgressiveTO() const { return currentMysteryProgressive; }
    const JsonValue& NextMysteryProgressiveTO() const { return nextMysteryProgressive; }

    // VIP and store.

    Ptr<Backend::VIPStatusTO> VIPStatusTO() const { return vipStatus; }
    void SetVIPStatusTO(Ptr<Backend::VIPStatusTO> status);
    Ptr<VIPTierVO> VipTier() const { return vipStatus ? vipStatus->VIPTierVO : nullptr; }
    int VipLevel() const { return VipTier() ? VipTier()->Level : 0; }
    float LoyaltyDiscount() const { return VipTier() ? VipTier()->LoyaltyDiscount : 0; }
    std::int64_t GiftBoxValue() const { return giftBoxValue; }
    void SetGiftBoxValue(std::int64_t value);
    std::int64_t PiggyBankAmount() const { return piggyBankAmount; }
    void SetPiggyBankAmount(std::int64_t amount) { piggyBankAmount = amount; }
    int PiggyBankLevel() const { return piggyBankLevel; }
    std::int64_t PiggyBankBreakCounter() const { return piggyBankBreakCounter; }
    const JsonValue& StoreOffers() const { return standing.StoreOffers; }
    void SetStoreOffers(JsonValue offers) { standing.StoreOffers = std::move(offers); }
    const JsonValue& StoreSale() const { return standing.StoreSale; }
    const std::string& RecentTransactions() const { return standing.RecentTransactions; }
    const JsonValue& OfferUpSellConfig() const { return standing.OfferUpSellConfig; }
    const JsonValue& ChainSalesPlayerInfoTO() const { return standing.ChainSalesPlayerInfoTO; }
    const JsonValue& GamePassConfig() const { return standing.GamePassConfig; }
    const JsonValue& PlayerGamePassTO() const { return playerGamePass; }
    void UpdateGamePassPlayerTO(const JsonValue& pass);

    // Rewards.

    const JsonValue& DailyRewards() const { return standing.DailyRewards; }
    std::int64_t DailyRewardsMultiplier() const { return standing.DailyRewardsMultiplier; }
    std::int64_t DailyRewardsMultiplierEndTimeMs() const { return standing.DailyRewardsMultiplierEndTime; }
    double DailyRewardsMultiplierLevel() const { return standing.DailyRewardsMultiplierLevel; }
    std::int64_t LastWheelSpinTimeMs() const { return standing.LastWheelSpinTime; }
    const JsonValue& InboxTO() const { return standing.InboxTO; }
    int InboxCount() const { return standing.InboxTO["Messages"].Count(); }
    bool IsHolidayCalendarAvailableForToday() const { return standing.IsHolidayCalendarAvailableToClaim; }
    const std::string& TodayAsPST() const { return standing.TodayAsPST; }
    const JsonValue& Scratchers() const { return scratchers; }
    void UpdatePlayerScratchers(const JsonValue& tickets) { scratchers = tickets; }

    // Tournaments and clans. A clan or member record without its id is ignored; null means that there is none.

    const JsonValue& TournamentsConfig() const { return standing.TournamentsConfigTO; }
    const JsonValue& InvitationalTournamentsConfig() const { return standing.InvitationalTournamentsConfigTO; }
    const JsonValue& BattleTournamentsConfig() const { return standing.CompetitiveTournamentsConfig; }
    const JsonValue& MiniTournamentsConfig() const { return standing.MiniTournamentsConfigTO; }
    const List<std::string>& InvitationalTournamentsEnrolled() const { return standing.InvitationalTournamentsEnrolled; }
    const std::string& WonTournaments() const { return standing.WonTournaments; }
    const std::string& WonMiniTournaments() const { return standing.WonMiniTournaments; }
    void SetWonMiniTournaments(std::string_view entries) { standing.WonMiniTournaments = entries; }
    bool IsClanEnabled() const { return standing.IsClanEnabled; }
    const JsonValue& ClanMemberTO() const { return clanMember; }
    void UpdateClanMemberTO(const JsonValue& member);
    const JsonValue& ClanTO() const { return clan; }
    void UpdateClanTo(const JsonValue& newClan);
    void UpdateClanData(const JsonValue& newClan, const JsonValue& member, std::optional<bool> isClanEnabled = {});
    std::string ClanId() const;
    std::string ClanName() const;

    // Quests, collections and side games.

    const JsonValue& ActiveQuestTO() const { return activeQuest; }
    void UpdateActiveQuestTO(const JsonValue& quest);
    const JsonValue& ActiveClanQuestTO() const { return activeClanQuest; }
    void UpdateActiveClanQuestTO(const JsonValue& quest);
    const NextQuest& NextQuestInfo() const { return nextQuest; }
    void UpdateNextQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime);
    const NextQuest& NextClanQuestInfo() const { return nextClanQuest; }
    void UpdateNextClanQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime);
    bool IsSeasonMapEnabledAndActive() const { return standing.IsSeasonMapEnabledAndActive; }
    const JsonValue& ActiveCardCollectionSeasons() const { return standing.ActiveCardCollectionSeasons; }
    const JsonValue& PlayerJourneyData() const { return standing.PlayerJourneyData; }
    const JsonValue& PuzzleInfo() const { return standing.PuzzleInfo; }
    const JsonValue& BingoConfigTO() const { return standing.BingoConfigTO; }
    const JsonValue& BingoCardTO() const { return bingoCard; }
    void SetBingoCardTO(const JsonValue& card) { bingoCard = card; }

protected:
    // The reply must have its PlayerTO.
    void TakeRecords(const FetchPlayerServiceResponse& reply, RecordsRoad road);

private:
    StandingRecords standing;
    SessionRecords session;
    List<Ptr<ABTestTO>> abTests;
    Ptr<Backend::VIPStatusTO> vipStatus;
    Dictionary<std::string, std::int64_t> localProgressives;
    JsonValue currentMysteryProgressive, nextMysteryProgressive;
    JsonValue clan, clanMember, activeQuest, activeClanQuest, scratchers, playerGamePass, bingoCard;
    NextQuest nextQuest, nextClanQuest;
    std::int64_t spinToken = 0, bjToken = 0, giftBoxValue = 0, piggyBankAmount = 0, piggyBankBreakCounter = 0;
    int piggyBankLevel = 0;
    bool isFirstLogin = false, isBattleSuspended = false, hasUnfinishedCompetitiveGame = false;
};

}
