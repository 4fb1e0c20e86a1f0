#include "game/features/invitational/InvitationalManager.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/inbox/InboxManager.h"
#include "game/features/invitational/InvitationalSettings.h"
#include "game/features/store/StoreContract.h"
#include "game/features/store/StoreManagerEvent.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentServices.h"
#include "game/features/tournaments/TournamentsState.h"
#include "game/features/tournaments/WonList.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(InvitationalTournamentRewards, InvitationalTournamentRewardsVO)

namespace {

using CostField = std::optional<std::string>;

// Gets an entry code for an invitational tournament. The fields are the player's e-mail address, and the type and value of the price.
constexpr BackendService<PurchaseInvitationalCodeResponse, SecretField, CostField, CostField> PurchaseInvitationalCodeService{
    "playerService", "purchaseInvitationalCode"};
// The fields are the code and the e-mail address.
constexpr BackendService<SaveInvitationalServiceResponse, SecretField, SecretField> EnrollInvitationalPlayer{"playerService",
                                                                                                             "enrollInvitationalPlayer"};
constexpr BackendService<SaveInvitationalServiceResponse, SecretField> SaveInvitationalService{"playerService",
                                                                                               "saveInvitationalPlayerInfo"};
constexpr BackendService<GetInvitationalPlayerInfoServiceResponse, SecretField> GetInvitationalPlayerInfoService{
    "playerService", "getInvitationalPlayerInfo"};

const StartUpStep startUp(StartUp::Invitational, RegisterNew<InvitationalManager, IInvitational>);

Ptr<MenuTileInfo> InvitationalTile(const MenuTileConfigTO&) {
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    return tournaments && tournaments->ShouldDisplayInvitationalTile() ? MenuTileInfo::InvitationalTile() : nullptr;
}

const MenuTileType tile("Invitational", {.info = InvitationalTile, .window = "Invitational"});

TournamentsSlice& Schedules() { return GameEngine::GetStateController<TournamentsState>()->Records(); }

void RecordClaim(const TournamentTO& tournament, std::int64_t rank) {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    const Ptr<InvitationalRewardConfig> prize = InvitationalManager::GetRewardForTournament(tournament, rank - 1);
    const auto data = Create<AnalyticsData>();
    data->Set("tournament_id", tournament.Id);
    data->Set("clan_tournament_rank", rank);
    data->Set("invitation_number", CorvaneEngine::PlayerStats()->PlayerStatsTO()->InvitationalNumber);
    data->Set("invitational_prize_key", prize ? prize->RewardLocalizationKey : "N/A");
    if (prize && prize->HasItem() && !prize->SendToInbox) {
        data->Set("reward_type", prize->Reward->StorageItemId);
        data->Set("reward_amount", prize->Reward->AmountToStore);
    } else {
        data->Set("reward_amount", 0);
        data->Set("reward_type", "N/A");
    }
    analytics->RecordCustomEvent("claim_invitational_tournament_reward", data);
}

}

InvitationalManager& Invitationals() { return dynamic_cast<InvitationalManager&>(*GameEngine::GetService<IInvitational>()); }

bool InvitationalManager::IsEnabled() { return CorvaneEngine::HasSettingsConfigController() && GameSettings().IsInvitationalEnabled(); }

InvitationalConfig InvitationalManager::ConfigOf(const TournamentTO& tournament) {
    return tournament.IsInvitational && tournament.InvitationalTournamentConfig ? *tournament.InvitationalTournamentConfig
                                                                                : InvitationalConfig();
}

bool InvitationalManager::CheckTimespansForTournament(const TournamentTO& tournament) {
    const DateTime now = ServerTime::UtcNow();
    if (!tournament.HasStarted())
        return tournament.GetStartDate() - now <
               TimeSpan::FromHours(GameSettings<InvitationalSettings>().InvitationalTileDisplayStartsInHours());
    return !tournament.HasEnded() ||
           now - tournament.GetEndDate() < TimeSpan::FromHours(GameSettings().InvitationalTileDisplayResultsHours());
}

Ptr<Tournament> InvitationalManager::TournamentForInvitationalTile() {
    if (const Ptr<Tournament> running = Tournaments().GetRunningInvitationalTournament()) return running;
    const auto ifNear = [](const Ptr<Tournament>& one) { return one && CheckTimespansForTournament(*one->TournamentTO()) ? one : nullptr; };
    const Ptr<Tournament> active = ifNear(Tournaments().ActiveTournament(TournamentDataSource::Invitational));
    const Ptr<Tournament> next = ifNear(Tournaments().NextTournament(TournamentDataSource::Invitational));
    return next && (!active || active->TournamentTO()->HasEnded()) ? next : active;
}

std::string InvitationalManager::TournamentIdForTile() const {
    const Ptr<Tournament> tournament = TournamentForInvitationalTile();
    return tournament ? tournament->Id() : "";
}

bool InvitationalManager::ShouldDisplayInvitationalTile() const {
    return GameSettings<InvitationalSettings>().InvitationalTileEnabled() && TournamentForInvitationalTile();
}

bool InvitationalManager::IsInvitationalMember() const {
    const Ptr<Tournament> tournament = TournamentForInvitationalTile();
    return tournament && Schedules().InvitationalTournamentsEnrolled.Contains(tournament->Id());
}

bool InvitationalManager::ShouldSkipSummaryForTournament(const TournamentTO& tournament) {
    std::string boughtFor;
    return GameEngine::LocalPlayerDataManager()->GetString(PurchasedCodeKey, boughtFor) && boughtFor == tournament.Id;
}

// Stores on this device that the player has bought an invitation code for the tournament. Also fetches his inbox, which has a message with
// the code.
void InvitationalManager::SaveCodePurchased() {
    if (const Ptr<Tournament> tournament = TournamentForInvitationalTile())
        GameEngine::LocalPlayerDataManager()->SetString(PurchasedCodeKey, tournament->Id());
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
}

// Listens to purchases even while the popup that sells the code is closed: an interrupted purchase is completed only at the game's next
// start. Also listens to cancelled purchases, as a purchase is reported as cancelled if the backend had granted it before.
void InvitationalManager::Listen(bool isOn) {
    for (const char* eventType : {StoreEvents::OnPurchaseSuccess, StoreEvents::OnPurchaseCanceled})
        ToggleListener(isOn, eventType, {this, &InvitationalManager::OnPurchaseGranted});
    ToggleListener(isOn, InboxEvents::OnInboxServiceSuccess, {this, &InvitationalManager::OnMessageCollected});
}

void InvitationalManager::OnPurchaseGranted(const StoreManagerEvent& event) {
    if (event.Product() && event.Product()->RewardSystemEnum() == StoreRewardSystemEnum::InvitationalCode) SaveCodePurchased();
}

// Runs when the player taps the button of an inbox message with a code. Opens the form to enter the invitational, or the member's window if
// he has already entered.
void InvitationalManager::OnMessageCollected(const InboxManagerEvent& event) {
    const Ptr<InboxMessageTO>& message = event.CurrentMessage;
    if (!message || message->InvitationalCode.empty()) return;
    if (const auto lobby = PlayerHomeController::CurrentHomeView())
        lobby->OpenWindow("Invitational", JsonValue::Object({{CodeParameter, message->InvitationalCode}}));
}

std::string InvitationalManager::KnownCode() const {
    const Ptr<Tournament> onTile = TournamentForInvitationalTile();
    const bool mustPay = onTile && RequiresPayment(*onTile->TournamentTO()) && Schedules().InvitationalSeats == 0;
    return mustPay ? "" : Schedules().InvitationalCode;
}

void InvitationalManager::KeepEmail(const std::string& email) { GameEngine::LocalPlayerDataManager()->SetString(EmailKey, email); }

std::string InvitationalManager::KnownEmail() {
    const std::string given = GameEngine::LocalPlayerDataManager()->GetString(EmailKey);
    return given.empty() ? CorvaneEngine::PlayerEmail() : given;
}

Routine InvitationalManager::Purchasing(std::string email, Ptr<InvitationalCost> cost) {
    const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner("StorePurchaseProcessing");
    auto purchase = PurchaseInvitationalCodeService(email, cost ? CostField(cost->CostType) : std::nullopt,
                                                    cost ? CostField(cost->CostValue) : std::nullopt, {.hasSpinner = false});
    co_await purchase;
    if (!purchase) co_return;
    GameEngine::LogEntry("An entry code for the invitational was bought");
    if (const auto price = cost ? cost->ToStorageItem() : std::nullopt)
        GameEngine::GetService<IStorageManager>()->Store(
            BaseStorageItem::FromStorageItemSTO({price->StorageItemId, -price->AmountToStore}));
    // The price was subtracted above, but the backend charges nothing if the player already had an unused entry. So the amounts in its
    // reply replace those on the client.
    if (const auto player = CorvaneEngine::PlayerStats(); !player->SetPlayerStatsTO(purchase, purchase->PlayerTO)) player->OnCoinsDiffer();
    Schedules().InvitationalCode = purchase->InvitationalCode;
    if (cost) Schedules().InvitationalSeats = 1;
    GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnRequestForcePlayerStatsRefresh);
    GameEngine::Dispatch<InvitationalEvent>(InvitationalEvent::OnCodePurchasedWithEconomyItem);
    SaveCodePurchased();
}

Routine InvitationalManager::Enrolling(std::string email, std::string code) {
    KeepEmail(email);
    auto enrolment = EnrollInvitationalPlayer(code, email);
    co_await enrolment;
    if (enrolment) OnEnrollSuccess(*enrolment.Reply());
}

Routine InvitationalManager::Linking(std::string code) {
    auto link = SaveInvitationalService(code);
    co_await link;
    if (link) OnEnrollSuccess(*link.Reply());
}

void InvitationalManager::OnEnrollSuccess(const SaveInvitationalServiceResponse& reply) {
    if (!reply.IsValidLink) return OnCodeRefused(InvitationalEvent::OnLinkFail);
    PlayerStatsTO& stats = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    stats.InvitationalNumber = reply.PlayerTO->InvitationalNumber;
    CorvaneEngine::PlayerStats()->ClearFirstLogin();
    if (reply.TournamentsConfigTO || reply.InvitationalTournamentsConfigTO) {
        Schedules().TournamentsConfigTO = reply.TournamentsConfigTO;
        Schedules().InvitationalTournamentsConfigTO = reply.InvitationalTournamentsConfigTO;
        Schedules().InvitationalTournamentsEnrolled = reply.InvitationalTournamentsEnrolled;
        Tournaments().RefreshTournaments();
    }
    if (reply.CompetitiveConfig) Schedules().CompetitiveTournamentsConfig = reply.CompetitiveConfig;
    if (std::exchange(stats.Level, reply.PlayerTO->Level) != reply.PlayerTO->Level)
        GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnXPChange);
    stats.EmailAddress = reply.PlayerTO->EmailAddress;
    GameEngine::Dispatch<InvitationalEvent>(InvitationalEvent::OnLinkSuccess);
}

Routine InvitationalManager::LookingUp(std::string code) {
    auto lookUp = GetInvitationalPlayerInfoService(code);
    co_await lookUp;
    if (!lookUp) co_return;
    if (lookUp->IsValidLink) GameEngine::Dispatch<InvitationalEvent>(InvitationalEvent::OnPlayerInfo, lookUp->InvitationalPlayerInfo);
    else OnCodeRefused(InvitationalEvent::OnPlayerInfoFailed);
}

int InvitationalManager::RetryCount() { return GameEngine::LocalPlayerDataManager()->GetInt(RetryCountKey); }

DateTime InvitationalManager::RetryCooldownEnd() {
    return DateTimeExtensions::SafeParse(GameEngine::LocalPlayerDataManager()->GetString(RetryCooldownStartKey), DateTime())
        .AddMinutes(GameSettings<InvitationalSettings>().InvitationalRetryCooldownInMinutes());
}

void InvitationalManager::OnCodeRefused(const char* eventType) {
    GameEngine::LocalPlayerDataManager()->SetInt(RetryCountKey, RetryCount() + 1);
    if (RetryCount() >= GameSettings<InvitationalSettings>().InvitationalMaxRetryCount())
        DateTimeExtensions::StoreNow(RetryCooldownStartKey);
    // Fetches the player's data: if the code was his own and a friend has used it, he can buy another one only after that.
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
    GameEngine::Dispatch<InvitationalEvent>(eventType);
}

bool InvitationalManager::CanRequestPlayerData() {
    if (RetryCount() <= GameSettings<InvitationalSettings>().InvitationalMaxRetryCount()) return true;
    if (RetryCooldownEnd() >= ServerTime::UtcNow()) return false;
    GameEngine::LocalPlayerDataManager()->SetInt(RetryCountKey, 0);
    GameEngine::LocalPlayerDataManager()->DeleteEntry(RetryCooldownStartKey);
    return true;
}

void InvitationalManager::RemoveFromWonTournaments(const std::string& tournamentId) {
    Schedules().WonTournaments = WonList::Without(Schedules().WonTournaments, tournamentId, WonList::Scheduled);
}

Routine InvitationalManager::Claiming(Ptr<TournamentTO> tournament, std::int64_t rank, std::string tier, Delegate<void()> onClaimed) {
    auto claim = TournamentClaimRewardService(tournament->Id, rank, tier.empty() ? std::nullopt : std::optional(tier),
                                              {.caller = "TournamentResultView.OnClaimFail"});
    co_await claim;
    if (!claim) co_return;
    RemoveFromWonTournaments(tournament->Id); // removes the prize once more, as a fetch during the claim may have added it again
    CorvaneEngine::PlayerStats()->PlayerStatsTO()->InvitationalTournamentWins = claim->InvitationalTournamentWins;
    if (auto* inbox = GameEngine::FindService<IInbox>()) inbox->SetInboxTO(claim->InboxTO);
    RecordClaim(*tournament, rank);
    onClaimed();
}

}
