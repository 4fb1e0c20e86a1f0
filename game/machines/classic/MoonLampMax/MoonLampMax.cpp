#include "game/machines/classic/MoonLampMax/MoonLampMax.h"

#include "engine/core/text/Text.h"
#include "engine/core/values/NonZero.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/MoonLampMax/MoonLampMaxSettings.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::MoonLampMax {

namespace {

using Record = MoonLampMaxSlotDataSTO;
using View = MoonLampMaxMachineView;

// Text ids, by the number of rows that have opened.
constexpr const char* WAYS_BADGE_TEXT_KEYS[] = {"MoonLampMax243Ways", "MoonLampMax1024Ways", "MoonLampMax3125Ways", "MoonLampMax7776Ways"};
constexpr float RowUnlockSeconds = 1, PalaceSeconds = 1.5f, BadgeTextSeconds = 0.1f;

}

// Tells analytics how many symbols burst in each step, and how many lanterns and ingots have been collected.
template <class Mode> class MoonLampMaxLogic : public CascadeLogic<Mode> {
public:
    using CascadeLogic<Mode>::CascadeLogic;

    std::string ExtraAnalyticsParam() const override {
        constexpr bool isFree = std::is_same_v<Mode, BaseFreeGameLogicController>;
        const auto data = this->template Data<Record>();
        const auto sizes =
            data->BlowUpLocations.Select([](const std::string& cells) { return ToText(Rules::CellText::Read(cells).Count()); });

        List<std::string> parts;
        parts.Add(Format(GameSettings().MoonLampMaxAnalyticsExtraParamBlowUpLocsStr(), sizes.IsEmpty() ? "0" : Text::Join(sizes, ">")));
        if (isFree)
            parts.Add(Format(GameSettings().MoonLampMaxAnalyticsExtraParamUnlockedRowsStr(),
                             Record::TOTAL_ROWS_COUNT - data->LockedRows.Count()));
        parts.Add(Format(GameSettings().MoonLampMaxAnalyticsExtraParamLGICountStr(), data->NumOfLanterns, data->NumOfGoldIngots));
        if (isFree && data->HyperBonusMultiplier > 1)
            parts.Add(Format(GameSettings().MoonLampMaxAnalyticsExtraParamHbmStr(), data->HyperBonusMultiplier));
        return Text::Join(parts, ", ");
    }
};

using MoonLampMaxBaseGameLogicController = MoonLampMaxLogic<BaseGameLogicController>;
using MoonLampMaxFreeGameLogicController = MoonLampMaxLogic<BaseFreeGameLogicController>;

MACHINE(MoonLampMax, MoonLampMaxBaseGameLogicController, MoonLampMaxFreeGameLogicController)

// A symbol that is animated just before it bursts. Ingots, lanterns and wilds also have a sound or an animation for landing.
class MoonLampMaxReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override { return Base::IsValidComponent() && (isExplosionSymbol || preExplosionVfx); }

    void StartLandingVfxSequence() {
        if (std::exchange(hasPlayedLandingVfx, true)) return;
        if (const std::string* sound = GameSettings().MoonLampMaxLandingSoundsDic().Find(SymbolId())) AudioUtils::PlayAudioClip(*sound);
        if (!hasLandingAnimation) return;
        PlayVfx("Landing");
        landingEnd = CallAfter(View::LANDING_VFX_DUR, {this, &MoonLampMaxReelSymbolView::EndVfx});
    }

    void EnablePreExplosionVfx() { PlayVfx("Explosion"); }

    void OnReturnedToPool() override {
        hasPlayedLandingVfx = false;
        EndVfx();
        Base::OnReturnedToPool();
    }

    // Starts or ends the symbol's animation in a win. Ends the effect of its landing or bursting first, as the player would see both at
    // once.
    void ToggleAnimation(bool animating) override {
        if (animating) EndVfx();
        Base::ToggleAnimation(animating);
    }

private:
    void PlayVfx(const char* name) {
        if (!preExplosionVfx) return;
        landingEnd.Stop();
        ToggleAnimation(false);
        ToggleImage(false);
        preExplosionVfx->Show();
        preExplosionVfx->Play(name);
    }

    void EndVfx() {
        landingEnd.Stop();
        ToggleImage(true);
        if (preExplosionVfx) preExplosionVfx->Hide();
    }

    bool hasPlayedLandingVfx = false;
    Running landingEnd;

    bool isExplosionSymbol = false, hasLandingAnimation = false;
    Ref<Skeleton4AnimationControllerComponent> preExplosionVfx;

    OPTIONAL(preExplosionVfx)
    FIELDS(MoonLampMaxReelSymbolView, BaseReelSymbolComponent, isExplosionSymbol, hasLandingAnimation, preExplosionVfx)
};

// A reel on which symbols in locked rows land without a sound.
class MoonLampMaxReelView : public CascadeReelView {
public:
    void PlayLandingSoundsOnUnlockedRows() {
        for (int row = ActiveController()->Data<Record>()->LockedRows.Count(); row < currentResultSymbols.Count(); ++row)
            Cast<MoonLampMaxReelSymbolView>(currentResultSymbols[row])->StartLandingVfxSequence();
    }

protected:
    void OnBounceSequenceDone() override {
        Base::OnBounceSequenceDone();
        PlayLandingSoundsOnUnlockedRows();
    }

    FIELDS(MoonLampMaxReelView, CascadeReelView)
};

COMPONENT(MoonLampMaxReelSymbolView)
COMPONENT(MoonLampMaxReelView)
COMPONENT(MoonLampMaxLockedOverlayView)
COMPONENT(MoonLampMaxMachineView)

bool MoonLampMaxLockedOverlayView::IsValidComponent() {
    return Base::IsValidComponent() && lockedRowAnimators.Count() == Record::INIT_LOCKED_ROWS_COUNT;
}

void MoonLampMaxLockedOverlayView::ResetAllLockingOverlays() {
    currentUnlockedRows.Clear();
    for (const auto& cover : lockedRowAnimators) cover->SetBool("IsVisible", true);
    for (const auto& [threshold, index] : GameSettings().MoonLampMaxRowUnlockInfoDic())
        lockedRowAnimators[index]->OwnerSceneObject().Find("threshold")->Get<Label>()->SetText(ToText(threshold));
}

void MoonLampMaxLockedOverlayView::UpdateLockedRows(int lanterns, bool withSound) {
    for (const auto& [threshold, index] : GameSettings().MoonLampMaxRowUnlockInfoDic()) {
        if (lanterns < threshold || currentUnlockedRows.Contains(index)) continue;
        lockedRowAnimators[index]->SetBool("IsVisible", false);
        currentUnlockedRows.Add(index);
        if (withSound) AudioUtils::PlayAudioClip(GameSettings().MoonLampMaxRowUnlockSoundId());
    }
}

void View::OnPopulate() {
    Base::OnPopulate();
    ingots.Bind(ingotCounterText);
    ingots.PunchWith(ingotCounterAnimator);
    lanterns.Bind(lanternCounterText);
    lanterns.PunchWith(lanternCounterAnimator);
}

void View::StartSpin() {
    if (!IsInFreeGame()) ResetCounters();
    ShowIngotsGoal(CurrentMode());
    Base::StartSpin();
}

void View::PreOnAllReelsStopped() {
    CallAfter(LANDING_VFX_DUR, Hold("the landing symbols", {this, [this] { Base::PreOnAllReelsStopped(); }}));
}

void View::StartPreBlowUpEffect(int step) {
    for (const auto& view : SymbolsRemovedIn(step)) Cast<MoonLampMaxReelSymbolView>(view)->EnablePreExplosionVfx();
}

void View::BlowUpSymbols(int step) {
    for (const auto& view : SymbolsRemovedIn(step)) {
        if (view->SymbolId() == GameSettings().MoonLampMaxIngotSymbolId()) ingots.Set(ingots.Shown() + 1);
        if (view->SymbolId() == GameSettings().MoonLampMaxLanternSymbolId()) lanterns.Set(lanterns.Shown() + 1);
    }
    Base::BlowUpSymbols(step);
}

void View::SwapBlownUpSymbols(int step) {
    Base::SwapBlownUpSymbols(step);
    for (const auto& reel : Reels()) Cast<MoonLampMaxReelView>(reel)->PlayLandingSoundsOnUnlockedRows();
}

float View::CloseCascade() {
    if (!UpdateRowUnlockStatus()) return 0;
    if (lockedOverlay->CurrentUnlockedRowsCount() < Record::INIT_LOCKED_ROWS_COUNT) return RowUnlockSeconds;
    CallOutView::Of(*this)->Tell(GetLocalizedString("MoonLampMaxAllOpen"), Delegate<void()>());
    return PalaceSeconds;
}

bool View::UpdateRowUnlockStatus() {
    if (lockedOverlay->CurrentUnlockedRowsCount() >= Record::INIT_LOCKED_ROWS_COUNT - Data<Record>()->LockedRows.Count()) return false;
    lockedOverlay->UpdateLockedRows(int(lanterns.Shown()), true);
    UpdateWaysBadge();
    return true;
}

void View::UpdateWaysBadge() {
    const char* key = WAYS_BADGE_TEXT_KEYS[lockedOverlay->CurrentUnlockedRowsCount()];
    waysBadgeAnimator->SetTrigger("Increase");
    waysBadgeSequence.Restart();
    waysBadgeSequence.AppendInterval(BadgeTextSeconds);
    waysBadgeSequence.AppendCallback({this, [this, key] { waysBadgeText->SetText(GetLocalizedString(key)); }});
    const bool isAllOpen = lockedOverlay->CurrentUnlockedRowsCount() == Record::INIT_LOCKED_ROWS_COUNT;
    lanternHintText->SetText(GetLocalizedString(isAllOpen ? "MoonLampMaxAllRowsHint" : "MoonLampMaxLanternsHint"));
}

void View::ResetCounters() {
    ingots.Set(0);
    lanterns.Set(0);
}

// Says how many ingots win free spins, and in the free game, how many win the next ones.
void View::ShowIngotsGoal(MachineMode mode) {
    const auto goal = (ingots.Shown() / NonZero(ingotsForSpins) + 1) * ingotsForSpins;
    ingotHintText->SetText(mode == MachineMode::Free ? Format(GetLocalizedString("MoonLampMaxNextIngotsHint"), goal)
                                                     : GetLocalizedString("MoonLampMaxIngotsHint"));
}

void View::SwitchGameGraphics(bool forFreeGame) {
    for (const auto& group : {baseGameGraphics, baseGameOverlayGraphics}) group->SetAlpha(forFreeGame ? 0 : 1);
    for (const auto& group : {freeGameGraphics, freeGameOverlayGraphics}) group->SetAlpha(forFreeGame ? 1 : 0);
}

void View::ShowMode(MachineMode mode) {
    // Before the first free spin, the record is that of the spin which has won the free game. Its counts don't belong to the free game.
    const auto record = mode == MachineMode::Free && IsResuming() && Data()->CurrentSpin > 0 ? Data<Record>() : nullptr;
    ingots.Set(record ? record->NumOfGoldIngots : 0);
    lanterns.Set(record ? record->NumOfLanterns : 0);
    ShowIngotsGoal(mode);
    if (mode == MachineMode::Base) lockedOverlay->ResetAllLockingOverlays();
    if (record) lockedOverlay->UpdateLockedRows(record->NumOfLanterns, false);
    if (record || mode == MachineMode::Base) UpdateWaysBadge();
    // Changes the background only when a game is resumed. Otherwise the messages before and after the free game change it.
    if (IsResuming()) SwitchGameGraphics(mode == MachineMode::Free);
}

void View::SwitchToStandardGame() {
    // Ends the animations of the last win, which would be seen in front of the covers over the locked rows.
    ResultsRenderer()->ClearAllSymbolsHighlights();
    ToggleAllSymbolsAnimations(false);
    Base::SwitchToStandardGame();
}

}
