/*
 * Fills the visible part of the prize wheel with wedges and turns it step by step to the wedge
 * that the caller names. `StartSpin` works out the number of steps, and `RotateAllWedgesOnce`
 * starts itself again after each step until none is left. Both rely on `currentWedgeVoIndex`, the
 * row that comes into view next, so `Populate` must run before a spin. A turn ends with
 * `onLanded`, for which the machine's view waits before it lets the spin end.
 */
#include "game/machines/picks/QuetzalStone/QuetzalStoneWheelView.h"

#include "engine/core/values/Random.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneSettings.h"
#include "game/slots/blocks/Join.h"

namespace Com::Velquor::Corvane::QuetzalStone {

CONFIG_TABLE(QuetzalStoneWheelWedges, QuetzalStoneWheelWedgeVO)
COMPONENT(QuetzalStoneWheelWedgeView)
COMPONENT(QuetzalStoneWheelView)

constexpr float StepSeconds = 0.15f, LastStepFactor = 2.25f, DimSeconds = 0.5f;
constexpr int LongestShortTurn = 10;

void QuetzalStoneWheelWedgeView::UpdateWedgeDisplay(const Ptr<QuetzalStoneWheelWedgeVO>& wedge, std::int64_t betMultiplier) {
    using enum QuetzalStoneWheelPrizesEnum;
    // Kept so that `RefreshWedges` can show the same row again at another bet.
    row = wedge;
    const QuetzalStoneWheelPrizesEnum prize = row->PrizeTypeEnum();
    // An unknown prize type also gives `None`, and then all five containers stay hidden.
    if (prize == None) GameEngine::LogWarning("[{0}] is an unidentified Prize Type", row->PrizeType);
    multiplierContainer->SetActive(prize == Multiplier);
    creditsContainer->SetActive(prize == CreditPrize);
    freeSpinsContainer->SetActive(prize == FreeSpins);
    extraWildsContainer->SetActive(prize == ExtraWilds);
    jackpotContainer->SetActive(prize == JackpotPick);
    for (const Ref<Label>& text : {multiplierAmountText, freeSpinsAmountText, extraWildsAmountText}) text->SetText(ToText(row->Amount));
    // `Amount` is for bet multiplier 1, so 500 at multiplier 20 is shown as the short form of
    // 10,000.
    creditsAmountText->SetText(FormatCount(Saturate::Multiply(row->Amount, betMultiplier), {CountForm::Short}));
}

void QuetzalStoneWheelView::Populate(Ref<BaseSlotsMachineView> machine) {
    ownerMachine = std::move(machine);
    orderedWedgesVOList = GameEngine::GetVOList<QuetzalStoneWheelWedgeVO>();
    // `StepsTo` treats `Rotation` as an index into this list, so the rows must be in this order
    // and numbered from 0 without gaps.
    std::ranges::stable_sort(orderedWedgesVOList, {}, [](const auto& row) { return row->Rotation; });
    wedgesContainer->RemoveAllChildren();
    wedgesViewsList.Clear();
    currentWedgeVoIndex = Random::Shared().Index(orderedWedgesVOList.Count());
    for (int position = 0; position < totalNumberOfWedges; ++position) {
        if (currentWedgeVoIndex >= orderedWedgesVOList.Count() - 1) currentWedgeVoIndex = 0;
        const auto wedge = wedgesViewsList.Add(wedgeTemplate->Instantiate<QuetzalStoneWheelWedgeView>(wedgesContainer));
        Dress(*wedge, orderedWedgesVOList[currentWedgeVoIndex++]);
        // With five wedges 30 degrees apart, the angles are 60, 30, 0, -30 and -60.
        wedge->OwnerSceneObject().SetRotation(AngleOf(position));
    }
}

void QuetzalStoneWheelView::Dress(QuetzalStoneWheelWedgeView& wedge, const Ptr<QuetzalStoneWheelWedgeVO>& row) const {
    wedge.UpdateWedgeDisplay(row, ownerMachine->ActiveController()->PendingPlayerBetMultiplier());
}

void QuetzalStoneWheelView::RefreshWedges() {
    for (const auto& wedge : wedgesViewsList) Dress(*wedge, wedge->Row());
}

void QuetzalStoneWheelView::Dim() {
    FadeDimmer(1);
    ToggleWinHighlighter(false);
}

void QuetzalStoneWheelView::FadeDimmer(float alpha) {
    // Otherwise a fade that is still running would go on changing the same alpha.
    dimming.Kill();
    dimming = Tween::Fade(wheelDimmer, alpha, DimSeconds);
}

int QuetzalStoneWheelView::StepsTo(int rotation, int middle, int nextRow, int rows) {
    // The next row stands at position 0 after one step and in the middle after `middle` more. With
    // 20 rows, `middle` 2 and `nextRow` 5, row 13 needs 11 steps. Row 12 needs 10, which becomes
    // 30, and row 0 gives -2, which becomes 18.
    const int steps = rotation + middle - nextRow + 1;
    return steps <= LongestShortTurn ? steps + rows : steps;
}

void QuetzalStoneWheelView::StartSpin(std::string_view wedgeId, Delegate<void()> onLanded) {
    const auto prize = GameEngine::GetVO<QuetzalStoneWheelWedgeVO>(wedgeId);
    if (!prize) {
        GameEngine::LogError("The wheel has no wedge [{0}]", wedgeId);
        // The machine's view waits for this call, so the spin would hang without it. The wheel
        // stays dimmed.
        return onLanded();
    }
    FadeDimmer(0);
    AudioUtils::PlayAudioClip(GameSettings().QuetzalStoneWheelActivationSoundId());
    RotateAllWedgesOnce(StepsTo(prize->Rotation, Middle(), currentWedgeVoIndex, orderedWedgesVOList.Count()), std::move(onLanded));
}

void QuetzalStoneWheelView::RotateAllWedgesOnce(int stepsLeft, Delegate<void()> onLanded) {
    if (stepsLeft <= 0) {
        AudioUtils::PlayAudioClip(GameSettings().QuetzalStoneWheelLandSoundId());
        ToggleWinHighlighter(true);
        return onLanded();
    }
    // Each wedge's tween reports its end once, so the count must equal the number of tweens
    // started below.
    const auto stepped = Join(totalNumberOfWedges, {this, [=, this] {
                                                        BringLastWedgeRound();
                                                        RotateAllWedgesOnce(stepsLeft - 1, onLanded);
                                                    }});
    const auto click = [stepped] {
        AudioUtils::PlayAudioClip(GameSettings().QuetzalStoneWheelClickSoundId());
        stepped();
    };
    // The last step takes 0.3375 seconds, so a turn of 11 steps lasts about 1.84 seconds.
    const float seconds = stepsLeft == 1 ? StepSeconds * LastStepFactor : StepSeconds;
    for (int position = 0; position < totalNumberOfWedges; ++position)
        Tween::Rotate(&wedgesViewsList[position]->OwnerSceneObject(), AngleOf(position + 1), seconds, Turn::Shortest)
            .Ease(Ease::Linear)
            .OnComplete({this, click});
}

// Runs after each step, when the last wedge has turned one place past the end. Moving it to the
// front makes the list's order match the angles again, on which the next step relies.
void QuetzalStoneWheelView::BringLastWedgeRound() {
    wedgesViewsList.Move(totalNumberOfWedges - 1, 0);
    wedgesViewsList.First()->OwnerSceneObject().SetRotation(AngleOf(0));
    Dress(*wedgesViewsList.First(), orderedWedgesVOList[currentWedgeVoIndex]);
    currentWedgeVoIndex = (currentWedgeVoIndex + 1) % orderedWedgesVOList.Count();
}

}
