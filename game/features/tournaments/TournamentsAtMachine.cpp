#include "framework/core/GameEngine.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/notifications/MessageBox.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/IMachineGuest.h"

namespace Com::Velquor::Corvane {

// Announces the player's ranks at a machine, and ends his visit with the invitational tournament for whose chips he plays.
class TournamentsAtMachine : public Component, public IMachineGuest {
public:
    void Populate(const Ref<BaseSlotsMachineView>& view) {
        machine = view;
        for (const char* event : {TournamentEvents::OnInvitationalEnded, TournamentEvents::OnInvitationalOutOfChips})
            GameEngine::AddEventListener(event, {this, &TournamentsAtMachine::OnInvitationalEnded});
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

    void ShowTournamentEndedPopup(const char* titleKey, const char* contentKey) {
        if (std::exchange(isModalPopupDisplayed, true)) return;
        machine->ToggleAutoSpin(false);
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

static const GuestOf<BaseSlotsHomeView> atMachine([](BaseSlotsHomeView& screen) {
    screen.Guests().Adopt(screen.OwnerSceneObject().GetOrAdd<TournamentsAtMachine>())->Populate(screen.SlotMachineView());
});

}
