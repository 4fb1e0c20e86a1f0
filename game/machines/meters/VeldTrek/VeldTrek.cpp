/*
 * Shows the free game of VeldTrek, in which accumulators fill a bar and transform a row of
 * animals. When some have landed, PreOnAllReelsStopped starts CollectAcc, and the base class goes
 * on only once that routine calls `done`. The record lists the animals transformed before the spin
 * apart from the number that the spin adds. The view needs both, while the logic's Replace uses
 * the list alone.
 */
#include "game/machines/meters/VeldTrek/VeldTrek.h"

#include "engine/core/values/NonZero.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/meters/VeldTrek/VeldTrekSettings.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::VeldTrek {

MACHINE(VeldTrek, VeldTrekFreeGameLogicController)
COMPONENT(VeldTrekMachineView)

namespace {

constexpr int RowLength = VeldTrekSlotDataSTO::TransformableSymbols;
constexpr float CollectSeconds = 1, TransformSeconds = 1;
// How long the player sees the last transformed animal before a message covers it.
constexpr float LookSeconds = 0.6f;

}

// Animals that this spin transforms aren't in the list yet, so they count as the S1 symbol only
// from the next spin on.
void VeldTrekFreeGameLogicController::Replace(Shown& shown) const {
    shown.Symbols(Data<VeldTrekSlotDataSTO>()->TransformedSymbols, OwnSetting("S1SymbolId"));
}

std::string VeldTrekFreeGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<VeldTrekSlotDataSTO>();
    const int transformed = data->TransformedSymbols.Count();
    // The server numbers these symbols from M2, so with one transformed, the next is number 3. If
    // a spin reaches several marks, only the first new symbol is named.
    if (data->NumberOfExtraFreeSpins >= 1 && transformed < MostTransformed())
        return OwnSetting("TransformableSymbolIdPrefix") + ToText(transformed + 2);
    return data->NumberOfFreeSpins != 0 ? "" : Format(OwnSetting("AnalyticsTotalAccumulationStr"), data->CollectedAcc);
}

// ShowMode and ShowNewTransformations index the skeletons up to RowLength without a check, so the
// number must match exactly.
bool VeldTrekMachineView::IsValidComponent() { return transformableSymbolsSkeletons.Count() == RowLength && Base::IsValidComponent(); }

void VeldTrekMachineView::PopulateReels() {
    Base::PopulateReels();
    layouts.Add("Base", Reels(), reelsContainer, baseMachineFit);
    layouts.Add("Free", Reels(), freeReelsContainer, freeMachineFit);
    collected.Bind(collectedText);
    accTrail->sounds = {OwnSetting("AccTrailShootSoundId"), OwnSetting("AccTrailLandSoundId")};
    accTrail->onArrival.Add({this, [this] { accMeterIndicatorSkeleton->Play("Attention"); }});
}

void VeldTrekMachineView::ShowMode(MachineMode mode) {
    layouts.Use(mode);
    if (mode != MachineMode::Free) return;
    const auto data = Record();
    // Adds the spin's own transformations, so that the row appears as it is after the recorded
    // spin.
    const int transformed = data->TransformedSymbols.Count() + data->NumberOfSymbolShouldTransform;
    for (int i = 0; i < RowLength; ++i)
        transformableSymbolsSkeletons[i]->Play(i < transformed ? transformedAnimation : waitingAnimation, {}, {}, i < transformed);
    accumulationBar->Show(GetAccProgress(data->CollectedAcc));
    collected.Set(data->CollectedAcc);
    ShowLaterMark();
}

// Returns the bar's fill from 0 to 1. Strictly between the first and fourth marks a buffer is
// added, the "Max" one above the second mark up to and including the third. With marks 5, 10, 15,
// 20, 40 steps and a "Max" buffer of 0.05, 12 symbols give 0.05 + 0.3 = 0.35.
float VeldTrekMachineView::GetAccProgress(int count) const {
    const auto& settings = GameSettings();
    const List<int> marks = settings.Get<SettingKind::Ints>(Title() + "NumOfSymbolsToTransformStr");
    const int steps = settings.Get<SettingKind::Int>(Title() + "TotalAccumulationMeterIndicatorSteps");
    if (steps < 1) return 0;
    float buffer = 0;
    if (marks.Count() >= RowLength && count > marks[0] && count < marks[3]) {
        const bool isInMiddle = count > marks[1] && count <= marks[2];
        buffer = settings.Get<SettingKind::Float>(Title() + (isInMiddle ? "AccMeterProgressMaxBuffer" : "AccMeterProgressMinBuffer"));
    }
    return std::min(buffer + float(count) / float(steps), 1.0f);
}

void VeldTrekMachineView::PreOnAllReelsStopped() {
    List<Flight::Holder> accumulators;
    for (const auto& symbol : GetSymbolViewsInResult(OwnSetting("AccumulatorSymbolId"))) accumulators.Add({symbol});
    if (accumulators.IsEmpty()) return Base::PreOnAllReelsStopped();

    Start(CollectAcc(accumulators, Hold("the collection", {this, [this] { Base::PreOnAllReelsStopped(); }})));
}

// Takes the list by value, as the caller's own list is gone once the routine has first waited and
// the caller has returned.
Routine VeldTrekMachineView::CollectAcc(List<Flight::Holder> accumulators, Delegate<void()> done) {
    NoteProgress();
    accTrail->Run(accumulators, collected, Record()->CollectedAcc, {});
    co_await Seconds{CollectSeconds};

    // Read before the bar rises, so that the spin that fills it still plays the advance sound, and
    // later ones don't.
    const bool wasFull = accumulationBar->IsFull();
    Answer<> advanced;
    accumulationBar->Raise(GetAccProgress(Record()->CollectedAcc), advanced);
    co_await advanced;
    if (!wasFull) AudioUtils::PlayAudioClip(GameSettings().VeldTrekAccTrailAdvanceSoundId());
    if (Record()->NumberOfExtraFreeSpins > 0) {
        accMeterIndicatorSkeleton->Play("Win");
        const int turned = Record()->TransformedSymbols.Count();
        // True only in the spin that transforms the last animal. In a row of 4, 3 and 1 new
        // complete it; with 4 already transformed, further marks don't bring the message again.
        const bool completesHerd = turned < RowLength && turned + Record()->NumberOfSymbolShouldTransform >= RowLength;
        ShowNewTransformations();
        co_await Seconds{completesHerd ? LookSeconds : TransformSeconds};
        if (completesHerd) {
            Answer<> told;
            CallOutView::Of(*this)->Tell(GetLocalizedString(Title() + "AllTurned"), told, &accMeterIndicatorSkeleton->OwnerSceneObject());
            co_await told;
        }
    }
    ShowLaterMark();
    done();
}

void VeldTrekMachineView::ShowNewTransformations() {
    const int turned = Record()->TransformedSymbols.Count(), all = turned + Record()->NumberOfSymbolShouldTransform;
    // A spin can reach marks beyond the row. In a row of 4, 3 transformed and 2 new play only the
    // animal at index 3, and the surplus mark plays "WinSpins" below.
    for (int i = turned; i < std::min(all, RowLength); ++i) {
        AudioUtils::PlayAudioClip(OwnSetting("AccTransformSoundId"));
        transformableSymbolsSkeletons[i]->Play(transformedAnimation, {}, {}, true);
    }
    if (all > RowLength) accumulationBarEFSSkeleton->Play("WinSpins");
}

void VeldTrekMachineView::ShowLaterMark() {
    const int last = GameSettings().Get<SettingKind::Ints>(Title() + "NumOfSymbolsToTransformStr").Last();
    const int beyond = Record()->CollectedAcc - last;
    laterMarkText->OwnerSceneObject().Parent()->SetActive(beyond >= 0);
    if (beyond < 0) return;
    // A mark that is reached exactly gives way to the next: with a last mark of 20 and steps of
    // 10, 29 symbols show 30, and 30 show 40. The step has to agree with the server's LaterMarks,
    // or the text names a mark that brings no spins.
    const int next = last + (beyond / NonZero(sunsOfLaterMark) + 1) * sunsOfLaterMark;
    laterMarkText->SetText(Format(GetLocalizedString(Title() + "LaterMark"), next));
}

}
