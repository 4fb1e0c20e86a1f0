#include "game/machines/wilds/ValorShrine/ValorShrineSequences.h"

#include "framework/services/assets/views/AssetExtensions.h"
#include "game/machines/wilds/ValorShrine/ValorShrineSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::ValorShrine {

COMPONENT(ValorShrineLotterySequenceView)
COMPONENT(ValorShrineFreeIntroSequence)

void ValorShrineLotterySequenceView::Draw(Ref<BaseSlotsMachineView> owner, const std::string& spriteId) {
    StartSequence(std::move(owner));
    symbolImage->OwnerSceneObject().SetActive(false);
    symbolImage->SetColor(Color::White());
    if (!spriteId.empty()) ImageExtension::LoadSprite(symbolImage, spriteId);
    Begin();
}

Timetable::Rows ValorShrineLotterySequenceView::CreateTimetable() {
    const Action stayAlive{this, [this] { skeleton->Play("Alive", {}, {}, true); }};
    return {{Step::Message, At(0), {this, [this, stayAlive] { skeleton->Play("Appear", {}, stayAlive); }}},
            {Step::Message, At(0.8), Play(GameSettings().ValorShrineLotteryStartSoundId())},
            {Step::Message, At(4.1), Active(symbolImage, true)},
            {Step::Message, At(5), {this, [this] { skeleton->Play("Disappear"); }}},
            {Step::Message, At(5), Play(GameSettings().ValorShrineLotteryEndSoundId())},
            {Step::Message, At(5), {this, [this] { Tween::Fade(symbolImage, 0, 0.35f); }}},
            {Step::Message, At(5.5), Done()}};
}

Timetable::Rows ValorShrineFreeIntroSequence::CreateTimetable() {
    return {{Step::Message, At(0), CloseVeil()},
            {Step::Message, At(0), FlyToMessage(MessageAnimatorCallbackDuration())},
            {Step::Message, At(StageVeil::ClosedTime), Trigger(homeViewAnimator, "TriggerFreeGame")},
            {Step::Message, Then(0), FreshenReels()},
            {Step::Message, At(MessageAnimatorCallbackDuration()), Visible(freeIntroAnimator, true)},
            {Step::Message, Then(0), Ready()},
            {Step::Lottery, At(0), Visible(freeIntroAnimator, false)},
            // The message has gone, but the machine stays dark behind the `StageVeil` until the lottery begins.
            {Step::Lottery, At(0.55), LetVeilFall()},
            {Step::Lottery, At(0.9), Visible(baseMachineAnimator, false)},
            {Step::Lottery, At(1), startLottery},
            {Step::Lottery, At(1), LetVeilRise()},
            {Step::Lottery, At(6), Next()},
            {Step::Finish, At(0), Trigger(homeViewAnimator, "Next")},
            {Step::Finish, At(0.1), Visible(baseMachineAnimator, true)},
            {Step::Finish, At(1), Done()}};
}

}
