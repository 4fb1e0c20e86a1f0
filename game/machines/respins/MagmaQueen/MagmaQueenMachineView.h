#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/kit/Flight.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenReels.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenSettings.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenSlotDataSTO.h"
#include "game/machines/respins/blanks/BlankCellsMachineView.h"

namespace Com::Velquor::Corvane::MagmaQueen {

// The signs of the four cashpots, which are prizes from Bronze to Platinum. If an ember, a symbol that stays in the respins, has won one, a
// light runs over the signs three times, slower each time, and stops at that cashpot.
class MagmaQueenCashpotContainerView : public BaseViewComponent {
public:
    static constexpr float CASHPOT_SELECTION_DELAYS[] = {0.2f, 0.4f, 0.6f};
    static constexpr int Cashpots = 4;
    static constexpr float CASHPOT_SELECTION_TOTAL_DELAY = (0.2f + 0.4f + 0.6f) * Cashpots;

    // Which of the cashpots has this name, counted from 0. -1 for any other text.
    static int IndexOf(std::string_view name);

    bool IsValidComponent() override { return cashpots.Count() == Cashpots && amounts.Count() == Cashpots && Base::IsValidComponent(); }
    void ShowAmounts(const List<std::int64_t>& values);
    void StartCashpotSequence(int winner);
    Vec2 PlaceOf(int cashpot) const { return cashpots[cashpot]->OwnerSceneObject().Find("pot")->WorldPosition(); }

private:
    Routine Select(int winner);
    void ResetAllCashpots();

    Running selection;

    List<Ref<SkeletonAnimationControllerComponent>> cashpots;
    List<Ref<Label>> amounts;

    FIELDS(MagmaQueenCashpotContainerView, BaseViewComponent, cashpots, amounts)
};

// Embers start respins, and stay on the grid during them. An ember can hold a "cashpot", a prize from Bronze to Platinum, which is revealed
// after it has landed. In the free games, flames raise the wilds' multiplier.
class MagmaQueenMachineView : public BlankCellsMachineView {
public:
    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;
    void ToggleOffScreenAnimation(std::string_view id, bool isOn) override;
    void OnAllReelsStopped() override;
    void StartFreeGameSequence() override;
    void OnFreeGameEnded() override;
    void StartRespinGame() override;
    void OnRespinCompleteSequenceComplete() override;

    std::string RespinMusicLoopId() const override {
        return IsResuming() ? GameSettings().MagmaQueenFreeGameIntroLoopSoundId() : GameSettings().MagmaQueenRespinMusicLoopId();
    }
    // Whether the respins have won a prize that is shown instead of adding up the held symbols. Always false here, as the embers' coins are
    // added up even after a jackpot.
    bool IsPlatinumWon() const override { return false; }

    Ptr<const MagmaQueenSlotDataSTO> Record() const { return Data<MagmaQueenSlotDataSTO>(); }
    int CurrentWildMultiplier() const { return wildMultiplier; }
    // How much the player gets for a full grid of embers.
    std::int64_t CurrentBonus() const;
    void EnableBonusBarOnRespinStart() { UpdateBonusBarProgress(); }
    // Reveals the prizes, called cashpots, that some embers hold. `forRespin` says whether these embers are on the respin grid or on the
    // reels.
    void StartMainCashpotRevealSequence(bool forRespin, Delegate<void()> done) { Start(RevealCashpots(forRespin, std::move(done))); }
    // Plays the animation of the bonus for a full grid, on the meter that counts the embers.
    void PlayBonus();

private:
    void UpdateAmounts();
    void UpdateBonusBarProgress();
    void SetCurrentWildMultiplier(int value);

    Routine ShowFace(Delegate<void()> done);
    Routine RevealCashpots(bool forRespin, Delegate<void()> done);
    Routine AnimateWildMultiplierTexts();
    Ref<MagmaQueenReelSymbolView> SymbolOf(const BaseRespinSymbolInfo& info, bool forRespin) const;

    int wildMultiplier = 1;
    int respinSymbolCountForAccuMeter = 0;
    Counter sparks;

    Ref<MagmaQueenCashpotContainerView> cashpotContainer;
    Ref<Animator> revealFxAnimator;
    Ref<SkeletonAnimationControllerComponent> accumulationMeter, wildMultiplierMeterSkeleton, totemSkeleton;
    Ref<Meter> accumulationMeterHandle;
    Ref<Label> bonusText, wildMultiplierText;
    Ref<Flight> sparkFlight;

    FIELDS(MagmaQueenMachineView, BlankCellsMachineView, cashpotContainer, revealFxAnimator, accumulationMeter, wildMultiplierMeterSkeleton,
           totemSkeleton, accumulationMeterHandle, bonusText, wildMultiplierText, sparkFlight)
};

}
