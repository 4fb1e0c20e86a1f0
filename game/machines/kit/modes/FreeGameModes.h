#pragma once
#include "engine/core/text/Format.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/machine/ResumedCoins.h"

namespace Com::Velquor::Corvane {

// A free game that comes in several modes, of which the player chooses one.
class ModesFreeGameLogicController : public BaseFreeGameLogicController {
public:
    static constexpr int NoMode = -1;

    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    // How many free spins a mode has; 0 if there is no such mode.
    virtual int SpinsOfMode(int mode) const = 0;
    virtual int CurrentTotalNumberOfFreeSpins() const { return SpinsOfMode(FreeGameModeIndex); }
    void NewGameReadyToStart(std::int64_t playerBetMultiplier) override;

    int FreeGameModeIndex = NoMode;
};

// The player chooses between several kinds ("modes") of free game in the `FreeGameSelectionView`. This is the card for one of them, with
// its number of spins. Machines derive from it to show more.
class FreeGameModeCard : public BaseViewComponent {
public:
    virtual void Populate(const ModesFreeGameLogicController& modes, int mode) { ShowSpins(modes.SpinsOfMode(mode)); }
    void ShowSpins(int spins) { spinsText->SetText(ToText(spins)); }
    void SetOnClick(Delegate<void()> onClick) { button->SetOnClick(std::move(onClick)); }
    void SetChosen(bool isChosen);

private:
    Ref<Button> button;
    Ref<Animator> animator;
    Ref<Label> spinsText;

    FIELDS(FreeGameModeCard, BaseViewComponent, button, animator, spinsText)
};

// The view in which the player chooses the mode of the free game that he has won. It waits for him as long as he likes.
class FreeGameSelectionView : public BaseViewComponent {
public:
    // Lets the player choose a mode, with the first one selected. `done` is called when he has confirmed his choice.
    void StartView(const ModesFreeGameLogicController& modes, Delegate<void()> done);
    int FreeGameModeIndex() const { return freeGameModeIndex; }

private:
    void Choose(int mode);
    void OnContinueButtonClicked();

    int freeGameModeIndex = 0;
    Delegate<void()> onComplete;

    Ref<Animator> selectionViewAnimator;
    List<Ref<FreeGameModeCard>> modeCards;
    Ref<Button> continueButton;

    FIELDS(FreeGameSelectionView, BaseViewComponent, selectionViewAnimator, modeCards, continueButton)
};

// The view of a machine with a `ModesFreeGameLogicController`. Asks the player for the mode before each free game, and sends it to the
// backend with each free spin. `Record` must have a `FreeGameModeIndex`, the mode of the present free game.
template <class View, class Record> class WithFreeGameModes : public View {
public:
    static constexpr int NoMode = ModesFreeGameLogicController::NoMode;

    int FreeGameModeIndex() const { return Modes().FreeGameModeIndex; }

    void StartSpin() override {
        if (this->IsInStandardGame()) Modes().FreeGameModeIndex = NoMode;
        View::StartSpin();
    }

    void StartFreeGameSequence() override {
        if (FreeGameModeIndex() >= 0) {
            View::StartFreeGameSequence();
            return this->ActiveController()->SetAdditionalParams(ToText(FreeGameModeIndex()));
        }
        const auto choose = [this] {
            Modes().FreeGameModeIndex = freeGameSelectionView->FreeGameModeIndex();
            StartFreeGameSequence();
        };
        const auto chosen = this->Hold("the choice of a mode", {this, choose}, Waits::ForPlayer);
        WhenInSight(this, {this, [=, this] { freeGameSelectionView->StartView(Modes(), chosen); }});
    }

    // Lets the player choose the mode again if he has left the game before its first free spin, as the backend learns the mode only with
    // that spin.
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        const auto record = Cast<Record>(reply->CurrentGameSTO);
        if (record->NumberOfFreeSpins < 1 || record->CurrentSpin != 0) {
            Modes().FreeGameModeIndex = record->FreeGameModeIndex;
            return View::ResumeGameSession(reply);
        }
        this->isHyperBonusActive =
            this->HasHyperBonus() && !this->ActiveSlotsConfigVO()->ShouldDisableHyperBonus && record->ResumeHyperBonus;
        this->ActiveController()->SetCurrentSpinBetMultiplier(record->BetMultiplier);
        // Keeps the winnings of the triggering spin off the coin counter. They are added to it together with those of the free game.
        WithholdResumedCoins(*this, record->AccumulatedWinnings);
        this->StartBaseGameAudio();
        StartFreeGameSequence();
    }

protected:
    ModesFreeGameLogicController& Modes() const { return *Cast<ModesFreeGameLogicController>(this->FreeGameLogicController()); }

    void OnFreeGamePurchaseSuccess(const Ptr<PurchaseReply>& reply) override {
        Modes().FreeGameModeIndex = NoMode;
        View::OnFreeGamePurchaseSuccess(reply);
    }

private:
    Ref<FreeGameSelectionView> freeGameSelectionView;

    FIELDS(WithFreeGameModes, View, freeGameSelectionView)
};

}
