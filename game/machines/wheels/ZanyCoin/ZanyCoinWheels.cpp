#include "game/machines/wheels/ZanyCoin/ZanyCoinWheels.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wheels/SwiftPotDial/SwiftPotDialSettings.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinSettings.h"

namespace Com::Velquor::Corvane::ZanyCoin {

COMPONENT(ZanyCoinWheels)

namespace {

constexpr float IdleDegreesPerSecond = 20;

List<Ptr<ZanyCoinWedgesInfoVO>> RowsOf(ZanyCoinFeatureType group) {
    return GameEngine::GetVOList<ZanyCoinWedgesInfoVO>().Where([&](const auto& row) { return row->WheelGroupEnum() == group; });
}

bool IsIn(ZanyCoinFeatureType group, const std::string& wedgeId) {
    return RowsOf(group).Any([&](const auto& row) { return row->Id == wedgeId; });
}

std::string WordsOn(const ZanyCoinWedgesInfoVO& row, std::int64_t factor) {
    const bool hasNumber = row.WheelGroupEnum() == ZanyCoinFeatureType::Respin || row.WheelGroupEnum() == ZanyCoinFeatureType::FreeSpins;
    if (!hasNumber) {
        const std::string name = GameEngine::GetLocalizedString("ZanyCoinWedge" + row.Type);
        return factor > 1 ? Format("{0}\n×{1}", name, factor) : name;
    }
    return Format(GameEngine::GetLocalizedString(row.Type == "true" ? "ZanyCoinWedgeWinX" : "ZanyCoinWedgeBetX"),
                  Saturate::Multiply(row.Value, factor));
}

}

void ZanyCoinWheels::Populate(Ref<BaseSlotsMachineView> owner) {
    machine = std::move(owner);
    Lay(*leftWheel, ZanyCoinFeatureType::Feature);
    LayRight(ZanyCoinFeatureType::FreeSpins);
    Rest();
}

bool ZanyCoinWheels::CanPlay(const ZanyCoinWheelSpinResult& spin) {
    using enum ZanyCoinFeatureType;
    if (spin.Kind() == None || spin.Kind() == Feature || !IsIn(Feature, spin.LeftWheelWedgesInfo.Id)) return false;
    return spin.Kind() == ZanyCoin || IsIn(spin.Kind(), spin.RightWheelWedgesInfo.Id);
}

void ZanyCoinWheels::Lay(Wheel& wheel, ZanyCoinFeatureType group, std::int64_t factor) {
    const auto rows = RowsOf(group);
    wheel.Lay(rows);
    for (int i = 0; i < rows.Count(); ++i) {
        wheel.Wedges()[i]->SetColor(Color::Parse(rows[i]->WedgeColor));
        wheel.Wedges()[i]->SetText(WordsOn(*rows[i], factor));
    }
}

void ZanyCoinWheels::LayRight(ZanyCoinFeatureType group) {
    const bool isBought = machine->IsHyperBonusActive();
    Lay(*rightWheel, rightGroup = group, isBought ? machine->Data<ZanyCoinSlotDataSTO>()->Factor() : 1);
}

void ZanyCoinWheels::NameCash(bool bringsRespin) {
    const std::string words = GetLocalizedString(bringsRespin ? "ZanyCoinWedgeRespin" : "ZanyCoinWedgeLastRespin");
    const auto rows = RowsOf(ZanyCoinFeatureType::Feature);
    for (int i = 0; i < rows.Count(); ++i)
        if (ZanyCoinFeatureTypeOf(rows[i]->Type) == ZanyCoinFeatureType::Respin) leftWheel->Wedges()[i]->SetText(words);
}

void ZanyCoinWheels::SpinLeft(const ZanyCoinWheelSpinResult& spin, int turn, Delegate<void()> done) {
    current = spin;
    NameCash(turn + 1 < mostTurns);
    onStopped = {this, [this, done = std::move(done)] {
                     prize->Trigger(NameOf(current.Kind()));
                     done();
                 }};
    AwaitButton(*leftSpinButton,
                {this, [this] {
                     // Before the first turn, the right wheel still turns slowly, and none of its wedges may be lit. Before a later turn,
                     // the wedge that it has won stays lit, but no longer flashes.
                     if (rightWheel->IsMoving()) DeselectRightWheel();
                     else StopFlashing(*rightWheel);
                     Turn(*leftWheel, current.LeftWheelWedgesInfo.Id,
                          {GameSettings().ZanyCoinLeftWheelSpins(), SwiftPotDial::GameSettings().SwiftPotDialFeatureWheelSpinTime()});
                 }});
}

void ZanyCoinWheels::SpinRight(const ZanyCoinWheelSpinResult& spin, Delegate<void()> done) {
    current = spin;
    onStopped = std::move(done);
    animator->SetTrigger("Scale");
}

void ZanyCoinWheels::PopulateRightWheel() {
    if (!onStopped) return;
    LayRight(current.Kind());
    AwaitButton(*rightSpinButton, {this, [this] {
                                       StopFlashing(*leftWheel);
                                       Turn(*rightWheel, current.RightWheelWedgesInfo.Id,
                                            {GameSettings().ZanyCoinRightWheelSpins(), GameSettings().ZanyCoinRightWheelSpinTime()});
                                   }});
}

void ZanyCoinWheels::AwaitButton(WheelMessageView& button, Delegate<void()> pressed) {
    AudioUtils::PlayAudioClip(GameSettings().ZanyCoinFeatureActiveSoundId());
    const auto start = [this, pressed = std::move(pressed)] {
        machine->LendSpinButton({});
        pressed();
    };
    button.Tell(machine, 0, {this, start});
    machine->LendSpinButton({&button, &WheelMessageView::OnNextButtonClick});
}

void ZanyCoinWheels::Turn(Wheel& wheel, const std::string& wedgeId, const Wheel::Pace& pace) {
    AudioUtils::PlayAudioClip(GameSettings().ZanyCoinlWheelSpinningLoopSoundId());
    wheel.Turn(wedgeId, pace, {this, [this] {
                                   AudioUtils::StopAudioClip(GameSettings().ZanyCoinlWheelSpinningLoopSoundId(), 0.1f);
                                   AudioUtils::PlayAudioClip(GameSettings().ZanyCoinWheelStopSoundId());
                                   std::exchange(onStopped, nullptr)();
                               }});
}

void ZanyCoinWheels::StopFlashing(const Wheel& wheel) {
    if (const auto won = wheel.Wedges().At(wheel.UnderPointer())) won->SetState(WheelWedge::State::Plain);
}

void ZanyCoinWheels::ToggleStage(bool isForward) {
    animator->SetBool("IsForward", isForward);
    if (isForward) return;
    StopFlashing(*leftWheel);
    StopFlashing(*rightWheel);
}

void ZanyCoinWheels::ShowStops(const ZanyCoinWheelSpinResult& spin) {
    leftWheel->Set(spin.LeftWheelWedgesInfo.Id);
    StopFlashing(*leftWheel);
    if (spin.Kind() == ZanyCoinFeatureType::ZanyCoin) return rightWheel->Stop();
    LayRight(spin.Kind());
    rightWheel->Set(spin.RightWheelWedgesInfo.Id);
    StopFlashing(*rightWheel);
}

void ZanyCoinWheels::DeselectRightWheel() {
    for (const auto& wedge : rightWheel->Wedges()) wedge->SetState(WheelWedge::State::Lost);
}

// Lets both wheels turn slowly. If a purchase had multiplied the numbers on the right one, it shows the plain ones again.
void ZanyCoinWheels::Rest() {
    NameCash(true);
    const auto rows = RowsOf(rightGroup);
    for (int i = 0; i < rows.Count(); ++i) rightWheel->Wedges()[i]->SetText(WordsOn(*rows[i], 1));
    leftWheel->ResetWedgesState();
    rightWheel->ResetWedgesState();
    leftWheel->Drift(-IdleDegreesPerSecond);
    rightWheel->Drift(IdleDegreesPerSecond);
}

}
