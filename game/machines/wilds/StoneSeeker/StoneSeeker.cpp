#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/keeps/SandOpal/SandOpalSettings.h"
#include "game/machines/wilds/StoneSeeker/StoneSeekerReels.h"
#include "game/machines/wilds/StoneSeeker/StoneSeekerSettings.h"
#include "game/machines/wilds/StoneSeeker/StoneSeekerSlotDataSTO.h"
#include "game/slots/blocks/Values.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::StoneSeeker {

// The logic of the free game, in which stones win respins. A respin doesn't use up a free spin. Only the last respin pays, and only for the
// stones.
class StoneSeekerFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    bool CountsAsFreeSpin() const override {
        const auto data = Data<StoneSeekerSlotDataSTO>();
        return !data || !data->IsFollowedByRespin();
    }

    SlotPayResults ProcessResult() override {
        if (IsFatalGameError()) return {};
        const auto data = Data<StoneSeekerSlotDataSTO>();
        if (!data->HasRespinPrize()) return data->IsRespin ? SlotPayResults() : BaseFreeGameLogicController::ProcessResult();
        if (data->RespinWins > 0) StoreAdditionalPayIfApplicable(Coins(data->RespinWins));
        CheckForProgressivesWins();
        currentSpinWinMultiplier = double(AllWinnings()) / double(PlayerBet());
        return {};
    }
};

MACHINE(StoneSeeker, StoneSeekerFreeGameLogicController)

// In the free game, stones lock in their cells, and the reels spin again behind them. The seeker, a figure beside the reels, cheers.
class StoneSeekerMachineView : public BaseSlotsMachineView {
public:
    static constexpr const char *JP_PRIMARY_VFX_ID = "STS_primary_jp_vfx", *JP_SECONDARY_VFX_ID = "STS_secondary_jp_vfx";

    // Runs the two animations that all stones share, but only in the free game, as there are no stones in the base game.
    void ShowMode(MachineMode mode) override {
        for (const char* id : {JP_PRIMARY_VFX_ID, JP_SECONDARY_VFX_ID}) ToggleOffScreenAnimation(id, mode == MachineMode::Free);
        TellStones();
        if (mode != MachineMode::Free) {
            for (const auto& reel : StoneReels()) reel->ToggleSymbolDimmers(false, true);
            return SetStones(JpAnimation::None);
        }
        PlayShared(JpAnimation::Attention);
        PlayShared(JpAnimation::Locked_Alive);
    }

    void StartSpin() override {
        Base::StartSpin();
        TellStones();
    }

    void OnReelStopped(Ref<BaseReelView> reelView) override {
        if (HoldsStones()) {
            const auto reel = Cast<StoneSeekerReelView>(reelView);
            reel->UpdateStickySymbols();
            reel->SetNewJpSymbolsAnimation(JpAnimation::Attention);
        }
        Base::OnReelStopped(std::move(reelView));
    }

    // If stones have filled the grid, first shows that they are locked, and celebrates them. Then goes on with the results.
    void PreOnAllReelsStopped() override {
        if (!IsInFreeGame() || !Record()->HasRespinPrize() || Record()->StickyMap.empty()) return Base::PreOnAllReelsStopped();
        Start(ShowFullGrid(Hold("the full grid", {this, [this] { Base::PreOnAllReelsStopped(); }})));
    }

    // Darkens all symbols except the stones. If there are new stones, shows that they are locked. Then calls `then`.
    void LockStones(Delegate<void()> then) {
        ToggleAllSymbolsAnimations(false);
        for (const auto& reel : StoneReels()) reel->ToggleSymbolDimmers(true, true);
        if (!Record()->HasNewStickySymbols && !Record()->RespinTriggered) return then();
        Start(Lock(Hold("the stones' locks", std::move(then))));
    }

    // Animates the stones while their win is counted.
    void CelebrateStones() {
        TellStones();
        respinHint->SetActive(false);
        SetStones(JpAnimation::Win);
        PlayShared(JpAnimation::Win);
    }

    void OnResultRenderCompleted() override {
        if (!IsInFreeGame() || IsResuming() || Record()->RespinWins <= 0) return Base::OnResultRenderCompleted();
        Start(ShowRespinWin(Hold("the stones' win", {this, [this] { Base::OnResultRenderCompleted(); }})));
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        if (!IsInFreeGame()) return;
        for (const auto& reel : StoneReels()) {
            reel->UpdateStickySymbols();
            reel->ToggleSymbolDimmers(!Record()->StickyMap.empty(), false);
        }
        SetStones(JpAnimation::Locked_Alive);
        TellStones();
    }

    bool HoldsStones() const { return IsInFreeGame() && Record()->HoldsStones(); }

    void PlayCharacter(const char* animation) {
        const auto rest = [this] { charachterSkeleton->Play("Alive_" + ToText(Random::Shared().Range(1, IdleAnimations))); };
        charachterSkeleton->Play(animation, {}, {this, rest});
    }

protected:
    void PopulateReels() override {
        primaryVfx = PopulateOffScreenAnimation(JP_PRIMARY_VFX_ID, jpPrimaryVfxTemplate);
        secondaryVfx = PopulateOffScreenAnimation(JP_SECONDARY_VFX_ID, jpSecondaryVfxTemplate);
        Base::PopulateReels();
    }

private:
    static constexpr int IdleAnimations = 4, FewMissing = 6;
    static constexpr float FullGridSeconds = 1.2f;

    Ptr<const StoneSeekerSlotDataSTO> Record() const { return Data<StoneSeekerSlotDataSTO>(); }

    List<Ref<StoneSeekerReelView>> StoneReels() const {
        return Reels().Select([](const auto& reel) { return Cast<StoneSeekerReelView>(reel); });
    }

    void SetStones(JpAnimation animation) {
        for (const auto& reel : StoneReels()) reel->SetJpAnimation(animation);
    }

    // Writes on each stone how much it pays, and on the sign above the reels how much all stones pay together. If only a few more stones
    // would fill the grid, the sign also says how many.
    void TellStones() {
        const std::int64_t worth = Saturate::Multiply(ActiveController()->PlayerBet(), std::int64_t(stonePays));
        Values::Write(*secondaryVfx->OwnerSceneObject().Find("worth")->Get<Label>(), ToText(worth));
        int stones = 0, missing = 0;
        for (const auto& reel : Reels()) {
            stones += reel->Covers().Views().Count();
            missing += reel->NumberOfDisplayedSymbols() - reel->Covers().Views().Count();
        }
        respinHint->SetActive(stones > 0 && missing > 0);
        const char* key = stones < 1              ? "StoneSeekerFreeHint"
                          : missing < 1           ? "StoneSeekerAllStones"
                          : missing <= FewMissing ? "StoneSeekerFewMissing"
                                                  : "StoneSeekerStones";
        stonesText->SetText(Format(GetLocalizedString(key), stones, FormatCount(Saturate::Multiply(worth, std::int64_t(stones))), missing));
    }

    // Plays the animation that all stones show: once if `done` is given, and otherwise in a loop.
    void PlayShared(JpAnimation animation, Delegate<void()> done = {}) {
        const bool loops = !done;
        (animation < JpAnimation::Locked_Alive ? primaryVfx : secondaryVfx)
            ->Play(std::string(NameOf(animation)), {}, std::move(done), loops);
    }

    Routine Lock(Delegate<void()> done) {
        for (const auto& reel : StoneReels()) reel->SetNewJpSymbolsAnimation(JpAnimation::Lock);
        if (Record()->RespinTriggered) {
            AudioUtils::PlayAudioClip("StoneSeekerAwake");
            stonesText->SetText(GetLocalizedString("StoneSeekerRespins"));
            stonesAnimator->SetTrigger("Raise");
        }
        PlayCharacter("Win_2");
        Answer<> locked;
        PlayShared(JpAnimation::Lock, locked);
        co_await locked;
        for (const auto& reel : StoneReels()) reel->SetNewJpSymbolsAnimation(JpAnimation::Locked_Alive);
        PlayShared(JpAnimation::Attention);
        TellStones();
        stonesAnimator->SetTrigger("Raise");
        done();
    }

    Routine ShowFullGrid(Delegate<void()> done) {
        Answer<> locked;
        Start(Lock(locked));
        co_await locked;
        CelebrateStones();
        co_await Seconds{FullGridSeconds};
        done();
    }

    Routine ShowRespinWin(Delegate<void()> done) {
        Answer<> celebrated, gone;
        SetStones(JpAnimation::Win);
        PlayShared(JpAnimation::Win, celebrated);
        co_await celebrated;
        SetStones(JpAnimation::Disappear);
        PlayShared(JpAnimation::Disappear, gone);
        co_await gone;
        SetStones(JpAnimation::None);
        PlayShared(JpAnimation::Locked_Alive);
        done();
    }

    Ref<SkeletonAnimationControllerComponent> primaryVfx, secondaryVfx;

    Ptr<Template> jpPrimaryVfxTemplate, jpSecondaryVfxTemplate;
    Ref<SkeletonAnimationControllerComponent> charachterSkeleton;
    Ref<Animator> stonesAnimator;
    Ref<Label> stonesText;
    Ref<SceneObject> respinHint;
    // How much each stone pays, as a multiple of the bet.
    int stonePays = 0;

    FIELDS(StoneSeekerMachineView, BaseSlotsMachineView, jpPrimaryVfxTemplate, jpSecondaryVfxTemplate, charachterSkeleton, stonesAnimator,
           stonesText, respinHint, stonePays)
};

// Lets the seeker cheer when free spins are won. At the end of a spin's results, locks the stones that are held.
class StoneSeekerResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void ExecutePlayFeatureSound() override {
        if (Machine()->IsFreeGameTriggered() || Machine()->IsExtraSpinsAwarded()) Machine()->PlayCharacter("Win_FS");
        Base::ExecutePlayFeatureSound();
    }

    void RackWinnings() override {
        if (parentMachineView->Data<StoneSeekerSlotDataSTO>()->RespinWins > 0) Machine()->CelebrateStones();
        Base::RackWinnings();
    }

    void ExecuteResultRenderEnd() override {
        if (!Machine()->HoldsStones() || Machine()->IsResuming()) return Base::ExecuteResultRenderEnd();
        ClearAllSymbolsHighlights();
        Machine()->LockStones({this, [this] { Base::ExecuteResultRenderEnd(); }});
    }

private:
    Ref<StoneSeekerMachineView> Machine() const { return Cast<StoneSeekerMachineView>(parentMachineView); }

    FIELDS(StoneSeekerResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// The message after the free game. The machine has no music of its own for it, so it plays that of SandOpal, another machine.
class StoneSeekerFreeOutroSequenceView : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Insert(1, {Step::Message, At(0), Music(SandOpal::GameSettings().SandOpalFreeGameOutroLoopSoundId())});
        return rows;
    }

    FIELDS(StoneSeekerFreeOutroSequenceView, BaseFreeGameOutroSequenceView)
};

COMPONENT(StoneSeekerMachineView)
COMPONENT(StoneSeekerResultsRenderer)
COMPONENT(StoneSeekerFreeOutroSequenceView)

}
