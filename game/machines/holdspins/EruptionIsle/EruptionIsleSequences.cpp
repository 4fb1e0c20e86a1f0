#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleMachineView.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::EruptionIsle {

// Sends the value of each block to the win meter, one after another, and tells the total. When the biggest has won a jackpot, that is
// celebrated in place of both.
class EruptionIsleFeatureOutroSequence : public BaseSlotGameUISequenceView {
public:
    enum class Step { Start, Collect, Message, Finish };
    static constexpr int CountMS = 500;

    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t total) override {
        StartSequence(owner);
        messageAnimator->OwnerSceneObject().SetActive(false);
        TellWinnings(winningsText, total);
        Begin();
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        messageAnimator->OwnerSceneObject().SetActive(false);
    }

    Rows CreateTimetable() override {
        if (EruptionIsleMachine()->HasJackpotWins())
            return {{Step::Collect, At(0), {this, [this] { Start(TellJackpot()); }}},
                    {Step::Message, At(0), LetVeilFall()},
                    {Step::Message, At(0.3), Next()},
                    {Step::Finish, At(0.5), Done()}};
        return {{Step::Collect, At(0), {this, [this] { Start(StartCollectionSequence()); }}},
                {Step::Message, At(0), Active(EruptionIsleMachine()->CollectionFxAnimator(), false)},
                {Step::Message, At(0), Active(messageAnimator, true)},
                {Step::Message, At(0), Visible(messageAnimator, true)},
                {Step::Message, At(0.1), Ready()},
                {Step::Finish, At(0), Visible(messageAnimator, false)},
                {Step::Finish, At(0.5), Active(messageAnimator, false)},
                {Step::Finish, Then(0), Done()}};
    }

    void ExecuteOnSequenceCompleteLogic() override { EruptionIsleMachine()->OnFeatureSequenceComplete(); }

private:
    Ref<EruptionIsleMachineView> EruptionIsleMachine() const { return Cast<EruptionIsleMachineView>(OwnerMachineView()); }

    Routine TellJackpot() {
        const auto machine = EruptionIsleMachine();
        const auto data = machine->Data<EruptionIsleSlotDataSTO>();
        const auto biggest = machine->CurrentBlockSymbols().Find([&](const auto& block) { return data->IsBiggestBlock(block->BlockInfo); });
        if (biggest) {
            biggest->TextAnimator()->SetTrigger("Animate");
            AudioUtils::PlayAudioClip(GameSettings().EruptionIsleJackpotSoundId());
            co_await Seconds{0.25};
            biggest->SetLavaBallText(data->JackpotId + "\n" + FormatCount(data->ProgressivesWins));
            co_await Seconds{1.25};
        }
        Answer<> celebrated;
        machine->CelebrateJackpot(celebrated);
        co_await celebrated;
        NextStep();
    }

    Routine StartCollectionSequence() {
        const auto machine = EruptionIsleMachine();
        const auto renderer = machine->ResultsRenderer();
        std::int64_t collected = 0;
        renderer->ClearMainWinnings();
        RisingScale row;
        row.Begin(machine->CurrentBlockSymbols().Count());
        for (const auto& block : machine->CurrentBlockSymbols()) {
            machine->NoteProgress();
            collected = Saturate::Add(collected, block->BlockInfo->Value);
            Answer<> landed, counted;
            CollectSymbol(block->LavaBallText()->OwnerSceneObject().WorldPosition(), landed);
            block->ToggleSymbolDimmer(true); // lava that is counted turns cold
            co_await landed;
            machine->CollectionFxAnimator()->OwnerSceneObject().SetActive(false);
            row.PlayNext();
            renderer->SetWinsTextTo(collected, CountMS, counted);
            co_await counted;
        }
        NextStep();
    }

    void CollectSymbol(Vec2 from, Delegate<void()> landed) {
        const auto machine = EruptionIsleMachine();
        SceneObject& effect = machine->CollectionFxAnimator()->OwnerSceneObject();
        effect.SetActive(true);
        effect.SetWorldPosition(from);
        machine->CollectionFxAnimator()->SetTrigger("Collect");
        AudioUtils::PlayAudioClip(GameSettings().EruptionIsleCollectionSoundId());
        Tween::MoveWorld(&effect, machine->CollectionTarget()->WorldPosition(), 0.5f).Delay(0.25f).OnComplete(std::move(landed));
    }

    Ref<Animator> messageAnimator;
    Ref<Label> winningsText;

    FIELDS(EruptionIsleFeatureOutroSequence, BaseSlotGameUISequenceView, messageAnimator, winningsText)
};

COMPONENT(EruptionIsleFeatureOutroSequence)

// Announces the free spins, and what the wilds of their gem do.
class EruptionIsleFreeIntroSequence : public BaseFreeGameIntroSequenceView {
protected:
    void ExecuteMessageStepAdditionalLogic() override {
        gemRules->ShowRule(Cast<EruptionIsleMachineView>(OwnerMachineView())->CurrentFreeGameGem());
    }

private:
    Ref<EruptionIsleGemRules> gemRules;

    FIELDS(EruptionIsleFreeIntroSequence, BaseFreeGameIntroSequenceView, gemRules)
};

COMPONENT(EruptionIsleFreeIntroSequence)

}
