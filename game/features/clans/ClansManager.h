#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/progress/BaseLevelProgressBars.h"
#include "game/features/clans/ClanViewEnum.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/clans/ClansEvent.h"

namespace Com::Velquor::Corvane {

class CorvaneAnalyticsManager;
class NonClanMemberMessageReceiver;
struct ClanSummary;
template <class Response> class ServiceCall;

// The clans on the client: the player's clan and his rights in it, all requests to the backend about clans, the clan's rank and its piggy
// bank. `ClansState` stores the records. This class also connects and disconnects the clan's chat.
class ClansManager : public Object,
                     public virtual IClans,
                     public virtual IClanPurchaseShare,
                     public virtual IClanPiggyBank,
                     public virtual IClanStandingSource {
public:
    static constexpr const char* CLANS_JOIN_COOLDOWN_KEY = "ClansManager.JoinCooldownAt";

    // Called with the backend's answer. If the request fails, an error popup appears instead.
    using OnReply = Delegate<void(Ptr<ClansEvent>)>;

    static ClansManager& Get();

    // The player and his clan

    static bool ClanEnabledForUser();
    // These functions return null or an empty text if the player is in no clan, or if the backend has not sent a record yet.
    static Ptr<ClanTO> CurrentClanTO();
    static Ptr<PlayerClanInfoTO> CurrentMemberTO();
    static std::string CurrentClanId();
    static bool IsInClan() { return bool(CurrentClanTO()); }
    static bool IsPlayerAnAdmin(const std::string& playerId);
    static bool IsClanAdmin();
    static int MembersCount() { return IsInClan() ? CurrentClanTO()->MembersCount() : 0; }
    static bool IsLastMember() { return MembersCount() == 1; }
    static int ClanMaxSize();
    static bool IsClubMaxedOut() { return MembersCount() >= ClanMaxSize(); }
    // How many requests to join the player can answer: none if he isn't an admin, or if the clan is full.
    static int PendingMembersCount();
    static int QuestNotificationsCount();
    static void ClearQuestNotificationsCount();
    static std::string GetYouOrCallsign(const std::string& playerId, const std::string& callsign);

    bool IsClanEnabled() const override { return ClanEnabledForUser(); }
    std::string ClanId() const override { return CurrentClanId(); }
    std::string ClanName() const override { return IsInClan() ? CurrentClanTO()->ClanName : ""; }
    bool IsPlayerAdmin() const override { return IsClanAdmin(); }
    bool IsPlayerInCurrentClan(std::string_view playerId) const override { return IsInClan() && CurrentClanTO()->GetMemberById(playerId); }
    int ClansNotificationCount() const override { return PendingMembersCount(); }
    int UnreadChatMessages() const override;

    // What the player may do

    static bool CanCreateClanByLevel();
    static bool CanCreateClanByCoins();
    static bool CanJoinClanByLevel();
    // Whether the clan was full when it was listed, or when the player tried to join it after that.
    bool IsClanAtMaxSize(const ClanBasicInfoTO& clan) const { return clan.MemberCount >= ClanMaxSize() || foundFull.Contains(clan.ClanId); }
    static bool IsJoinRequestPending(const std::string& clanId);
    // Whether the clan had too many requests when the player asked to join. He can't ask it again before the game's next start.
    bool RecentlyFailedToJoin(const ClanBasicInfoTO& clan) const { return recentlyFailedToJoin.Contains(clan.ClanId); }
    bool CanApplyToClan(const ClanBasicInfoTO& clan) const;
    // Whether the player must wait before he can ask another clan to take him. `SetUserOnJoinCooldown(true)` doesn't prolong a running
    // wait.
    static bool IsUserOnJoinCooldown();
    static void SetUserOnJoinCooldown(bool isOn);

    // Requests to the backend. The player sees a spinner until the reply comes, except for `RequestMyClanInfo`, and for `RequestClanPage`
    // after the first page.

    void RequestCreateNewClan(const std::string& name, const std::string& logo, bool autoAccept, OnReply onReply = {});
    void RequestJoinClan(const std::string& clanId, OnReply onReply = {});
    void RequestLeaveCurrentClan(OnReply onReply = {});
    void AcceptJoinRequest(const std::string& joineeId, OnReply onReply = {});
    void RejectJoinRequest(const std::string& joineeId, OnReply onReply = {});
    void RequestKickPlayerFromClan(const std::string& joineeId, OnReply onReply = {});
    void RequestPromotePlayerInClan(const std::string& playerId, OnReply onReply = {});
    void RequestDemotePlayerInClan(const std::string& playerId, OnReply onReply = {});
    void RequestUpdateClanAutoAccept(bool autoAccept, OnReply onReply = {});
    void RequestUpdateClanDescription(const std::string& description, OnReply onReply = {});
    void RequestClanPage(int page, OnReply onReply = {});
    void SearchClans(const std::string& query, OnReply onReply = {});
    void RequestClanMembers(const std::string& clanId, OnReply onReply);
    void RequestMyClanInfo(Delegate<void(bool)> onDone = {}) override;

    float PurchaseShareConversionRate() const override;
    void RedeemClanPurchaseShare(const std::string& transactionId, Delegate<void(Shared)> onShared) override;
    void RecordRevenueShare(const std::string& productId, float price, std::int64_t coins, float percent,
                            std::int64_t amountShared) override;

    // The clan's chat

    // If the player is in a clan, joins its chat room. If he has asked to join one, listens for the message that he is accepted.
    void ConnectToChatServerAsApplicable();
    void DisconnectFromChatServerAsApplicable();
    // Connects the chat to that server, unless the address is empty or the current one.
    static void FollowChatServer(const std::string& url);
    // Stores the clan's new record. If `clan` is null, fetches it from the backend.
    void OnClanUpdateMessageFromSockets(Ptr<ClanTO> clan);
    void OnPlayerKickedFromClan();

    // The clan's rank. These functions return null if the player is in no clan, or if no row has that level.

    static Ptr<ClanLevelVO> GetClanLevelVO(std::int64_t level);
    static Ptr<ClanLevelVO> CurrentClanLevelVo() { return IsInClan() ? GetClanLevelVO(CurrentClanTO()->Level) : nullptr; }
    static Ptr<ClanLevelVO> NextClanLevelVo() { return IsInClan() ? GetClanLevelVO(CurrentClanTO()->Level + 1) : nullptr; }
    // How many milliseconds are left of the period in which the clan's points decide its next rank; negative after its end.
    static std::int64_t RankRemainingTimeMs();
    // Whether the clan has reached a new level while the game was running, and the player hasn't seen the celebration yet.
    bool ShouldCelebrateLevelUp() const { return CelebratedClanLevel() < newClanLevel && newClanLevel > 1; }
    static int CelebratedClanLevel();
    static void SetCelebratedClanLevel(std::int64_t level);
    std::optional<LevelStanding> ClanStanding() const override;

    // The clan's piggy bank

    static Ptr<ClanPiggyBankConfigVO> PiggyBankConfigVo();
    static std::int64_t FrenzyRemainingTimeMs();
    DateTime FrenzyEnd() const override;
    void AddOnFrenzyExpiredListener(const GameEventListener& listener) override {
        GameEngine::AddEventListener(ClansEvent::OnFrenzyExpired, listener);
    }
    void RemoveOnFrenzyExpiredListener(const GameEventListener& listener) override {
        GameEngine::RemoveEventListener(ClansEvent::OnFrenzyExpired, listener);
    }
    std::string ClanLogo() const override { return IsInClan() ? CurrentClanTO()->Logo : ""; }
    // The coins in the clan's piggy bank. After a member has bought them, they stay for some time, so that the other members can buy them,
    // too. Then the bank begins again with its `SeedAmount`.
    std::int64_t PiggyBankAmount() const override;
    std::int64_t PiggyBankCapacity() const override { return PiggyBankConfigVo() ? PiggyBankConfigVo()->Capacity : 0; }
    bool IsPiggyBankBroken() const override { return IsInClan() && CurrentClanTO()->IsPiggyBankBroken && FrenzyRemainingTimeMs() > 0; }
    std::int64_t PiggyBankExtraAmount() const override { return IsInClan() ? CurrentClanTO()->PiggyBankExtraAmount : 0; }
    std::int64_t ExtraAmountPerBreak() const override;
    List<Contributor> FrenzyContributors() const override;

    // The tab with which the clans' window opens if nothing is new.
    ClanViewEnum LastViewedTab() const { return lastViewedTab; }
    void SetLastViewedTab(ClanViewEnum view) { lastViewedTab = view; }

    void Destroy() override;

protected:
    void OnCreated() override;

private:
    using ActionCall = ServiceCall<ClanServiceResponse>;

    // Sends a request. If it succeeds, calls `take` with the reply.
    Routine Acting(std::function<ActionCall()> send, std::function<void(const ClanServiceResponse&, const ClanActionResult&)> take);
    void ActAsAdmin(std::function<ActionCall()> send, const char* eventType, OnReply onReply,
                    std::function<void(CorvaneAnalyticsManager&, const std::optional<ClanSummary>&)> record);
    void OnCreateClanSuccess(const ClanServiceResponse& reply, const ClanActionResult& result);
    void OnRequestJoinClanSuccess(const std::string& clanId, const ClanActionResult& result, const OnReply& onReply);
    Routine Listing(int page, std::string query, OnReply onReply);
    Routine FetchingMembers(std::string clanId, OnReply onReply);
    Routine FetchingMyClan(Delegate<void(bool)> onDone);
    Routine Sharing(std::string transactionId, Delegate<void(Shared)> onShared);

    void OnClanToUpdate();
    void OnOwnProfileChanged();
    void ListenForAcceptance();
    void DropPendingJoinReceiver();
    void FollowRank();
    static void UpdateExpiryTime(const ClanTO& clan);
    void FollowFrenzy();

    List<std::string> recentlyFailedToJoin;
    List<std::string> foundFull; // clans that were found to be full since the latest list came
    Ptr<NonClanMemberMessageReceiver> nonClanMemberMessageReceiver;
    std::string rankedClanId; // the clan whose level is in `knownLevel`
    std::int64_t knownLevel = 0, newClanLevel = 0;
    Running cycleEnd, frenzyEnd;
    ClanViewEnum lastViewedTab = ClanViewEnum::Info;
};

}
