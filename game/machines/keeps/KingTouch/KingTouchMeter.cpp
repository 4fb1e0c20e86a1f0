#include "game/machines/keeps/KingTouch/KingTouchMeter.h"

#include "engine/animation/Tween.h"
#include "game/machines/keeps/KingTouch/KingTouchSettings.h"
#include "game/machines/keeps/PlayOrKeepSequences.h"
#include "game/machines/kit/sidebet/LevelWilds.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::KingTouch {

namespace {

constexpr int Pictures = 4;
// The first four full meters turn one picture symbol each to gold. With this many hands, the meter is full for the fifth time.
constexpr int HandsForAll = (Pictures + 1) * KingTouchSlotDataSTO::HandsInMeter;
constexpr float LongAwardSeconds = 4, ShortAwardSeconds = 2;

bool IsAllGold(const BaseSlotsMachineView& machine) { return machine.Data<KingTouchSlotDataSTO>()->CollectedSymbols.Count() >= Pictures; }
bool TurnsSymbol(const BaseSlotsMachineView& machine) { return machine.Data<KingTouchSlotDataSTO>()->CollectedEFS < HandsForAll; }
float AwardSeconds(const BaseSlotsMachineView& machine) { return TurnsSymbol(machine) ? LongAwardSeconds : ShortAwardSeconds; }

}

void KingTouchEFSMeterView::Refresh(Ref<BaseSlotsMachineView> machine) {
    currentSymbolCount = std::clamp(machine->Data<KingTouchSlotDataSTO>()->FreeGameExtraSpinSymbolCount, 0, Slots - 1);
    for (int slot = 0; slot < Slots; ++slot) efsSkeletonControllers[slot]->Play(slot < currentSymbolCount ? "Alive" : "Clear");
    ShowLevel(*machine);
}

void KingTouchEFSMeterView::Collect(Ref<BaseSlotsMachineView> machine, Delegate<void()> done) {
    const auto& slot = efsSkeletonControllers[currentSymbolCount];
    if (++currentSymbolCount == Slots) {
        currentSymbolCount = 0;
        slot->Play("Alive");
        return PlayAward(machine, std::move(done));
    }
    slot->Play("Attention");
    PlayThenLive(wildSymbolsSkeletonController, "Attention");
    done();
}

void KingTouchEFSMeterView::PlayAward(const Ref<BaseSlotsMachineView>& machine, Delegate<void()> done) {
    machine->NoteProgress();
    machine->ShowAdditionalSpinsSequence();
    const auto empty = [=, this] {
        PlayThenLive(wildSymbolsSkeletonController, "Win");
        for (const auto& slot : efsSkeletonControllers) slot->Play("Clear");
        ShowLevel(*machine);
        if (!TurnsSymbol(*machine) || !IsAllGold(*machine)) return done();
        CallOutView::Of(*machine)->Tell(GetLocalizedString("KingTouchAllGold"), done, &wildSymbolsSkeletonController->OwnerSceneObject());
    };
    Sequence::New(this).AppendInterval(AwardSeconds(*machine)).AppendCallback({this, empty});
}

void KingTouchEFSMeterView::ShowLevel(const BaseSlotsMachineView& machine) {
    wildSymbolsSkeletonController->SetSkin(Format("LVL{0}", machine.Data<KingTouchSlotDataSTO>()->CollectedSymbols.Count()));
    promiseText->SetText(GetLocalizedString(IsAllGold(machine) ? "KingTouchLastPromise" : "KingTouchPromise"));
}

// Announces what a full meter has won: extra spins and, until all symbols are gold, one more golden symbol.
class KingTouchAdditionalSequenceView : public BaseFreeGameAdditionalSequenceView {
public:
    using BaseFreeGameAdditionalSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        Base::StartSequence(owner, spins);
        if (TurnsSymbol(*owner)) efsPopupSkeleton->SetSkin(Format("M{0}", owner->Data<KingTouchSlotDataSTO>()->CollectedSymbols.Count()));
        efsPopupSkeleton->Play(TurnsSymbol(*owner) ? "Win4" : "Win5");
    }

protected:
    float MessageAnimatorCallbackDuration() const override { return AwardSeconds(*OwnerMachineView()) - 0.4f; }
    float MessageAnimationCompleteDuration() const override { return AwardSeconds(*OwnerMachineView()); }
    std::string ExtraSpinAudioId() const override {
        const auto& settings = GameSettings();
        return TurnsSymbol(*OwnerMachineView()) ? settings.KingTouchEFSAwardLongSoundId() : settings.KingTouchEFSAwardShortSoundId();
    }

private:
    Ref<SkeletonAnimationControllerComponent> efsPopupSkeleton;

    FIELDS(KingTouchAdditionalSequenceView, BaseFreeGameAdditionalSequenceView, efsPopupSkeleton)
};

// The message before the free game, with the wild of the side bet's level. Afterwards the king's hand glides over the machine.
class KingTouchFreeIntroView : public PlayOrKeepFreeIntroView {
public:
    using PlayOrKeepFreeIntroView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        if (const std::int64_t multiplier = WildMultiplierOf(*owner->ActiveController()); multiplier > 0)
            wildMultiplierSkeleton->SetSkin(Format("WR_{0}X", multiplier));
        Base::StartSequence(std::move(owner), spins);
    }

protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Insert(0, {Step::Finish, At(0.9), Trigger(blessingAnimator, "Touch")});
        return rows;
    }

private:
    Ref<SkeletonAnimationControllerComponent> wildMultiplierSkeleton;
    Ref<Animator> blessingAnimator;

    FIELDS(KingTouchFreeIntroView, PlayOrKeepFreeIntroView, wildMultiplierSkeleton, blessingAnimator)
};

// A message in front of golden clouds, which hide the machine. They appear with the message's step `Comes`, and disappear `StayMS` after
// the beginning of any of the steps `Goes`.
template <class Message, int StayMS, auto Comes, auto... Goes> class WithCloud : public Message {
protected:
    using typename Message::Rows;

    Rows CreateTimetable() override {
        Rows rows = {{Comes, this->At(0), {this, [this] { PlayThenLive(cloudAnimationController, "Appear"); }}},
                     {Goes, this->At(StayMS / 1000.0), {this, [this] { cloudAnimationController->Play("Disappear"); }}}...};
        rows.AddRange(Message::CreateTimetable());
        return rows;
    }

    Ref<SkeletonAnimationControllerComponent> cloudAnimationController;
};

// Lets the player choose whether he plays the bonus game now. The clouds hide how its reels take the place of the base game's.
class KingTouchBonusIntroView
    : public WithCloud<PlayOrKeepIntroView, 800, BonusIntroStep::Prompt, BonusIntroStep::Finish, BonusIntroStep::Cancel> {
    FIELDS(KingTouchBonusIntroView, PlayOrKeepIntroView, cloudAnimationController)
};

class KingTouchBonusOutroView : public WithCloud<PlayOrKeepOutroView, 0, SequenceStep::Message, SequenceStep::Finish> {
    FIELDS(KingTouchBonusOutroView, PlayOrKeepOutroView, cloudAnimationController)
};

COMPONENT(KingTouchEFSMeterView)
COMPONENT(KingTouchAdditionalSequenceView)
COMPONENT(KingTouchFreeIntroView)
COMPONENT(KingTouchBonusIntroView)
COMPONENT(KingTouchBonusOutroView)

}
