#include "game/machines/kit/pick/JackpotPick.h"

#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

COMPONENT(PickOutroView)
COMPONENT(PickTally)
COMPONENT(JackpotPick)

namespace {

// The player turns over tiles with medals of the jackpots. A medal stays on its tile for `MedalWait` seconds, and then flies to its
// jackpot's meter in `MedalFlight` seconds. At first it is `MedalScale` times as large as there.
constexpr float MedalWait = 0.35f, MedalFlight = 0.45f, MedalScale = 2;

}

void PickSequenceView::Run(JackpotPick& ofPick, Delegate<void()> done) {
    pick = &ofPick;
    onDone = std::move(done);
    StartSequence(pick->OwnerMachine());
    Begin();
}

PickSequenceView::Action PickSequenceView::Home(std::string trigger) {
    return Trigger(OwnerMachineView()->HomeViewAnimator(), std::move(trigger));
}
PickSequenceView::Action PickSequenceView::ShowBoard(bool isVisible) {
    return {this, [this, isVisible] { isVisible ? pick->Appear() : pick->Leave(); }};
}
PickSequenceView::Action PickSequenceView::OwnMusic(std::string_view setting) { return Music(OwnerMachineView()->OwnSetting(setting)); }

PickSequenceView::Rows PickOutroView::CreateTimetable() {
    Rows rows;
    if (!pick->HasWinner())
        rows = {{Step::Message, At(0), MakeWay(0.5)},
                {Step::Message, At(0.5), ShowMessage(true)},
                {Step::Message, At(1.5), Ready()},
                {Step::Finish, At(0), ShowMessage(false)}};
    const Step last = pick->HasWinner() ? Step::Message : Step::Finish;
    rows.AddRange({{last, At(0), Home("TriggerBaseGame")},
                   {last, At(0), ShowBoard(false)},
                   {last, At(0), Home("Next")},
                   {last, At(0), ShowMachine(true)},
                   {last, At(0.5), Active(pick, false)},
                   {last, At(0.5), Done()}});
    return rows;
}

void JackpotPick::SetOwnerMachine(BaseSlotsMachineView& machine) {
    prizes->Populate({.configId = machine.ActiveSlotsConfigVO()->Id, .ownerMachine = &machine, .suppressMystery = true});
    revealSoundId = machine.OwnSetting(revealSoundSetting);
    endSoundId = machine.OwnSetting(endSoundSetting);
}

void PickTally::Add(const PickTile& from) {
    const Ref<SceneObject> flying = medal->Clone(&OwnerSceneObject());
    flying->SetWorldPosition(from.OwnerSceneObject().WorldPosition());
    flying->SetScale(MedalScale);
    const Sequence flight = Sequence::New(this);
    flight.AppendInterval(MedalWait).AppendCallback({this, [flying] { flying->SetActive(true); }});
    flight.Append(Tween::MoveWorld(flying, medal->WorldPosition(), MedalFlight).Ease(Ease::InQuad))
        .Join(Tween::Scale(flying, 1, MedalFlight));
    flight.AppendCallback({this, [this, flying, number = ++found] {
                               flying->Destroy();
                               Count(number);
                           }});
}

void PickTally::Count(int number) {
    countText->SetText(Format("{0}/{1}", number, needed));
    animator->SetTriggerIfActive("Found");
    animator->SetBoolIfActive("NeedsOneMore", number == needed - 1);
}

void JackpotPick::Run(List<std::string> reveals, bool hasWinner, Delegate<void()> done) {
    Hide();
    secondaryText->Get<Label>()->SetText(GetLocalizedString("PickOn"));
    prizes->LightsOff();
    prizes->FreezeAt(Stakes());
    for (int slot = 0; slot < prizes->PoolVOs().Count(); ++slot) TallyOf(slot)->Clear();
    Open(std::move(reveals), {this, [this, done] { EndFeatureGame(done); }}, hasWinner);
    intro->Run(*this);
}

// The amounts on the jackpots' meters during the game. The won jackpot shows what it has paid. The others never show less than at the start
// of the spin, even if other players have won them since.
List<std::int64_t> JackpotPick::Stakes() const {
    List<std::int64_t> stakes = previousProgressiveValues;
    const List<std::int64_t> now = prizes->Values();
    for (int slot = 0; slot < stakes.Count(); ++slot) stakes[slot] = std::max(stakes[slot], now.At(slot));
    const auto won = OwnerMachine()->WonProgressivesDataVo();
    const int slot = won ? prizes->SlotOf(won->JackpotTypeEnum()) : -1;
    if (stakes.HasIndex(slot) && OwnerMachine()->HasJackpotWins()) stakes[slot] = OwnerMachine()->JackpotWinnings();
    return stakes;
}

void JackpotPick::Appear() {
    Show();
    featureViewAnimator->SetBool("IsVisible", true);
}

Ref<PickTally> JackpotPick::TallyOf(int slot) const { return prizes->Slot(slot)->GetInChildren<PickTally>(); }

// Shows the text once the tile has shown its medal.
void JackpotPick::Say(const std::string& key, int slot) {
    const std::string words = Format(GetLocalizedString(key), GetLocalizedString(prizes->PoolVOs()[slot]->Title));
    CallAfter(MedalWait, {this, [this, words] { secondaryText->Get<Label>()->SetText(words); }});
}

// Tells the player which jackpot he has won, or which one needs only one more medal.
void JackpotPick::ShowFind(const PickTile& tile, const std::string& tier) {
    const int found = prizes->SlotOf(ValueOf<JackpotTypeEnum>(tier));
    if (found < 0) return;
    TallyOf(found)->Add(tile);
    if (TallyOf(found)->Missing() == 0) return Say("NamedJackpot", found);
    for (int slot = 0; slot < prizes->PoolVOs().Count(); ++slot)
        if (TallyOf(slot)->Missing() == 1) return Say("PickOneMore", slot);
}

void JackpotPick::ShowWin(const std::string& tier) {
    Base::ShowWin(tier);
    prizes->LightUp(ValueOf<JackpotTypeEnum>(tier));
}

void JackpotPick::EndFeatureGame(const Delegate<void()>& done) {
    OwnerMachine()->ProgressivesView()->ShowWin();
    outro->Run(*this, {this, [this, done] {
                           OwnerMachine()->SwitchGameAudio(OwnerMachine()->ActiveSlotsConfigVO()->AudioConfigVO());
                           done();
                       }});
}

}
