#include "engine/animation/Skeleton.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/JackpotSymbolsRenderer.h"
#include "game/machines/kit/sidebet/LevelWilds.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/wilds/HarlequinKing/HarlequinKingReels.h"
#include "game/machines/wilds/HarlequinKing/HarlequinKingSettings.h"
#include "game/machines/wilds/HarlequinKing/HarlequinKingSlotDataSTO.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::HarlequinKing {

constexpr char HarlequinWild[] = "HK_WR_{0}X";
MACHINE(HarlequinKing, WithLevelWilds<SideBetLogic<>, HarlequinWild>, WithLevelWilds<SideBetFreeLogic<>, HarlequinWild>)

// Three reels with a side bet that raises the wilds' multiplier. In the free game, stars that land fly into a meter. Every three of them
// add free spins.
class HarlequinKingMachineView : public BaseSlotsMachineView {
public:
    static constexpr int Stars = HarlequinKingSlotDataSTO::StarsInMeter;
    static constexpr int IconMultipliers[] = {1, 2, 3, 5};
    static constexpr float starSequenceDelay = 0.5f;

    bool IsValidComponent() override {
        return starTargets.Count() == Stars && extraWildIcons.Count() == std::ssize(IconMultipliers) && Base::IsValidComponent();
    }

    void OnPopulate() override {
        Base::OnPopulate();
        symbolSelectorView->Populate(this);
    }

    // In the free game, shows the wild with its multiplier, and the stars that are already in the meter.
    void ShowMode(MachineMode mode) override {
        currentStarTargetIndex = 0;
        if (mode != MachineMode::Free) return ClearAccumulatorDisplay();
        const std::int64_t multiplier = WildMultiplierOf(*ActiveController());
        if (std::ranges::count(IconMultipliers, multiplier) > 0)
            for (int i = 0; i < extraWildIcons.Count(); ++i) extraWildIcons[i]->SetActive(IconMultipliers[i] == multiplier);
        currentStarTargetIndex = std::clamp(Data<HarlequinKingSlotDataSTO>()->AccumulatedExtraFreeSpins, 0, Stars - 1);
        if (currentStarTargetIndex > 0) ShowStars(currentStarTargetIndex);
    }

    void PreOnAllReelsStopped() override {
        efsSymbolList = SymbolsInView().Where([](const auto& view) { return view->IsExtraFreeSpinSymbol(); });
        Base::PreOnAllReelsStopped();
    }

    void OnFreeGamesSequenceComplete() override {
        Base::OnFreeGamesSequenceComplete();
        for (const auto& view : SymbolsInView()) view->HideWinHighlighters();
    }

    // Called when the message about extra spins has closed. The stars that didn't fly before it fly now.
    void OnAdditionalGamesSequenceComplete() override {
        RefreshSpinCounters();
        FlyStars({this, [this] { Base::OnAdditionalGamesSequenceComplete(); }});
    }

    void OnFeatureCompleteSequenceEnded() override {
        Base::OnFeatureCompleteSequenceEnded();
        for (const auto& view : SymbolsInView()) view->HideWinHighlighters();
    }

    // Lets the stars that have landed fly into the free game's meter, one after the other. When the meter is full, the message about the
    // extra spins comes before the stars that are left, unless those would fill the meter again.
    void FlyStars(Delegate<void()> next) {
        if (efsSymbolList.IsEmpty()) next();
        else Start(StartAccumulationAnimation(Hold("the stars' flight", std::move(next))));
    }

private:
    List<Ref<HarlequinKingReelSymbolView>> SymbolsInView() const { return ResultSymbols<HarlequinKingReelSymbolView>(Reels()); }

    Routine StartAccumulationAnimation(Delegate<void()> done) {
        do {
            NoteProgress();
            const Ref<HarlequinKingReelSymbolView> star = efsSymbolList.TakeAt(0);
            AudioUtils::PlayAudioClip(GameSettings().HarlequinKingFreeGameExtraFreeSpinSoundId());
            star->ToggleAnimation(true);
            starImage->SetWorldPosition(star->SymbolImage()->OwnerSceneObject().WorldPosition());
            co_await Seconds{starSequenceDelay};
            starImage->SetActive(true);
            Answer<> arrived;
            Tween::MoveWorld(starImage, starTargets[currentStarTargetIndex]->WorldPosition(), starSequenceDelay).OnComplete(arrived);
            co_await arrived;
            starImage->SetActive(false);
            ShowStars(currentStarTargetIndex + 1);
            spinContainerSkeleton->SetAnimation(0, "Attention");
            currentStarTargetIndex = (currentStarTargetIndex + 1) % Stars;
            if (currentStarTargetIndex == 0) ClearAccumulatorDisplay();
        } while (!efsSymbolList.IsEmpty() && (currentStarTargetIndex > 0 || efsSymbolList.Count() >= Stars));
        done();
    }

    void ShowStars(int stars) { meterSkeleton->SetAnimation(0, Format("{0}Attention", stars)); }

    void ClearAccumulatorDisplay() {
        meterSkeleton->SetAnimation(0, "Clean");
        spinContainerSkeleton->SetAnimation(0, "Clean");
    }

    // The stars that have landed in this spin and haven't flown yet.
    List<Ref<HarlequinKingReelSymbolView>> efsSymbolList;
    // How many stars are in the meter, which is emptied when it is full.
    int currentStarTargetIndex = 0;

    Ref<SideBetSelector> symbolSelectorView;
    List<Ref<SceneObject>> starTargets, extraWildIcons;
    Ref<SceneObject> starImage;
    Ref<Skeleton> meterSkeleton, spinContainerSkeleton;

    FIELDS(HarlequinKingMachineView, BaseSlotsMachineView, symbolSelectorView, starTargets, extraWildIcons, starImage, meterSkeleton,
           spinContainerSkeleton)
};

// In the free game, stars that land fly into a meter, which adds free spins when it is full. They fly one after the other, before the
// spin's wins are shown.
class HarlequinKingResultsRenderer : public JackpotSymbolsRenderer {
protected:
    void ExecutePreHighlightAll() override {
        Cast<HarlequinKingMachineView>(parentMachineView)->FlyStars(ForThisStep({this, [this] { Base::ExecutePreHighlightAll(); }}));
    }

    FIELDS(HarlequinKingResultsRenderer, JackpotSymbolsRenderer)
};

COMPONENT(HarlequinKingMachineView)
COMPONENT(HarlequinKingResultsRenderer)

}
