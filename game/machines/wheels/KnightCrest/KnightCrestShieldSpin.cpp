#include "game/machines/wheels/KnightCrest/KnightCrestShieldSpin.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/casino/logic/MachineEvents.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/machines/wheels/KnightCrest/KnightCrestSettings.h"

namespace Com::Velquor::Corvane::KnightCrest {

COMPONENT(KnightCrestShieldView)
COMPONENT(KnightCrestShieldSpinSequenceView)

namespace {

using enum KnightCrestShieldSpinEnum;

constexpr double ShieldLeaveSeconds = 0.3;

KnightCrestShieldSpinEnum TypeOfShield(const KnightCrestWheelsWeightsVO& row) {
    return row.NumberOfWilds >= int(Bronze) && row.NumberOfWilds <= int(Gold) ? KnightCrestShieldSpinEnum(row.NumberOfWilds) : None;
}

// Which picture the row's shield has: 0 for bronze, 1 for silver and 2 for gold. If the row names no shield, it is the gold one, as there
// must be some picture.
int MetalOf(const KnightCrestWheelsWeightsVO& row) { return int(TypeOfShield(row) == None ? Gold : TypeOfShield(row)) - int(Bronze); }

}

void KnightCrestShieldView::Spin(const KnightCrestWheelsWeightsVO& won, Delegate<void()> done) {
    const int turns = GameSettings().KnightCrestShieldSpinNumberOfSpins();
    const Wheel::Pace pace{turns, std::abs(wheel->EndAngle(float(won.Rotation), turns)) / 360};
    Open({this, [this, id = won.Id, pace, done] { wheel->Turn(id, pace, done); }});

    const auto rows =
        GameEngine::GetVOList<KnightCrestWheelsWeightsVO>().Where([&](const auto& row) { return row->NumberOfWilds == won.NumberOfWilds; });
    SetLevel(MetalOf(won));
    wheel->Lay(rows);
    for (int i = 0; i < rows.Count(); ++i) {
        PrizeWedge& field = *Cast<PrizeWedge>(wheel->Wedges()[i]);
        if (rows[i]->Jackpot) field.ShowJackpot(GetLocalizedString("KnightCrestShieldJackpot"));
        else field.ShowAmount(Format("×{0}", rows[i]->Multiplier), ColorOf(i));
    }
}

void KnightCrestShieldSpinSequenceView::OnComponentReady() {
    Base::OnComponentReady();
    HideParts();
}

void KnightCrestShieldSpinSequenceView::Run(Ref<BaseSlotsMachineView> owner, Ptr<KnightCrestWheelsWeightsVO> won, Delegate<void()> done) {
    StartSequence(owner);
    spinVO = std::move(won);
    onComplete = std::move(done);
    const KnightCrestShieldSpinEnum type = TypeOfShield(*spinVO);
    for (const auto& label : {awardedText, resultsText})
        label->SetText(type == None ? "" : GetLocalizedString(Format("KnightCrest{0}Shield", NameOf(type))));
    for (int metal = 0; metal < awardedShields.Count(); ++metal) awardedShields[metal]->SetActive(metal == MetalOf(*spinVO));
    TellWinnings(rewardsNumberText, Saturate::Add(owner->MatchesWinnings(), owner->JackpotWinnings()));
    const std::int64_t times = spinVO->Multiplier, wins = owner->MatchesWinnings();
    sumText->SetText(times > 1 ? Format("{0} × {1}", FormatCount(wins / times), times) : "");
    GameEngine::DispatchEvent(Create<BaseSlotGameEvent>(MachineEvents::OnShieldSpinStarted, owner->ActiveController(), nullptr,
                                                        List<Ptr<SlotSymbolVO>>(), 0, SlotPayResults(), nullptr, 1));
    Begin();
}

Timetable::Rows KnightCrestShieldSpinSequenceView::CreateTimetable() {
    using View = KnightCrestShieldSpinSequenceView;
    Rows rows = {{Step::Awarded, At(0), ButtonSays("SequenceStart")}, {Step::Awarded, At(0), Active(awardedAnimator, true)},
                 {Step::Awarded, AfterAnimation(), Ready()},          {Step::Spin, At(0), Trigger(awardedAnimator, "Dismiss")},
                 {Step::Spin, At(0), {this, &View::HideNextButton}},  {Step::Spin, AfterAnimation(), Active(awardedAnimator, false)},
                 {Step::Spin, Then(0), {this, &View::SpinShield}},    {Step::Finish, At(0), {this, [this] { shield->Close(); }}}};
    // A message then shows what the player has won. There is none for a jackpot, as the spin's results celebrate that.
    if (spinVO->Jackpot) {
        rows.AddRange({{Step::Results, At(0), Next()}, {Step::Finish, At(ShieldLeaveSeconds), {this, &View::HideParts}}});
    } else {
        rows.AddRange({{Step::Results, At(0), Active(resultsAnimator, true)},
                       {Step::Results, At(0), ButtonSays("SequenceContinue")},
                       {Step::Results, At(0), {this, &View::ShowNextButton}},
                       {Step::Results, AfterAnimation(), Ready()},
                       {Step::Finish, At(0), Trigger(resultsAnimator, "Dismiss")},
                       {Step::Finish, AfterAnimation(), {this, &View::HideParts}}});
    }
    rows.Add({Step::Finish, Then(0), Done()});
    return rows;
}

void KnightCrestShieldSpinSequenceView::SpinShield() {
    shield->Spin(*spinVO, {this, [this] {
                               AudioUtils::PlayAudioClip("KnightCrestClash");
                               ScheduleAutoSkip(GameSettings().KnightCrestShieldSpinAutoSkipTimeMS());
                           }});
}

void KnightCrestShieldSpinSequenceView::HideParts() {
    shield->Hide();
    for (const auto& message : {awardedAnimator, resultsAnimator}) message->OwnerSceneObject().SetActive(false);
}

}
