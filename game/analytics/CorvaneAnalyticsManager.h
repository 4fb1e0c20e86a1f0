/*
 * Declares the single object that features and framework services report to, under several
 * interfaces at once. It holds all the shared state: the sink that each wrapper is created with,
 * the list of wrappers, the advertising ID and the results that wait to be sent. Init starts the
 * list, AppendAdjustManager and AppendFacebook lengthen it, ToggleRudderManager(false) takes one
 * wrapper out and Destroy empties it. RecordCustomEvent and RecordPurchase walk that list, so what
 * they deliver depends on how far start-up has come.
 */
#pragma once
#include "framework/services/analytics/IAnalyticsManager.h"
#include "framework/services/assets/bundles/IBundleLoadErrorLog.h"
#include "framework/services/gateway/IGatewayAnalytics.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/data/gateway/IBackendErrorAnalytics.h"
#include "game/data/player/IPlayerAnalytics.h"

namespace Com::Velquor::Pelmont {
class IAnalyticsLibraryWrapper;
}

namespace Com::Velquor::Corvane {

// The fixed underlying type lets this header pass the enum by value without including its list of
// values. It has to match the type in the enum's definition, or the code won't compile.
enum class CasinoGameLoadSource : std::int32_t;
// Declared only, though Event returns it by value. That is enough for a declaration; code that
// calls or defines Event needs the full type.
class AnalyticsEvent;
class IAnalyticsSink;
struct BlackjackAnalyticsTO;
struct SpinResultAnalyticsTO;

// Records what happens in the game, for several analytics services. Features call the function that is named after what has happened. The
// manager builds the event and passes it to the wrapper of each service. The functions are implemented in `events/`, one file for each
// heading below.
class CorvaneAnalyticsManager : public Object,
                                public virtual IAnalyticsManager,
                                public virtual IGatewayAnalytics,
                                public virtual IBackendErrorAnalytics,
                                public virtual IPlayerAnalytics,
                                public virtual IBundleLoadErrorLog {
public:
    // Each key is a complete text except GameLastLogTimeKey. As a game's name is added to that
    // one, two games never share an entry, and a load time logged for one game doesn't hold back
    // that of another.
    static constexpr const char* GameInitTimeKey = "CorvaneAnalyticsManager.GameInitTimeKey";
    static constexpr const char* LobbyLastLogTimeKey = "CorvaneAnalyticsManager.LobbyLastLogTimeKey";
    static constexpr const char* GameLastLogTimeKey = "CorvaneAnalyticsManager.GameLastLogTimeKey_"; // followed by the game's name
    static constexpr const char* FirstSpinKey = "CorvaneAnalyticsManager.FirstSpinKey";

    // Makes a manager, registers it under each of its interfaces and calls Init. Without a sink, a JsonLinesAnalyticsSink is used.
    static Ptr<CorvaneAnalyticsManager> CreateAndRegister(Ptr<IAnalyticsSink> sink = {});

    // Stores the sink and marks the advertising ID as not available; no wrapper exists until Init.
    // The sink must not be null, because PauseSession and Destroy use it without a check.
    // CreateAndRegister takes care of this by making a default one.
    explicit CorvaneAnalyticsManager(Ptr<IAnalyticsSink> sink);
    // Defined in the .cpp, where the wrapper and result types that are only declared above are
    // included in full.
    ~CorvaneAnalyticsManager() override;

    // The functions for start-up, in the order in which the game calls them. A service that is added later doesn't get the earlier events.

    void Init() override;
    // Call this once, after Init. It doesn't look for an existing Adjust wrapper, so a second call
    // would add another, and each event would then go to both. Calling it before Init would fill
    // the list and make Init stop with a warning.
    void AppendAdjustManager();
    // Init has already added the wrapper, so this switches it on or off and doesn't create it.
    // Passing false also takes it out of the list for good: after false, a call with true finds
    // nothing to enable and logs a warning.
    void ToggleRudderManager(bool isEnabled);
    // Needs at least one wrapper in the list, so Init must have run; otherwise it logs an error
    // and adds nothing. Repeated calls are harmless, as it returns when a Facebook wrapper is
    // present.
    void AppendFacebook();

    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    void ResumeSession() override;
    // Pauses the wrappers and then flushes the sink. It doesn't itself call the two `Fire…`
    // functions below, so call those first if a batch that is still being collected should be sent
    // before the pause.
    void PauseSession() override;
    // Leaves the manager with an empty list but keeps its sink and advertising ID. Init may be
    // called again afterwards, and it starts with fresh batches.
    void Destroy() override;

    // Only the ID is used. An empty one doesn't erase an ID that is already known, so a failed
    // request can't undo a successful one.
    void OnAdvertisingIdResult(std::string_view advertisingId, bool trackingEnabled, std::string_view errorMsg);
    // Gives no value as long as the stored text is still AnalyticsUtils::NotAvailable, so callers
    // don't have to know that marker.
    std::optional<std::string> GetAdvertisingId() const override;
    AnalyticsData EventsCommonData() const override;
    AnalyticsData EventsEssentialData() const override;
    static std::string GetABTestTags();
    static std::string GetABTestVariants();

    // Every wrapper is handed the same Ptr, one after the other. A wrapper that changed the data
    // would change it for those that come after it.
    void RecordCustomEvent(std::string_view eventType, Ptr<AnalyticsData> eventData) override;
    // With debugLog the event is also written to the game's log, after it has gone to the
    // wrappers. The log line appears even when the list is empty, so it doesn't prove that a
    // service got the event.
    void RecordCustomEvent(std::string_view eventType, Ptr<AnalyticsData> eventData, bool debugLog);
    // Does nothing for a price of 0 or before there is a wrapper. Otherwise it adds the player's
    // clan membership, updates the SKAdNetwork conversion value from the total payments and then
    // passes one record to each wrapper. Price and amountPurchased are both doubles and stand side
    // by side, so the compiler won't notice if they are swapped.
    void RecordPurchase(std::string_view id, double price, double amountPurchased, std::string_view currency, OptionalText store,
                        std::string_view transactionId);
    // Static, as it only writes to the log and needs neither wrappers nor sink.
    static void LogCustomEvent(std::string_view eventType, const AnalyticsData& eventData);

    // Results. Several spins or rounds are sent together as one event; `Fire…` sends what has been collected so far.

    void RecordSpinResult(const FinishedSpin& spin);
    void FireSpinResultEvent();
    void RecordBlackjackResult(std::int64_t bet, std::int64_t win, std::string_view dealerHand, std::string_view playerHands);
    void FireBlackjackResultEvent();

    // Gameplay.

    void RecordSpinLootDrop(std::string_view gameId, CasinoGamesEnum gameEnum, std::int64_t betLevel, std::string_view rewardType,
                            std::int64_t rewardAmount, OptionalText collectionEventId, OptionalText holidayEventId, bool isPrestige);
    void RecordFeatureGameSelection(std::string_view gameId, CasinoGamesEnum gameEnum, int currentTriggerCount,
                                    std::string_view featureGameType, bool playFeature);
    // The level of the bet comes before its multiplier here, but after it in
    // RecordHyperBonusPurchase. Both are 64-bit integers, so a call copied from one to the other
    // compiles with the two values swapped.
    void RecordAutoSpinSelection(std::string_view gameId, CasinoGamesEnum gameEnum, int numberOfSpins, std::int64_t bet,
                                 std::int64_t betLevel, std::int64_t betMultiplier);
    void RecordResumeGameInvoked(std::string_view gameId, CasinoGamesEnum gameEnum);
    void RecordHyperBonusClick(CasinoGamesEnum casinoGameEnum);
    void RecordHyperBonusCancel(CasinoGamesEnum casinoGameEnum);
    // The last four texts can be left out from the end only. To give just a questId, pass {} for
    // miniTournamentPoolTag and bingoId first; a text placed directly after betLevel would be
    // taken as the pool tag.
    void RecordHyperBonusPurchase(CasinoGamesEnum casinoGameEnum, std::string_view gameId, int spins, std::int64_t cost,
                                  std::int64_t betMultiplier, std::int64_t betLevel, OptionalText miniTournamentPoolTag = {},
                                  OptionalText bingoId = {}, OptionalText questId = {}, OptionalText clanQuestId = {});
    void RecordOutOfSyncSpin(const OutOfSyncSpin& spin) override;
    // Reports that the server and the client count different coins or XP. The last two arguments are the player's record on each side, as
    // JSON texts. A "PlayerSecret" in them is removed.
    void RecordSyncStateError(CasinoGamesEnum gameEnum, std::int64_t serverCoins, std::int64_t clientCoins, std::int64_t serverXP,
                              std::int64_t clientXP, OptionalText battleId, bool isHighRoller, std::string_view serverPlayerTO,
                              std::string_view clientPlayerTO) override;
    void RecordNotEnoughPopupAction(std::string_view action);
    void RecordLowCoinPromoPopupAction(std::string_view action);
    // Has to keep the exact name and parameters of the interface, or `override` won't compile. The
    // rewards come as two pairs of type and amount, and either type can be missing.
    void RecordeLevelUpEvent(int level, OptionalText rewardType1, std::int64_t rewardAmount1, OptionalText rewardType2,
                             std::int64_t rewardAmount2) override;
    void RecordBingoRewardClaim(std::string_view bingoId, std::string_view wonLineIndices, std::string_view wonLineNumbers,
                                std::string_view ranking, std::string_view rewardType);
    void RecordScratcherClaim(const ScratcherSummary& scratcher, OptionalText winSource, std::int64_t rewardAmount);

    // Store.

    void RecordStoreOpen(std::string_view moduleId);
    void RecordBuyProductClick(std::string_view productStoreId);
    // Sends the event for a random part of the calls only. The setting "AnalyticsOfferDisplayedSampleRate" says how large that part is.
    void RecordSpecialOfferDisplayed(std::string_view offerId);
    void RecordSpecialOfferBuyClick(std::string_view offerId, std::string_view productId);
    void RecordSpecialOfferDismissClick(std::string_view offerId);
    void RecordProductOfferDisplayed(std::string_view productId);
    void RecordProductOfferBuyClick(std::string_view productId);
    void RecordProductOfferDismissClick(std::string_view productId);
    void RecordUpsellOfferCollection(std::string_view productId, int multiplier, std::int64_t coinAmount);
    void RecordChainSalesEventClaim(std::string_view salesLevelId, float salesLevelPrice, int level, std::string_view rewardType,
                                    std::int64_t rewardAmount);
    void RecordGamePassClaim(std::string_view gamePassId, std::int64_t coins, std::int64_t vipPts, std::int64_t gems,
                             const Dictionary<std::string, std::int64_t>& chests, const Dictionary<std::string, std::int64_t>& scratchers,
                             std::int64_t seasonLevel, bool isPremium);

    // Lobby.

    void RecordSettingsViewClosed(float sfxVolume, float musicVolume, float ambienceVolume);
    void RecordHelpButtonClick();
    // Whether the setting "EnableMenuTileAnalyticsOn" names this tile of the menu. Check this before calling the two functions below.
    static bool IsMenuTileReported(std::string_view id);
    void RecordMenuTileViewed(std::string_view id, OptionalText context);
    void RecordMenuTileClicked(std::string_view id, OptionalText context);
    void RecordOpenLeaderboard();
    void RecordOpenTournaments(OptionalText tournamentType);
    void RecordOpenEvent(std::string_view eventName);
    void RecordOpenHighRoller(bool isHighRoller);
    void RecordWhatsNewDisplayed(std::string_view id, std::string_view action, double assetLoadTime, bool isCached);
    void RecordWelcomeFUE();
    // The function for callers that may run several times a day is RecordDailyLoginOncePerDay;
    // this one promises no such limit.
    void RecordDailyLoginEvent(std::string_view source);
    // Records the daily login, and returns true, unless it was already recorded today. An empty source is reported as "organic".
    bool RecordDailyLoginOncePerDay(std::string_view source = {});
    void RecordTermsSeen(std::string_view latestVersion);
    void RecordTermsClicked(bool accepted, std::string_view latestVersion, float pageScroll);
    void RecordRateUsDisplayed(std::string_view variant);
    void RecordRateUsClicked(std::string_view variant);
    void RecordRateUsDismissed(std::string_view variant);
    void RecordRateUsFailed(std::string_view variant);

    // Social.

    void RecordFacebookIncentivePopup(bool isLoggedIn, std::int64_t amount);
    void RecordFacebookFollowPopup(bool isAccepted);
    void RecordFacebookLikeButtonClick();
    void RecordFBIncentiveClaim(std::int64_t amount);
    void RecordPushNotificationsPopupClicked(bool isAccepted);
    // All three are optional because Sign in with Apple hands the app the user's name only at the
    // first authorisation. At later logins there may be nothing to pass.
    void RecordAppleLogin(OptionalText firstName, OptionalText lastName, OptionalText email);
    // The existing address is optional, for a player who had none before; the new one is required.
    void RecordEmailSubscription(std::string_view eventID, OptionalText existingEmail, std::string_view newEmail);
    void RecordPushNotificationReceived(std::string_view id);
    void RecordPushNotificationClick(std::string_view id);
    void RecordLocalNotificationReceived(std::string_view id, std::string_view name);
    void RecordLocalNotificationClick(std::string_view id, std::string_view name);
    void RecordDeepLinkRewarded(std::string_view deepLinkId, std::string_view rewardType, std::int64_t rewardAmount);
    void RecordGiftSendEvent(int count, std::string_view recipientUserName, std::string_view recipientId, bool isFbFriend,
                             std::string_view giftType);

    // Competition: clans, invitational tournaments, battles and raids.

    void RecordCreateClan(const ClanSummary& clan, std::int64_t coinCost);
    void RecordClanApplication(std::string_view applyToClanId, std::string_view applyToClanName);
    // In the functions from here to RecordClanSetAutoAccept the clan may be absent, so a caller
    // whose clan data isn't loaded can pass std::nullopt. RecordCreateClan and
    // RecordCreateRevShare take a reference to a clan and need a real one.
    void RecordClanAcceptJoin(const std::optional<ClanSummary>& clan, std::string_view targetPlayerId);
    void RecordClanRejectJoin(const std::optional<ClanSummary>& clan, std::string_view targetPlayerId);
    void RecordClanKickPlayer(const std::optional<ClanSummary>& clan, std::string_view targetPlayerId);
    void RecordClanPromotePlayer(const std::optional<ClanSummary>& clan, std::string_view playerIdToPromote);
    void RecordClanDemotePlayer(const std::optional<ClanSummary>& clan, std::string_view playerIdToDemote);
    // Takes the type of the event as an argument, unlike the functions above, whose names fix the
    // action.
    void RecordClanTargetPlayerAction(const std::optional<ClanSummary>& clan, std::string_view eventType, std::string_view targetPlayerId);
    void RecordClanLeave(const std::optional<ClanSummary>& clan);
    void RecordClanSetAutoAccept(const std::optional<ClanSummary>& clan, bool autoAccept);
    // The price and the percentage are floats, the two amounts 64-bit integers. Numbers convert
    // silently between these types, so only the order of the arguments tells them apart.
    void RecordCreateRevShare(const ClanSummary& clan, std::string_view productStoreName, float purchasePrice,
                              std::int64_t purchaseCoinAmount, float sharePercent, std::int64_t shareAmount, bool shared);
    void RecordCIVTEntry(std::string_view id, std::string_view action, std::string_view price);
    void RecordInvitationRedeemed(std::string_view code, bool redeemStatus);
    void RecordBattleMatchMaking(std::string_view battleId, CasinoGamesEnum selectedGame, std::int64_t betChoice, bool isFBProfile,
                                 std::int64_t totalBattles, std::int64_t rank, int winRatio, int matchMakingSeconds);
    // The game is a text here, while RecordBattleMatchMaking takes the enum. A text for winLossTie
    // can be made with GetWinLossTieString.
    void RecordBattleEnd(std::string_view battleId, std::string_view selectedGameEnum, std::int64_t betChoice, std::string_view winLossTie,
                         std::int64_t totalWin, std::int64_t playerBalance, bool isAbandoned, std::int64_t timeSinceSpinsEnded);
    void RecordBattleRedeem(std::int64_t redeemAmount);
    void RecordBattleDisconnected(std::string_view battleId, bool isWinning, std::string_view source);
    // Pairs of flags in a row are easy to swap: the hard reload comes before the soft one, and
    // isBattleDone follows them. isValidReconnection stands apart, after the time.
    void RecordBattleReconnected(std::string_view battleId, bool requireHardReload, bool requireSoftReload, bool isBattleDone,
                                 std::int64_t disconnectionTime, bool isValidReconnection);
    void RecordBattleSendEmote(std::string_view battleId, std::string_view emoteId);
    void RecordBattleViewOpponentProfile(std::string_view battleId);
    void RecordBattlePlayerSpinsEnded(std::string_view battleId, std::int64_t opponentNumberOfSpins);
    // The tie is tested first, so isWin doesn't matter then: (true, true) gives "TIE", (false,
    // true) "WIN" and (false, false) "LOSS". The view refers to a string literal and stays valid
    // for the whole run.
    static std::string_view GetWinLossTieString(bool isTie, bool isWin) { return isTie ? "TIE" : isWin ? "WIN" : "LOSS"; }
    void RecordRaidStealEvent(std::string_view playerId, std::int64_t totalReward, int betMultiplier, std::int64_t vipLevel,
                              std::int64_t stashCoinAmount);
    void RecordRaidStashEvent(std::int64_t totalReward, std::int64_t betMultiplier, std::int64_t vipLevel, std::int64_t stashCoinAmount);
    void RecordRaidSpinResult(std::string_view winType, std::int64_t betMultiplier, std::int64_t totalAmount, std::int64_t stashCoinAmount);

    // Progression: quests, journeys, puzzles, collections and holidays.

    void RecordQuestButtonClick(bool hasActiveQuest);
    // The scratcher is optional, since an item's reward can be of another type. RecordQuestClaim
    // below requires one.
    void RecordQuestItemClaim(std::string_view questId, std::string_view questItemId, std::string_view rewardType,
                              std::int64_t rewardAmount, const std::optional<ScratcherSummary>& scratcher,
                              std::int64_t minutesSinceQuestStart, bool isClanQuest);
    void RecordQuestClaim(std::string_view questId, const ScratcherSummary& scratcher, std::int64_t scratcherAmount,
                          std::int64_t minutesSinceQuestStart, int vipPointsCollected, std::int64_t vipLevel);
    void RecordQuestTimeExpired(std::string_view questId, std::string_view questState, int numberOfCompletedQuestItems,
                                std::int64_t elapsedTimeMinutes);
    void RecordJourneyLocationCompletion(std::string_view seasonId, std::string_view mapId, int index);
    void RecordJourneyRewardsClaim(std::string_view playerDataSeasonId, std::string_view currentMapId, const RewardTotals& rewards);
    void RecordPuzzleMilestoneCompleted(std::string_view eventId, std::string_view puzzleId, std::string_view milestoneId);
    void RecordPuzzleMilestoneClaimed(std::string_view eventId, std::string_view puzzleId, std::string_view milestoneId,
                                      const RewardTotals& rewards);
    void RecordCollectionLootBoxOpen(std::string_view chestId, const List<std::string>& cardIds, const CardCollectionProgress& progress);
    void RecordCardCollectionEventClaim(std::string_view bookId, std::string_view rewardType, std::int64_t rewardAmount,
                                        const CardCollectionProgress& progress);
    void RecordHolidayCalendarClaim(std::string_view calendarRewardsRewardItem, std::int64_t calendarRewardsAmount);
    void RecordHolidayCalendarBonusClaim(std::string_view rewardItem, std::int64_t amount);
    // The season's balance is a double and the current balance a 64-bit integer. A double holds
    // whole numbers exactly only up to 2^53, so the first can lose its last digits when very
    // large.
    void RecordSeasonMapUpgrade(std::string_view mapId, double totalSeasonCoinBalance, std::int64_t currentBalance,
                                std::string_view purchasedBuildingId, std::int64_t purchasedBuildingCost, int progress, int seasonProgress,
                                int starCount);

    // Rewards and loyalty.

    void RecordDailyBonusClaim(std::string_view id, std::int64_t bonusAmount, std::int64_t jackpotReward, int loginCount,
                               std::int64_t spinReward);
    void RecordDailyRewardClaim(std::string_view id, std::int64_t rewardAmount, std::int64_t minutesSinceReady,
                                std::int64_t rewardMultiplier, int vipPointsRewarded, int vipLevel);
    void RecordGiftboxClaim(std::int64_t rewardAmount);
    void RecordAchievementClaim(std::string_view id, std::int64_t coinReward, std::int64_t gemReward, std::int64_t xpReward);
    // The type of the last argument picks between this overload and the next, not bookingType. A
    // caller therefore has to pass a bookingType that fits the summary.
    void LogBookingServiceSuccess(std::string_view bookingId, LoyaltyRewardBookingTypeEnum bookingType, const BuffetBookingSummary& buffet);
    void LogBookingServiceSuccess(std::string_view bookingId, LoyaltyRewardBookingTypeEnum bookingType, const RoomBookingSummary& booking);
    // Cancelling has this one form, for rooms; there is no overload that takes a
    // BuffetBookingSummary.
    void LogBookingCancelSuccess(std::string_view bookingId, LoyaltyRewardBookingTypeEnum bookingType, const RoomBookingSummary& booking);
    void RecordLoyaltyUpdateButtonClick();

    // Load times, in milliseconds, and errors. Each load time is sent at most once in the interval that the settings name. `name` is that
    // of the calling module, and isn't sent, as each module has an event of its own.

    void RecordGameInitTime(std::string_view name, std::int64_t totalLoadTime, std::int64_t playerDataLoadTime,
                            std::int64_t manifestSyncTime, std::int64_t iapInitTime, std::int64_t assetsLoadTime, bool isNewUser);
    void RecordPlayerHomeLoadTime(std::string_view name, std::int64_t totalLoadTime, std::int64_t totalInitTime, std::int64_t uiInitTime);
    void RecordCasinoGameLoadTime(std::string_view name, CasinoGamesEnum casinoGame, std::int64_t totalLoadTime,
                                  std::int64_t assetsLoadTime, std::int64_t serverResponseTime, bool isAssetsCached,
                                  CasinoGameLoadSource source);
    // Takes std::string references instead of the string views used elsewhere, because an override
    // must repeat the parameter types of its interface. The same holds for the three error
    // functions with this style below.
    void LogServiceMethodResponseTime(const std::string& serviceMethod, std::int64_t responseMs, std::int64_t processedMs) override;
    void LogLobbyFPS();
    void RecordTransitionError(std::string_view moduleName);
    void LogServiceErrorEvent(int resultCode, const std::string& responseName, std::int64_t httpResponseCode) override;
    void LogBatchError(const std::string& batcherUrl, const std::string& batchParam, std::int64_t httpResponseCode) override;
    void LogBundleLoadError(const std::string& bundleUrl, const std::string& error, std::int64_t httpResponseCode) override;

private:
    // Starts an event. Values can then be added before it is sent.
    AnalyticsEvent Event(std::string_view name);
    // Defined in the .cpp, so it can be used only there. The name serves the log line alone; the
    // wrapper's type decides what is created.
    template <class Wrapper> void Append(std::string_view name);
    // Returns the wrapper of the given type, or null if it was never added or has been removed.
    template <class Wrapper> Ptr<Wrapper> Find() const;

    // Takes the new result as an argument because it isn't part of the batch yet. The check after
    // combining has no argument, as by then the batch contains it.
    bool ShouldFireSpinResultPreCombine(const SpinResultAnalyticsTO& next) const;
    bool ShouldFireSpinResultPostCombine() const;
    bool ShouldFireBlackjackResultPreCombine() const;

    // Shared by all wrappers, so one flush covers what each of them has written to it.
    Ptr<IAnalyticsSink> sink;
    // The order of adding is the order of delivery. Being empty also serves as a state: Init runs
    // only then, and AppendFacebook refuses to.
    List<Ptr<IAnalyticsLibraryWrapper>> wrappers; // empty before Init
    // Holds AnalyticsUtils::NotAvailable until an ID arrives.
    std::string advertisingId;
    // One record is enough for many spins, because SpinResultAnalyticsTO::Absorb adds their
    // amounts together. Null means that no spin is waiting, as after Init.
    Ptr<SpinResultAnalyticsTO> spinResults;
    // Unlike the spins, these are kept as a list of separate records, not as one sum.
    List<Ptr<BlackjackAnalyticsTO>> blackjackResults;
};

}
