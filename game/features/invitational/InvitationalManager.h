#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/invitational/InvitationalContract.h"
#include "game/features/invitational/InvitationalReplyRecords.h"
#include "game/features/tournaments/Tournament.h"
#include "game/features/tournaments/TournamentsContract.h"

namespace Com::Velquor::Corvane {

// Sent when the player's request to get or to use the entry code of an invitational tournament has succeeded or failed.
class InvitationalEvent : public BaseGameEvent {
public:
    static constexpr const char *OnPlayerInfo = "InvitationalEvent.OnPlayerInfo",
                                *OnPlayerInfoFailed = "InvitationalEvent.OnPlayerInfoFailed",
                                *OnLinkSuccess = TournamentEvents::OnLinkSuccess, *OnLinkFail = "InvitationalEvent.OnLinkFail",
                                *OnCodePurchasedWithEconomyItem = "InvitationalEvent.OnCodePurchasedWithEconomyItem";

    explicit InvitationalEvent(std::string_view eventType, Ptr<Backend::InvitationalPlayerInfo> info = {})
        : BaseGameEvent(eventType), InvitationalPlayerInfo(std::move(info)) {}

    Ptr<Backend::InvitationalPlayerInfo> InvitationalPlayerInfo;
};

struct InboxManagerEvent;
struct StoreManagerEvent;

// Lets the player enter invitational tournaments, which are played with chips. Functions without a tournament as parameter are about the
// one on the lobby's tile. The player has to enter each tournament anew.
class InvitationalManager : public Object, public virtual IInvitational {
public:
    static constexpr const char *RetryCountKey = "InvitationalManager.RetryCount",
                                *RetryCooldownStartKey = "InvitationalManager.RetryCooldownStart",
                                *PurchasedCodeKey = "InvitationalManagerPurchasedCodeFor", *EmailKey = "InvitationalManager.Email";
    // The name of `OpenWindow`'s parameter for a code. With it, the window opens at the form and fills in the code.
    static constexpr const char* CodeParameter = "Code";

    static bool IsEnabled();

    // Returns the tournament for the lobby's tile: one that is running, starts soon or has ended recently. Null if there is none.
    static Ptr<Tournament> TournamentForInvitationalTile();
    static bool CheckTimespansForTournament(const TournamentTO& tournament);
    std::string TournamentIdForTile() const override;
    bool ShouldDisplayInvitationalTile() const override;
    bool IsInvitationalMember() const override;

    // The settings that only invitational tournaments have, such as the price of the entry. Empty for another tournament.
    static InvitationalConfig ConfigOf(const TournamentTO& tournament);
    static bool RequiresPayment(const TournamentTO& tournament) { return !ConfigOf(tournament).Cost.IsEmpty(); }
    // Returns what the given rank wins, where 0 is the first; null if it wins nothing.
    static Ptr<InvitationalRewardConfig> GetRewardForTournament(const TournamentTO& tournament, std::int64_t rank) {
        return ConfigOf(tournament).RewardOfPlace(rank);
    }

    // Whether the player has bought an invitation code for this tournament on this device. He has then already seen the summary of prizes
    // and costs, so it is skipped.
    static bool ShouldSkipSummaryForTournament(const TournamentTO& tournament);
    static void SaveCodePurchased();

    // The player's e-mail address and entry code, for the form to enter a tournament. The address is the one that he typed last, or else
    // that of his account. The code is empty if he must buy an entry first.
    static void KeepEmail(const std::string& email);
    static std::string KnownEmail();
    std::string KnownCode() const;

    // Each of these functions sends a request, and shows the spinner until the reply comes. Then it dispatches an `InvitationalEvent` or
    // opens the error popup. `cost` is null for a free code.
    void PurchaseInvitationalCode(const std::string& email, const Ptr<InvitationalCost>& cost) { Start(Purchasing(email, cost)); }
    void Enroll(const std::string& email, const std::string& code) { Start(Enrolling(email, code)); }
    void RequestLinkInvitation(const std::string& code) { Start(Linking(code)); }
    void RequestInvitationPlayerData(const std::string& code) { Start(LookingUp(code)); }

    // Whether the player may enter another code. After too many refused codes, he must wait some time.
    static bool CanRequestPlayerData();
    static int RetryCount();
    static DateTime RetryCooldownEnd();

    // Claims the prize, which comes as an inbox message. `onClaimed` is called only if the claim succeeds; otherwise the error popup opens.
    void Claim(Ptr<TournamentTO> tournament, std::int64_t rank, const std::string& tier, Delegate<void()> onClaimed) {
        Start(Claiming(std::move(tournament), rank, tier, std::move(onClaimed)));
    }
    static void RemoveFromWonTournaments(const std::string& tournamentId);

    void Destroy() override { Listen(false); }

protected:
    void OnCreated() override { Listen(true); }

private:
    void Listen(bool isOn);
    void OnPurchaseGranted(const StoreManagerEvent& event);
    void OnMessageCollected(const InboxManagerEvent& event);
    Routine Purchasing(std::string email, Ptr<InvitationalCost> cost);
    Routine Enrolling(std::string email, std::string code);
    Routine Linking(std::string code);
    Routine LookingUp(std::string code);
    Routine Claiming(Ptr<TournamentTO> tournament, std::int64_t rank, std::string tier, Delegate<void()> onClaimed);
    static void OnEnrollSuccess(const SaveInvitationalServiceResponse& reply);
    static void OnCodeRefused(const char* eventType);
};

InvitationalManager& Invitationals();

}
