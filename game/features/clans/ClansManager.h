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

// The clans' service: what the player is and may do in a clan, every call about one, its rank and its bank. The records are `ClansState`'s.
// It also keeps the chat connected for as long as that makes sense.
class ClansManager : public Object,
                     public virtual IClans,
                     public virtual IClanPurchaseShare,
                     public virtual IClanPiggyBank,
                     public virtual IClanStandingSource {
public:
    static constexpr const char* CLANS_JOIN_COOLDOWN_KEY = "ClansManager.JoinCooldownAt";

    // Gets the event of the call's reply, after its listeners. When the call fails, the error popup is up and this is let go.
    using OnReply = Delegate<void(Ptr<ClansEvent>)>;

    static ClansManager& Get();

    // Who he is

    static bool ClanEnabledForUser();
    // Empty without a clan, and without a word from the backend.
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
    // The requests that he can answer: none as a plain member, or in a full clan.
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

    // What he may do

    static bool CanCreateClanByLevel();
    static bool CanCreateClanByCoins();
    static bool CanJoinClanByLevel();
    // Also true if the clan has turned out to be full since it was listed.
    bool IsClanAtMaxSize(const ClanBasicInfoTO& clan) const { return clan.MemberCount >= ClanMaxSize() || foundFull.Contains(clan.ClanId); }
    static bool IsJoinRequestPending(const std::string& clanId);
    // The clan had too many requests when he asked. That is remembered until the game ends.
    bool RecentlyFailedToJoin(const ClanBasicInfoTO& clan) const { return recentlyFailedToJoin.Contains(clan.ClanId); }
    bool CanApplyToClan(const ClanBasicInfoTO& clan) const;
    // The player has asked too many clans. Setting the cooldown while it runs does not extend it.
    static bool IsUserOnJoinCooldown();
    static void SetUserOnJoinCooldown(bool isOn);

    // The calls. The spinner turns meanwhile, except for a further page of clans and for his own clan's record.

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
    void RequestClanMembers(const std::string& clanId, OnReply onReply = {});
    void RequestMyClanInfo(Delegate<void(bool)> onDone = {}) override;

    float PurchaseShareConversionRate() const override;
    void RedeemClanPurchaseShare(const std::string& transactionId, Delegate<void(Shared)> onShared) override;
    void RecordRevenueShare(const std::string& productId, float price, std::int64_t coins, float percent,
                            std::int64_t amountShared) override;

    // The chat

    // A member joins his room; an applicant listens for his acceptance.
    void ConnectToChatServerAsApplicable();
    void DisconnectFromChatServerAsApplicable();
    // Connects to that server, unless the address is empty or the present one.
    static void FollowChatServer(const std::string& url);
    // Without a record, asks the backend for one.
    void OnClanUpdateMessageFromSockets(Ptr<ClanTO> clan);
    void OnPlayerKickedFromClan();

    // The rank. The rows are empty without a clan, and above the highest level.

    static Ptr<ClanLevelVO> GetClanLevelVO(std::int64_t level);
    static Ptr<ClanLevelVO> CurrentClanLevelVo() { return IsInClan() ? GetClanLevelVO(CurrentClanTO()->Level) : nullptr; }
    static Ptr<ClanLevelVO> NextClanLevelVo() { return IsInClan() ? GetClanLevelVO(CurrentClanTO()->Level + 1) : nullptr; }
    // What is left of the cycle; negative after its end.
    static std::int64_t RankRemainingTimeMs();
    static std::string RankRemainingTimeString();
    // The clan has risen within this cycle while the game ran, and the player has not been shown that yet.
    bool ShouldCelebrateLevelUp() const { return CelebratedClanLevel() < newClanLevel && newClanLevel > 1; }
    static int CelebratedClanLevel();
    static void SetCelebratedClanLevel(std::int64_t level);
    std::optional<LevelStanding> ClanStanding() const override;

    // The bank

    static Ptr<ClanPiggyBankConfigVO> PiggyBankConfigVo();
    static std::int64_t FrenzyRemainingTimeMs();
    static std::string FrenzyRemainingTimeString();
    DateTime FrenzyEnd() const override;
    void AddOnFrenzyExpiredListener(const GameEventListener& listener) override {
        GameEngine::AddEventListener(ClansEvent::OnFrenzyExpired, listener);
    }
    void RemoveOnFrenzyExpiredListener(const GameEventListener& listener) override {
        GameEngine::RemoveEventListener(ClansEvent::OnFrenzyExpired, listener);
    }
    std::string ClanLogo() const override { return IsInClan() ? CurrentClanTO()->Logo : ""; }
    // After a frenzy the bank holds its seed, also before the backend says so.
    std::int64_t PiggyBankAmount() const override;
    std::int64_t PiggyBankCapacity() const override { return PiggyBankConfigVo() ? PiggyBankConfigVo()->Capacity : 0; }
    bool IsPiggyBankBroken() const override { return IsInClan() && CurrentClanTO()->IsPiggyBankBroken && FrenzyRemainingTimeMs() > 0; }
    std::int64_t PiggyBankExtraAmount() const override { return IsInClan() ? CurrentClanTO()->PiggyBankExtraAmount : 0; }
    std::int64_t ExtraAmountPerBreak() const override;
    List<Contributor> FrenzyContributors() const override;

    // Where the clans' window opens, unless something is new.
    ClanViewEnum LastViewedTab() const { return lastViewedTab; }
    void SetLastViewedTab(ClanViewEnum view) { lastViewedTab = view; }

    void Destroy() override;

protected:
    void OnCreated() override;

private:
    using ActionCall = ServiceCall<ClanServiceResponse>;

    // Sends the call, and hands a successful one's result to `take`.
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
    List<std::string> foundFull; // since the latest list
    Ptr<NonClanMemberMessageReceiver> nonClanMemberMessageReceiver;
    std::string rankedClanId; // whose level `knownLevel` is
    std::int64_t knownLevel = 0, newClanLevel = 0;
    Running cycleEnd, frenzyEnd;
    ClanViewEnum lastViewedTab = ClanViewEnum::Info;
};

}
