// The machine's rules and its messages.
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenMachineView.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenSettings.h"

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

// The last cashpots are revealed first. Then a full grid adds its bonus, and each ember its worth; a cashpot turns into its amount before.
class MagmaQueenRespinCompleteSequence : public BaseRespinCompletedSequenceView {
protected:
    std::string CollectSoundId() const override { return NextSound("CORShoot"); }

    void StartCollectionSequence() override {
        currentSoundIndex = 0;
        isBonusCollectionDone = !Machine()->Record()->IsBonusAwarded;
        Machine()->StartMainCashpotRevealSequence(true, {this, [this] { Base::StartCollectionSequence(); }});
    }

    void PlayNextCollection() override {
        if (!std::exchange(isBonusCollectionDone, true)) return void(Start(CollectBonus()));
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

    // The embers burn on until the reels are back.
    void OnSymbolCollected() override {
        currentCollectedValue = targetCollectedValue;
        ++currentSymbolIndex;
        PlayNextCollection();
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

    Routine CollectBonus() {
        const Ref<Label> bonus = Machine()->BonusText();
        const Ref<SceneObject> flying = &bonus->OwnerSceneObject();
        const Vec2 home = flying->WorldPosition();
        Machine()->NoteProgress();
        Machine()->PlayBonus();
        collectedTotal.Set(0);
        co_await Seconds{0.5};
        Tween::MoveWorld(flying, Machine()->CollectionTotalText()->OwnerSceneObject().WorldPosition(), 1);
        Tween::Fade(bonus, 0, 1);
        co_await Seconds{1.1};
        flying->SetWorldPosition(home);
        AudioUtils::PlayAudioClip(GameSettings().MagmaQueenCORLand1SoundId());
        targetCollectedValue = Machine()->CurrentBonus();
        CountToTarget({this, [this, bonus] {
                           bonus->SetAlpha(1);
                           currentCollectedValue = targetCollectedValue;
                           PlayNextCollection();
                       }});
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
    bool isBonusCollectionDone = true;

    FIELDS(MagmaQueenRespinCompleteSequence, BaseRespinCompletedSequenceView)
};

COMPONENT(MagmaQueenRespinAwardedSequence)
COMPONENT(MagmaQueenRespinCompleteSequence)

}
