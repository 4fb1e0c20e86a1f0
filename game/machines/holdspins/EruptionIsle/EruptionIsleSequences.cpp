#include "engine/core/text/Markup.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleMachineView.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSettings.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::EruptionIsle {

// The end of Lock N Win. Sends the value of each lava block to the win meter, one after another, and then shows the total. If a jackpot is
// won, everything is added up on the biggest block instead.
class EruptionIsleFeatureOutroSequence : public BaseSlotGameUISequenceView {
public:
    enum class Step { Start, Collect, Message, Finish };
    static constexpr float CountSeconds = 0.5f;
    static constexpr double SparkSeconds = 0.75;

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
                {Step::Message, At(0.5), Ready()},
                {Step::Finish, At(0), Visible(messageAnimator, false)},
                {Step::Finish, At(0.5), Active(messageAnimator, false)},
                {Step::Finish, Then(0), Done()}};
    }

    void ExecuteOnSequenceCompleteLogic() override { EruptionIsleMachine()->OnFeatureSequenceComplete(); }

private:
    Ref<EruptionIsleMachineView> EruptionIsleMachine() const { return Cast<EruptionIsleMachineView>(OwnerMachineView()); }

    // Adds up the coins of all blocks of lava on the largest one, and then adds the jackpot.
    Routine TellJackpot() {
        const auto machine = EruptionIsleMachine();
        const auto data = machine->Data<EruptionIsleSlotDataSTO>();
        const auto isBiggest = [&](const auto& block) { return data->IsBiggestBlock(block->BlockInfo); };
        if (const auto biggest = machine->CurrentBlockSymbols().Find(isBiggest)) {
            std::int64_t lava = biggest->BlockInfo->Value;
            List<Ref<SceneObject>> sparks;
            for (const auto& block : machine->CurrentBlockSymbols()) {
                if (block == biggest) continue;
                lava = Saturate::Add(lava, block->BlockInfo->Value);
                const SceneObject& spark = machine->CollectionFxAnimator()->OwnerSceneObject();
                Send(sparks.Add(spark.Clone(spark.Parent())), *block, biggest->LavaBallText()->OwnerSceneObject().WorldPosition());
                block->SetLavaBallText("");
            }
            if (!sparks.IsEmpty()) co_await Seconds{SparkSeconds};
            for (const auto& spark : sparks) spark->Destroy();

            biggest->TextAnimator()->SetTrigger("Animate");
            AudioUtils::PlayAudioClip(GameSettings().EruptionIsleJackpotSoundId());
            biggest->SetLavaBallText(FormatCount(lava));
            co_await Seconds{0.5};
            biggest->SetLavaBallText(Markup(
                Format("{0}<br><size=50%>+ {1} {2}</size>", FormatCount(lava), data->JackpotId, FormatCount(data->ProgressivesWins))));
            co_await Seconds{1.25};
            biggest->TextAnimator()->SetTrigger("Animate");
            biggest->SetLavaBallText(FormatCount(Saturate::Add(lava, data->ProgressivesWins)));
            co_await Seconds{0.75};
        }
        Answer<> celebrated;
        machine->CelebrateJackpot(celebrated);
        co_await celebrated;
        NextStep();
    }

    Routine StartCollectionSequence() {
        const auto machine = EruptionIsleMachine();
        const auto renderer = machine->ResultsRenderer();
        RisingScale scale;
        scale.Begin(machine->CurrentBlockSymbols().Count());
        for (const auto& block : machine->CurrentBlockSymbols()) {
            machine->NoteProgress();
            Answer<> landed, counted;
            Send(&machine->CollectionFxAnimator()->OwnerSceneObject(), *block, machine->CollectionTarget()->WorldPosition(), landed);
            co_await landed;
            machine->CollectionFxAnimator()->OwnerSceneObject().SetActive(false);
            scale.PlayNext();
            renderer->Bring(block->BlockInfo->Value, CountSeconds, counted);
            co_await counted;
        }
        NextStep();
    }

    // Lets `spark` fly from a block (lava balls that have joined and pay together) to the place `to`, and dims the block.
    static void Send(const Ref<SceneObject>& spark, EruptionIsleReelSymbolView& block, Vec2 to, Delegate<void()> landed = {}) {
        block.ToggleSymbolDimmer(true);
        spark->SetActive(true);
        spark->SetWorldPosition(block.LavaBallText()->OwnerSceneObject().WorldPosition());
        spark->Get<Animator>()->SetTrigger("Collect");
        AudioUtils::PlayAudioClip(GameSettings().EruptionIsleCollectionSoundId());
        Tween::MoveWorld(spark, to, 0.5f).Delay(0.25f).OnComplete(std::move(landed));
    }

    Ref<Animator> messageAnimator;
    Ref<Label> winningsText;

    FIELDS(EruptionIsleFeatureOutroSequence, BaseSlotGameUISequenceView, messageAnimator, winningsText)
};

COMPONENT(EruptionIsleFeatureOutroSequence)

// The message before the free spins. A wheel has chosen a gem for them, and the message also says what the wilds do with this gem.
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
