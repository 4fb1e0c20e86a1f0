#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"
#include "game/CorvaneEngine.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/features/tournaments/WonList.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/notifications/MessageBox.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/IMachineGuest.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

// Shows a toast when the player reaches a better rank in a tournament. Invitational tournaments are played for chips: when one ends, or the
// player runs out of chips, he must also leave the machine.
class TournamentsAtMachine : public Component, public IMachineGuest {
public:
    void Populate(const Ref<BaseSlotsMachineView>& view) {
        machine = view;
        for (const char* event : {TournamentEvents::OnInvitationalEnded, TournamentEvents::OnInvitationalOutOfChips})
            GameEngine::AddEventListener(event, {this, &TournamentsAtMachine::OnInvitationalEnded});
        GameEngine::AddEventListener(SlotsControllerEvent::OnCannotAffordSpin, {this, &TournamentsAtMachine::OnCannotAffordSpin});
    }

    bool AllowsSpin() override { return !CorvaneEngine::IsInvitational() || IsInvitationalOpen(); }
    bool CoversMachine() const override { return isModalPopupDisplayed; }

    void OnRankUp(std::int64_t rank) override {
        GameEngine::Dispatch<TournamentRankEvent>(rank, machine->ActiveController()->TournamentTier());
    }

private:
    bool IsInvitationalOpen() {
        const ITournaments* tournaments = GameEngine::FindService<ITournaments>();
        const auto running = tournaments ? tournaments->RunningInvitational() : std::nullopt;
        if (!running) {
            OnInvitationalEnded();
            return false;
        }
        GameEngine::LogEntry("Lowest bet for Current Tournament: {0}", running->lowestBet);
        if (!machine->IsInStandardGame() ||
            (!running->hasEnded && machine->CanAffordSpin(CorvaneEngine::PlayerStats()->InvitationalCurrency(), running->lowestBet)))
            return true;
        ShowTournamentEndedPopup("InvitationalTournamentNotEnoughChips", "InvitationalTournamentNotEnoughChipsMessage");
        return false;
    }

    void OnInvitationalEnded() {
        if (CorvaneEngine::IsInvitational())
            ShowTournamentEndedPopup("InvitationalTournamentEndedTitle", "InvitationalTournamentEndedContent");
    }

    // If the player has too few chips for his bet in an invitational tournament, tells him how he can go on: without the extra bet, or at
    // the machine with the lowest bet. Chips can't be bought.
    void OnCannotAffordSpin() {
        const Ptr<Tournament> running = CorvaneEngine::IsInvitational() ? Tournaments().GetRunningInvitationalTournament() : nullptr;
        const std::int64_t chips = CorvaneEngine::PlayerStats()->InvitationalCurrency();
        if (!running || chips >= LowestBetAt(machine->BettingView()->MinBet())) return;
        const std::int64_t plainBet = LowestBetAt(machine->BaseGameLogicController()->MinBetAt(0));
        if (chips >= plainBet)
            return ShowWayOn(
                Format(GameEngine::GetLocalizedString("InvitationalExtraBetTooDear"), FormatCount(chips), FormatCount(plainBet)), "Okay",
                {});
        const auto cheapest =
            GameEngine::GetConfigController<GamesLauncherConfigController>()->GetByCasinoGame(running->Cheapest().machine);
        if (!cheapest) return;
        ShowWayOn(Format(GameEngine::GetLocalizedString("InvitationalMachineTooDear"), FormatCount(chips), FormatCount(plainBet),
                         GameEngine::GetLocalizedString(cheapest->Title), FormatCount(running->Cheapest().bet)),
                  "InvitationalOtherMachines", {this, [] { GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome(); }});
    }

    std::int64_t LowestBetAt(std::int64_t minBet) const {
        const List<std::int64_t>& multipliers = machine->BettingView()->Multipliers();
        return multipliers.IsEmpty() ? minBet : Saturate::Multiply(minBet, multipliers.First());
    }

    void ShowWayOn(std::string text, const char* confirmKey, Delegate<void()> onConfirm) {
        if (std::exchange(isModalPopupDisplayed, true)) return;
        const auto onAnswer = [this, onConfirm](int result, const JsonValue&) {
            isModalPopupDisplayed = false;
            if (result == ModalPopupResultCode::PrimaryAction) onConfirm();
        };
        ShowMessageBox(
            std::move(text),
            {.title = "InvitationalTooFewChips", .confirmText = confirmKey, .resultCallback = {this, onAnswer}, .showCloseButton = true});
    }

    void ShowTournamentEndedPopup(const char* titleKey, const char* contentKey) {
        if (std::exchange(isModalPopupDisplayed, true)) return;
        machine->EndAutoSpins();
        ShowMessageBox({.title = titleKey,
                        .content = contentKey,
                        .confirmText = "InvitationalTournamentEndedConfirm",
                        .resultCallback = {this, &TournamentsAtMachine::OnTournamentEndedPopup},
                        .showCloseButton = true});
    }

    void OnTournamentEndedPopup() {
        CorvaneEngine::SetGameMode(GameMode::Standard);
        GameEngine::Reload();
    }

    Ref<BaseSlotsMachineView> machine;
    bool isModalPopupDisplayed = false;
};

// Tells a player who has run out of coins about unclaimed prizes. `window` is empty, as the lobby shows these prizes by itself.
static const WaitingCoins waitingPrizes(15, {.icon = "iconTrophy", .name = "Tournaments", .window = "", .find = [] {
                                                 const auto* cups = GameEngine::FindService<ITournaments>();
                                                 const auto* minis = GameEngine::FindService<IMiniTournaments>();
                                                 return WonList::CoinsIn((cups ? cups->WonTournaments() : "") + "," +
                                                                         (minis ? minis->WonMiniTournaments() : ""));
                                             }});

static const GuestOf<BaseSlotsHomeView> atMachine([](BaseSlotsHomeView& screen) {
    screen.Guests().Adopt(screen.OwnerSceneObject().GetOrAdd<TournamentsAtMachine>())->Populate(screen.SlotMachineView());
});

}
