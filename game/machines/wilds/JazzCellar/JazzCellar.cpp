#include "engine/animation/Animator.h"
#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/JazzCellar/JazzCellarFreeSpinMeterView.h"
#include "game/machines/wilds/JazzCellar/JazzCellarLogic.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSeatView.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::JazzCellar {

MACHINE(JazzCellar, JazzCellarBaseGameLogicController, JazzCellarFreeGameLogicController)

// In some spins, symbols are split: they count two or three times. Each musician above the reels belongs to a symbol, lights up while it is
// split, and plays along when it wins. Three meters raise the number of free spins.
class JazzCellarMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Base) {
            bonusMeterView->InitializaMeter(*CurrentFSState());
            return EmptySeats();
        }
        bonusMeterView->ShowOnly(BonusLevel());
        lights->SetInteger("Level", BonusLevel());
        SeatBand();
    }

    void ShowBaseMachineOnGameStart() override {
        Base::ShowBaseMachineOnGameStart();
        PlayAttention();
    }

    void StartSpin() override {
        Base::StartSpin();
        if (!IsInStandardGame()) return;
        bonusMeterView->Increment();
        EmptySeats();
    }

    // Each musician belongs to a symbol. While the reels turn, lights those whose symbols count two or three times in this spin.
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        Base::OnSpinResultReadyEvent(event);
        const List<Ref<JazzCellarSeatView>> joining = SeatBand();
        if (!IsInFreeGame()) return;
        if (joining.Count() == seats.Count()) {
            AudioUtils::PlayAudioClip("JazzCellarShout");
            lights->SetTrigger("Shout");
        } else {
            for (const auto& seat : joining) seat->PlayFirstNotes();
        }
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        if (IsInStandardGame()) bonusMeterView->InitializaMeter(*CurrentFSState());
    }

    void OnFreeGamesSequenceComplete() override {
        PlayAttention();
        Base::OnFreeGamesSequenceComplete();
    }

    void SwitchToStandardGame() override {
        Base::SwitchToStandardGame();
        PlayAttention();
    }

    // The level of the free game that was won, from 1 to 3. 0 if there is none.
    int BonusLevel() const { return Data<JazzCellarSlotDataSTO>()->BonusLevel; }
    JazzCellarFreeSpinMeterView& BonusMeterView() const { return *bonusMeterView; }
    void CheerWinners() {
        for (const auto& seat : seats)
            if (CurrentPayResultsList().Any([&](const auto& win) {
                    return win->WinningSymbols.Any([&](const auto& symbol) { return seat->Plays(symbol->Id()); });
                }))
                seat->Cheer();
    }
    void SetMachineIdleAnimation() { machineSkeleton->Play("Alive_1", {}, {}, true); }
    void PlayMachineWinAnimation() { machineSkeleton->Play("Win", {}, {}, true); }
    std::string GetMachineSkeletonCurrentAnimationName() const { return machineSkeleton->GetAnimationState()->AnimationName(); }

private:
    Ptr<JazzCellarStateEntry> CurrentFSState() const {
        return static_cast<const JazzCellarBaseGameLogicController&>(*BaseGameLogicController()).CurrentFSState();
    }
    void EmptySeats() const {
        for (const auto& seat : seats) seat->Seat(1);
    }
    // Each musician above the reels belongs to a symbol. Lights those whose symbol counts as two or more in the last reply. Returns those
    // whose symbol counts as more than before.
    List<Ref<JazzCellarSeatView>> SeatBand() const {
        const auto data = Data<JazzCellarSlotDataSTO>();
        // Before the first free spin, each symbol counts once. The latest reply is then still that of the base game, in which some may have
        // counted several times.
        const bool isEmpty = data->SplitSymbolVoId.empty() || (IsInFreeGame() && data->CurrentSpin == 0);
        const auto row = isEmpty ? nullptr : GameEngine::GetVO<JazzCellarSplitSymbolsWeightVO>(data->SplitSymbolVoId);
        return seats.Where([&](const auto& seat) { return seat->Seat(row ? *row->Column(seat->SymbolId()) : 1); });
    }
    void PlayAttention() { machineSkeleton->Play("Attention", {}, {this, &JazzCellarMachineView::SetMachineIdleAnimation}); }

    Ref<Skeleton4AnimationControllerComponent> machineSkeleton;
    Ref<JazzCellarFreeSpinMeterView> bonusMeterView;
    Ref<Animator> lights;
    List<Ref<JazzCellarSeatView>> seats;

    FIELDS(JazzCellarMachineView, BaseSlotsMachineView, machineSkeleton, bonusMeterView, lights, seats)
};

// Animates the bonus symbols on a reel as soon as they land.
class JazzCellarReelView : public BaseReelView {
protected:
    void OnBounceDownComplete() override {
        for (const auto& view : CurrentResultSymbols())
            if (Text::Contains(view->SymbolId(), GameSettings().JazzCellarBonusSymbolPrefix())) view->ToggleAnimation(true);
        Base::OnBounceDownComplete();
    }

    FIELDS(JazzCellarReelView, BaseReelView)
};

// Animates the musicians while wins are shown.
class JazzCellarResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    // If the spin has won a free game, plays a fanfare instead of the usual bell. Each of the three levels of the free game has its own.
    void ExecutePlayFeatureSound() override {
        if (!Machine().IsFreeGameTriggered()) return Base::ExecutePlayFeatureSound();
        RingBell(GameSettings().JazzCellarBonusWinSoundIdPrefix() + ToText(Machine().BonusLevel()));
    }

    void ExecuteHighlightAllWinningSymbols() override {
        if (Machine().IsFreeGameTriggered()) Machine().BonusMeterView().PlayWinAnimation(Machine().BonusLevel());
        if (HasWins()) {
            Machine().PlayMachineWinAnimation();
            Machine().CheerWinners();
        }
        Base::ExecuteHighlightAllWinningSymbols();
    }

    void ExecuteResultRenderEnd() override {
        if (Machine().GetMachineSkeletonCurrentAnimationName() == GameSettings().JazzCellarSkeletonWinAnimationName())
            Machine().SetMachineIdleAnimation();
        Base::ExecuteResultRenderEnd();
    }

private:
    JazzCellarMachineView& Machine() const { return *Cast<JazzCellarMachineView>(parentMachineView); }

    FIELDS(JazzCellarResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// The free game's opening message. The free game has three levels, and the message shows the wild and the bonus symbol of the one that was
// won.
class JazzCellarFreeIntroSequenceView : public BaseFreeGameIntroSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        if (const int level = Cast<JazzCellarMachineView>(owner)->BonusLevel(); level > 0) {
            wildLevelTileSkeleton->SetSkin(GameSettings().JazzCellarFreeIntroWildSkinPrefix() + ToText(level));
            bonusLevelTileSkeleton->SetSkin(GameSettings().JazzCellarFreeIntroBonusSkinPrefix() + ToText(level));
        }
        Base::StartSequence(std::move(owner), spins);
    }

private:
    Ref<Skeleton> wildLevelTileSkeleton, bonusLevelTileSkeleton;

    FIELDS(JazzCellarFreeIntroSequenceView, BaseFreeGameIntroSequenceView, wildLevelTileSkeleton, bonusLevelTileSkeleton)
};

class JazzCellarFreeOutroSequenceView : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Insert(0, {Step::Finish, At(0), Play(GameSettings().JazzCellarFreeGameTransitionExitSoundId())});
        return rows;
    }

    FIELDS(JazzCellarFreeOutroSequenceView, BaseFreeGameOutroSequenceView)
};

COMPONENT(JazzCellarMachineView)
COMPONENT(JazzCellarReelView)
COMPONENT(JazzCellarResultsRenderer)
COMPONENT(JazzCellarFreeIntroSequenceView)
COMPONENT(JazzCellarFreeOutroSequenceView)

}
