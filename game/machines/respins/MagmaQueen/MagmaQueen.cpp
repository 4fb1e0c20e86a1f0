#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenMachineView.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenSettings.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::MagmaQueen {

MACHINE(MagmaQueen, BaseRespinBaseGameLogicController, BaseRespinFreeGameLogicController)

class MagmaQueenRespinAwardedSequence : public BaseRespinAwardedSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t respins) override {
        AudioUtils::PlayAudioClip(GameSettings().MagmaQueenFreeGameIntroSoundId());
        Base::StartSequence(owner, respins);
        Cast<MagmaQueenMachineView>(owner)->EnableBonusBarOnRespinStart();
    }

    FIELDS(MagmaQueenRespinAwardedSequence, BaseRespinAwardedSequenceView)
};

// Adds up what the respins have won: the values of the embers, and last the bonus for a full grid. Some embers hide a special prize, a
// "cashpot". If any is still hidden, it is revealed before the count begins.
class MagmaQueenRespinCompleteSequence : public BaseRespinCompletedSequenceView {
protected:
    std::string CollectSoundId() const override { return NextSound("CORShoot"); }

    void StartCollectionSequence() override {
        currentSoundIndex = 0;
        const auto collect = [this] {
            Base::StartCollectionSequence();
            // Plays one note for each ember, and one more for the bonus.
            if (Machine()->Record()->IsBonusAwarded) scale.Begin(CurrentIndependentReelsList().Count() + 1);
        };
        Machine()->StartMainCashpotRevealSequence(true, {this, collect});
    }

    void PlayNextCollection() override {
        const auto cell = NextHeldCell();
        const auto info = cell ? cell->GetCurrentSymbolInfo() : nullptr;
        if (info && !info->JackpotType.empty() && GetCurrentSymbolValue(*cell) > 0)
            Start(CollectCashpot(cell->DisplayedSymbol(), GetCurrentSymbolValue(*cell)));
        else Base::PlayNextCollection();
    }

    void OnCollectionAnimationComplete() override {
        AudioUtils::PlayAudioClip(NextSound("CORLand"));
        currentSoundIndex = (currentSoundIndex + 1) % SoundsOfAKind;
        Base::OnCollectionAnimationComplete();
    }

    // Goes on with the next ember. The collected one stays animated, which the base function would end.
    void OnSymbolCollected() override {
        currentCollectedValue = targetCollectedValue;
        ++currentSymbolIndex;
        PlayNextCollection();
    }

    void OnAllSymbolsCollected() override {
        if (Machine()->Record()->IsBonusAwarded) Start(CollectBonus());
        else Base::OnAllSymbolsCollected();
    }

    void ExecuteMessageStepLogic() override {
        Base::ExecuteMessageStepLogic();
        AudioUtils::PlayAudioClip(GameSettings().MagmaQueenFreeGameOutroSoundId());
    }

private:
    static constexpr int SoundsOfAKind = 3;

    Ref<MagmaQueenMachineView> Machine() const { return Cast<MagmaQueenMachineView>(RespinMachineView); }
    std::string NextSound(std::string_view kind) const {
        return GameSettings().Get<SettingKind::Text>(Format("MagmaQueen{0}{1}SoundId", kind, currentSoundIndex + 1));
    }

    // Pays the bonus for a full grid. As it is most of the win, its amount is first shown in large figures, and the total then counts up
    // slowly.
    Routine CollectBonus() {
        MagmaQueenMachineView& machine = *Machine();
        machine.NoteProgress();
        machine.PlayBonus();
        machine.EndHaste(); // if the player has hurried the collection of the embers, the bonus still takes its time
        Answer<> told, counted;
        CallOutView::Of(machine)->Tell(FormatCount(machine.CurrentBonus()), told, machine.CollectionTarget());
        co_await told;
        AudioUtils::PlayAudioClip(GameSettings().MagmaQueenCORLand1SoundId());
        CelebratePrize();
        targetCollectedValue = Saturate::Add(currentCollectedValue, Machine()->CurrentBonus());
        CountToTarget(counted);
        co_await counted;
        Base::OnAllSymbolsCollected();
    }

    Routine CollectCashpot(Ref<BaseRespinReelSymbolView> ember, std::int64_t amount) {
        Machine()->NoteProgress();
        ember->PlaySymbolTextAnimator();
        co_await Seconds{0.25};
        ember->SetDisplayedRespinSymbolValue(ToText(amount));
        co_await Seconds{0.5};
        Base::PlayNextCollection();
    }

    int currentSoundIndex = 0;

    FIELDS(MagmaQueenRespinCompleteSequence, BaseRespinCompletedSequenceView)
};

COMPONENT(MagmaQueenRespinAwardedSequence)
COMPONENT(MagmaQueenRespinCompleteSequence)

}
