#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/MaskedRider/MaskedRiderSettings.h"
#include "game/machines/respins/MaskedRider/MaskedRiderViews.h"

namespace Com::Velquor::Corvane::MaskedRider {

// Adds up the held coins, from the smallest to the largest. If a burning frame multiplies a coin, or if the coin stands for a jackpot,
// first shows on it what it is worth. The two bonuses for holding many coins, mini and major, come last.
class MaskedRiderRespinCompleteSequence : public BaseRespinCompletedSequenceView {
protected:
    std::string RespinCollectionSoundId() const override { return GameSettings().MaskedRiderCoinSpinSoundId(); }

    RespinCells CurrentIndependentReelsList() const override { return cells; }

    void StartCollectionSequence() override {
        cells = Base::CurrentIndependentReelsList();
        std::ranges::stable_sort(cells, {}, [this](const auto& cell) { return GetCurrentSymbolValue(*cell); });
        Base::StartCollectionSequence();
    }

    void PlayNextCollection() override {
        const auto cell = Cast<MaskedRiderIndependentReelView>(NextHeldCell());
        const bool changes =
            cell && GetCurrentSymbolValue(*cell) > 0 && (FactorOf(*cell) > 1 || !cell->GetCurrentSymbolInfo()->JackpotType.empty());
        if (changes) Start(StartMultiplierAnimation(cell, FactorOf(*cell)));
        else Base::PlayNextCollection();
    }

    std::int64_t GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const override {
        return Saturate::Multiply(Base::GetCurrentSymbolValue(cell), FactorOf(cell));
    }

    void OnAllSymbolsCollected() override { Start(CollectBonuses()); }

private:
    Ref<MaskedRiderMachineView> Machine() const { return Cast<MaskedRiderMachineView>(RespinMachineView); }
    int FactorOf(const BaseRespinIndependentReelView& cell) const {
        return Machine()->Record()->GetRespinMultiplier(cell.IndependentCol(), cell.IndependentRow());
    }

    Routine StartMultiplierAnimation(Ref<MaskedRiderIndependentReelView> cell, int factor) {
        const auto coin = cell->DisplayedSymbol();
        if (factor > 1) ToggleCollectionFx(false);
        AudioUtils::PlayAudioClip(GameSettings().MaskedRiderCoinCollectionSoundId());
        coin->PlaySymbolTextAnimator();
        co_await Seconds{0.25};
        if (factor > 1) {
            cell->StartMultiplierWinAnimation();
            co_await Seconds{0.25};
        }
        coin->SetDisplayedRespinSymbolValue(ToText(GetCurrentSymbolValue(*cell)));
        co_await Seconds{0.5};
        Base::PlayNextCollection();
    }

    // Plays the sounds of the two bonuses for holding many coins, and pays those that the player has won.
    Routine CollectBonuses() {
        const MaskedRiderMachineView& machine = *Machine();
        AudioUtils::PlayAudioClip(GameSettings().MaskedRiderMiniWinSoundId());
        if (machine.Record()->IsMiniBonusAwarded) {
            Routine mini = PayBonus(machine.MiniBonusTarget(), machine.MiniBonus());
            co_await mini;
        }
        AudioUtils::PlayAudioClip(GameSettings().MaskedRiderMajorWinSoundId());
        if (machine.Record()->IsMajorBonusAwarded) {
            Routine major = PayBonus(machine.MajorBonusTarget(), machine.MajorBonus());
            co_await major;
        }
        Base::OnAllSymbolsCollected();
    }

    // Moves the sign of the bonus over the grid, and then adds the bonus to the total, which counts up more slowly than for a coin.
    Routine PayBonus(Ref<MaskedRiderBonusView> bonus, std::int64_t amount) {
        targetCollectedValue = Saturate::Add(targetCollectedValue, amount);
        RespinMachineView->NoteProgress();
        auto forward = bonus->ComeForward(gridPlace->WorldPosition());
        co_await forward;
        Answer<> arrived, counted;
        FlyToTotal(bonus->OwnerSceneObject(), arrived);
        co_await arrived;
        bonus->GoBack();
        CelebratePrize();
        const float usual = std::exchange(countSeconds, BonusCountSeconds);
        CountToTarget(counted);
        countSeconds = usual;
        co_await counted;
        currentCollectedValue = targetCollectedValue;
    }

    static constexpr float BonusCountSeconds = 1.5f;

    // The cells with coins, from the smallest coin to the greatest.
    RespinCells cells;

    Ref<SceneObject> gridPlace;

    FIELDS(MaskedRiderRespinCompleteSequence, BaseRespinCompletedSequenceView, gridPlace)
};

COMPONENT(MaskedRiderRespinCompleteSequence)

}
