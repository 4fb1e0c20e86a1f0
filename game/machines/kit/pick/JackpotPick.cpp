#include "game/machines/kit/pick/JackpotPick.h"

#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/CountedWords.h"

namespace Com::Velquor::Corvane {

COMPONENT(JackpotPick)

void PickSequenceView::Run(JackpotPick& ofPick, Delegate<void()> done) {
    pick = &ofPick;
    onDone = std::move(done);
    StartSequence(pick->OwnerMachine());
    WriteTexts();
    Begin();
}

void PickSequenceView::WriteTexts() {
    const auto jackpot = pick->HasWinner() ? OwnerMachineView()->WonProgressivesDataVo() : nullptr;
    if (tierText) tierText->SetText(jackpot ? Format(GetLocalizedString("PickWonTier"), GetLocalizedString(jackpot->Title)) : "");
    if (winningsText) winningsText->SetText(FormatCount(OwnerMachineView()->Data()->AccumulatedWinnings));
    CountedWords::ShowIn(*this, jackpot ? OwnerMachineView()->Data()->AccumulatedWinnings : 0);
}

PickSequenceView::Action PickSequenceView::Home(std::string trigger) {
    return Trigger(OwnerMachineView()->HomeViewAnimator(), std::move(trigger));
}
PickSequenceView::Action PickSequenceView::ShowBoard() {
    return {this, [this] { pick->Appear(); }};
}
PickSequenceView::Action PickSequenceView::OwnMusic(std::string_view setting) { return Music(OwnerMachineView()->OwnSetting(setting)); }

void JackpotPick::SetOwnerMachine(BaseSlotsMachineView& machine) {
    prizes->Populate({.configId = machine.ActiveSlotsConfigVO()->Id, .ownerMachine = &machine, .suppressMystery = true});
    revealSoundId = machine.OwnSetting(revealSoundSetting);
    endSoundId = machine.OwnSetting(endSoundSetting);
}

void JackpotPick::Run(List<std::string> reveals, bool hasWinner, Delegate<void()> done) {
    hasWonTier = hasWinner;
    Hide();
    prizes->LightsOff();
    prizes->FreezeAt(previousProgressiveValues);
    Open(std::move(reveals), {this, [this, done] { EndFeatureGame(done); }}, hasWinner);
    intro->Run(*this);
}

void JackpotPick::Appear() {
    Show();
    featureViewAnimator->SetBool("IsVisible", true);
}

void JackpotPick::ShowWin(const std::string& tier) {
    Base::ShowWin(tier);
    prizes->LightUp(ValueOf<JackpotTypeEnum>(tier));
}

void JackpotPick::EndFeatureGame(const Delegate<void()>& done) {
    if (!staysForOutro) Hide();
    outro->Run(*this, {this, [this, done] {
                           OwnerMachine()->SwitchGameAudio(OwnerMachine()->ActiveSlotsConfigVO()->AudioConfigVO());
                           done();
                       }});
}

}
