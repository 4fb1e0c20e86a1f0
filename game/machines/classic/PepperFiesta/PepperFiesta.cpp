#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/PepperFiesta/PepperFiestaConstants.h"
#include "game/machines/classic/PepperFiesta/PepperFiestaSettings.h"
#include "game/machines/classic/PepperFiesta/PepperFiestaSlotDataSTO.h"
#include "game/machines/classic/PepperFiesta/PepperFiestaWindowsTransitionHandler.h"
#include "game/machines/kit/Flight.h"
#include "game/machines/kit/GraphicSwap.h"
#include "game/slots/blocks/Windows.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::PepperFiesta {

using namespace PepperFiestaConstants;

// Pays the wins of all open windows. Tells analytics how many windows are open, and how many chilis have been collected.
class PepperFiestaFreeGameLogicController : public WithWindows<BaseFreeGameLogicController> {
public:
    using WithWindows::WithWindows;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<PepperFiestaSlotDataSTO>();
        const std::string windows =
            Format(GameSettings().PepperFiestaAnalyticsWindowsStr(), data->CurrentWindowCount, data->CurrentChiliCount);
        if (data->HyperBonusMultiplier < 2) return windows;
        return windows + "," + Format(GameSettings().PepperFiestaAnalyticsHyperBonusMultStr(), data->HyperBonusMultiplier);
    }
};

MACHINE(PepperFiesta, PepperFiestaFreeGameLogicController)

class PepperFiestaReelSymbolView : public BaseReelSymbolComponent {
public:
    void PlayMoneyBagLanding() {
        ToggleLanding(true);
        landing = CallAfter(MONEY_BAG_LANDING_DUR, {this, [this] { ToggleLanding(false); }});
    }
    void OnReturnedToPool() override {
        ToggleLanding(false);
        Base::OnReturnedToPool();
    }

private:
    void ToggleLanding(bool isOn) {
        landing.Stop();
        ToggleImage(!isOn);
        MoneyBagLandingVFX->SetActive(isOn);
    }

    Running landing;

    Ref<SceneObject> MoneyBagLandingVFX;

    FIELDS(PepperFiestaReelSymbolView, BaseReelSymbolComponent, MoneyBagLandingVFX)
};

class PepperFiestaReelView : public GraphicSwapReelView {
protected:
    void StartBounceSequence() override {
        Base::StartBounceSequence();
        for (const auto& symbol : CurrentResultSymbols())
            if (const auto bag = Cast<PepperFiestaReelSymbolView>(symbol)) bag->PlayMoneyBagLanding();
    }

    FIELDS(PepperFiestaReelView, GraphicSwapReelView)
};

// One window of reels with a sheriff above it. The free game starts with two windows, and the chilis that it collects open up to four more.
class PepperFiestaMachineView : public WindowsMachineView {
public:
    bool IsValidComponent() override { return additionalReelParents.Count() == ADDITIONAL_WINDOWS_COUNT && Base::IsValidComponent(); }
    bool IsWindowEnabled(int window) const override { return IsInFreeGame() && window < currentWindowCountOnFGMachine - 1; }

    void DispatchJackpotWonEvent() override {
        if (!IsInFreeGame()) Base::DispatchJackpotWonEvent();
    }

    void PreOnAllReelsStopped() override {
        if (!IsInFreeGame()) return Base::PreOnAllReelsStopped();
        if (currentWindowCountOnFGMachine == FG_MAX_WINDOWS_COUNT) {
            // Counts the chilis at once, without letting them fly, as all windows are open already.
            chiliCount.Set(Data<PepperFiestaSlotDataSTO>()->CurrentChiliCount);
            return Base::PreOnAllReelsStopped();
        }
        const auto goOn = Hold("the chilis", {this, [this] { Base::PreOnAllReelsStopped(); }});
        List<Flight::Holder> chilis;
        for (const int window : SpunWindows())
            for (const auto& symbol : SymbolsIn(window))
                if (symbol->SymbolId() == GameSettings().PepperFiestaChiliSymbolId())
                    chilis.Add({symbol, CHILI_PATH_HEGHTS[(window + 1) / 2]});
        chiliCollectionContainer->Run(chilis, chiliCount, Data<PepperFiestaSlotDataSTO>()->CurrentChiliCount,
                                      {this, [=, this] { OpenWindows(goOn); }});
    }

    void OnAllReelsStopped() override {
        const int trigger =
            IsInFreeGame() ? GameSettings().PepperFiestaExtraSpinsTriggerPerWindow() : GameSettings().PepperFiestaFreeSpinsTrigger();
        SymbolViews dancing;
        for (const int window : SpunWindows())
            if (const auto bags = SymbolsIn(window).Where([](const auto& symbol) { return symbol->IsScatterSymbol(); });
                bags.Count() >= trigger)
                dancing.AddRange(bags);
        Base::OnAllReelsStopped();
        for (const auto& bag : dancing) bag->ToggleAnimation(true);
    }

    void OnResultRenderCompleted() override {
        if (IsInStandardGame() && Data()->AllWinnings() > 0) PlaySheriff(SHERIFF_ANIM_WIN);
        Base::OnResultRenderCompleted();
    }

    void StartBought(int option) override {
        ToggleAllSymbolsAnimations(true);
        Base::StartBought(option);
    }

    void StartFreeGameSequence() override {
        hyperBonusBtnGlow->SetBoolIfActive("IsVisible", false);
        PlaySheriff(SHERIFF_ANIM_TRAN);
        AudioUtils::PlayAudioClip(GameSettings().PepperFiestaShoutingSoundId());
        CallAfter(sheriffSkeleton->IsActiveAndEnabled() ? SHERIFF_ANIM_TRAN_DUR : 0,
                  Hold("the sheriff's call", {this, [this] { Base::StartFreeGameSequence(); }}));
        NoteProgress();
    }

    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Free) ShowCollected(*Data<PepperFiestaSlotDataSTO>());
        else ResetFreeGame();
        ShowLayout(mode == MachineMode::Free ? freePrimaryReelParent : basePrimaryReelParent);
    }

    void SwitchToStandardGame() override {
        ToggleAllSymbolsAnimations(false);
        Base::SwitchToStandardGame();
        hyperBonusBtnGlow->SetBoolIfActive("IsVisible", true);
        PlaySheriff(SHERIFF_ANIM_IDLE);
    }

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        chiliCount.Bind(chiliCounterText);
        chiliCollectionContainer->sounds = {GameSettings().PepperFiestaChiliPopupSoundId(),
                                            GameSettings().PepperFiestaChiliCollectionSoundId()};
        chiliCollectionContainer->onArrival.Add({this, &PepperFiestaMachineView::OnChiliCollected});
    }

private:
    SymbolViews SymbolsIn(int window) const {
        SymbolViews symbols;
        for (const auto& reel : ReelsOf(window)) symbols.AddRange(reel->CurrentResultSymbols());
        return symbols;
    }

    void OnChiliCollected() {
        for (const auto& skeleton : {chiliSkeletonLeft, chiliSkeletonRight}) skeleton->Play(CHILI_COLLECT_ANIM);
    }

    // How many windows are open after that spin: never fewer than before it, and never more than exist.
    int WindowCountAfter(const PepperFiestaSlotDataSTO& record) const {
        if (record.CurrentWindowCount > FG_MAX_WINDOWS_COUNT)
            GameEngine::LogError("[{0}] has no {1} windows", Title(), record.CurrentWindowCount);
        return std::min(std::max(record.CurrentWindowCount, currentWindowCountOnFGMachine), FG_MAX_WINDOWS_COUNT);
    }

    void OpenWindows(Delegate<void()> done) {
        const int shown = std::exchange(currentWindowCountOnFGMachine, WindowCountAfter(*Data<PepperFiestaSlotDataSTO>()));
        if (shown == currentWindowCountOnFGMachine) return done();
        const bool isLast = currentWindowCountOnFGMachine == FG_MAX_WINDOWS_COUNT;
        transitionHandler->StartTransition(shown, currentWindowCountOnFGMachine,
                                           isLast ? Delegate<void()>{this, [=, this] { TellAllOpen(done); }} : done);
    }

    void TellAllOpen(const Delegate<void()>& done) {
        CallOutView::Of(*this)->Tell(Format(GetLocalizedString("PepperFiestaAllOpen"), FG_MAX_WINDOWS_COUNT), done);
    }

    void ShowCollected(const PepperFiestaSlotDataSTO& record) {
        currentWindowCountOnFGMachine = WindowCountAfter(record);
        transitionHandler->SetViewOnResume(currentWindowCountOnFGMachine);
        if (record.CurrentChiliCount >= 1) chiliCount.Set(record.CurrentChiliCount);
    }

    void ResetFreeGame() {
        currentWindowCountOnFGMachine = GameSettings().PepperFiestaInitialFGWindowsCount();
        transitionHandler->RestoreWindowsAndInfoTexts();
        chiliCount.Clear();
        chiliCounterText->SetText("00");
    }

    // Shows the layout of one mode and hides that of the other. The main window moves to the given parent, with its frame.
    void ShowLayout(const Ref<SceneObject>& primaryReelParent) {
        primaryReelParent->Parent()->SetActive(true);
        reelsContainer->Parent()->SetParentAndResetTransform(primaryReelParent);
        (primaryReelParent == basePrimaryReelParent ? freePrimaryReelParent : basePrimaryReelParent)->Parent()->SetActive(false);
    }

    void PlaySheriff(const std::string& animation) {
        if (animation == SHERIFF_ANIM_IDLE) sheriffSkeleton->Play(animation, {}, {}, true);
        else sheriffSkeleton->Play(animation, {}, {this, [this] { PlaySheriff(SHERIFF_ANIM_IDLE); }});
    }

    int currentWindowCountOnFGMachine = 0;
    Counter chiliCount;

    Ref<Label> chiliCounterText;
    // The parents of the main window in the base game's and the free game's layout.
    Ref<SceneObject> basePrimaryReelParent, freePrimaryReelParent;
    Ref<PepperFiestaWindowsTransitionHandler> transitionHandler;
    Ref<Flight> chiliCollectionContainer;
    Ref<Skeleton4AnimationControllerComponent> sheriffSkeleton, chiliSkeletonLeft, chiliSkeletonRight;
    Ref<Animator> hyperBonusBtnGlow;

    FIELDS(PepperFiestaMachineView, WindowsMachineView, chiliCounterText, basePrimaryReelParent, freePrimaryReelParent, transitionHandler,
           chiliCollectionContainer, sheriffSkeleton, chiliSkeletonLeft, chiliSkeletonRight, hyperBonusBtnGlow)
};

COMPONENT(PepperFiestaReelSymbolView)
COMPONENT(PepperFiestaReelView)
COMPONENT(PepperFiestaMachineView)

PLAIN_VIEW(PepperFiestaFreeIntroSequence, BaseFreeGameIntroSequenceView)
PLAIN_VIEW(PepperFiestaFreeOutroSequence, BaseFreeGameOutroSequenceView)
PLAIN_VIEW(PepperFiestaAdditionalSequence, BaseFreeGameAdditionalSequenceView)

}
