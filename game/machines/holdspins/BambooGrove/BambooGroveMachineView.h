#pragma once
#include "game/machines/holdspins/BambooGrove/BambooGroveReels.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/machines/holdspins/RespinTotalView.h"
#include "game/machines/kit/Flight.h"
#include "game/slots/blocks/Counter.h"
#include "game/slots/blocks/Stages.h"
#include "game/slots/machine/ReelWindow.h"

namespace Com::Velquor::Corvane::BambooGrove {

// Bamboo covers the upper rows of the reels. Bamboo wilds open them, and collected golden pandas open more of them for the free game. There
// are also respins, and lock-win spins, which hold lanterns and pay all of them at the end.
class BambooGroveMachineView : public BaseSlotsMachineView {
public:
    Ptr<const BambooGroveSlotDataSTO> Record() const { return Data<BambooGroveSlotDataSTO>(); }
    Ref<IReelExpansionController> ActiveReelExpansionController() const { return Cast<IReelExpansionController>(ActiveController()); }
    // The id of the wild that removes bamboo from its reel in this spin, so that one more row counts there.
    std::string GetCurrentWildId() const;
    template <class Test> std::string LanternValue(Test test) const {
        const auto info = Record()->LanternSymbolsInfo.Find([&](const auto& entry) { return entry && test(*entry); });
        return info ? std::to_string(info->Value) : "";
    }
    std::string LanternValueAt(Cell cell) const {
        return LanternValue([&](const auto& info) { return info.Col == cell.col && info.Row == cell.row; });
    }
    bool DimmedDimableSymbols() const { return dimmedDimableSymbols; }
    const Ref<BaseSlotGameUISequenceView>& LockWinOutro() const { return lockWinOutroSequence; }

    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    std::string AnticipationSoundPrefix() const override { return GameSettings().BambooGroveScatterLandingSoundIdPrefix(); }
    void OnBettingChanged() override;

    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType) override;

    void StartFreeGameSequence() override;
    void SwitchToFeatureEnded() override;

    // The functions for the respins, and for the "lock-win" spins, which hold lanterns. They are defined in BambooGroveFeatures.cpp.

    void OnResultRenderCompleted() override;
    // Whether the next spin starts by itself: a respin does, but a lock-win spin waits for a tap.
    bool HasAutomaticRespins() const override { return Record()->NumberOfRespin > 0; }
    bool ShouldRackMainWins() const override { return !isLockWinCollected && Base::ShouldRackMainWins(); }
    bool DisplayBigWinRateUsPopup(double multiplier, Delegate<void()> onClose) override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    // After the last lock-win spin, lets the lanterns on the reels rise, and then opens the message with the coins that they pay.
    void StartCollectionSequence();
    void UpdateLockWinCounter(int spins);
    void OnLockWinOutroSequenceDone();

protected:
    void OnComponentReady() override;

private:
    Ref<BambooGroveBaseGameLogicController> BGRBaseGameLogicController() const {
        return Cast<BambooGroveBaseGameLogicController>(BaseGameLogicController());
    }
    List<Ref<BambooGroveReelView>> GroveReels() const {
        return Reels().Select([](const Ref<BaseReelView>& reel) { return Cast<BambooGroveReelView>(reel); });
    }

    void UpdateLockedSymbolsInAllReels(bool changeState);
    void UpdateDynamicWays();
    void UpdateGoldenPandaCounter();
    SymbolViews FindInResult(const std::string& symbolId) const;
    SymbolViews OpeningWilds() const;
    void CollectGoldenPandas(Delegate<void()> done);
    void StartOpeningBamboo(Delegate<void()> done) { Start(OpenBamboo(OpeningWilds(), std::move(done))); }
    Routine OpenBamboo(SymbolViews wilds, Delegate<void()> done);
    Routine UnlockForFreeGame(List<Cell> cells, Delegate<void()> done);

    void StartRespinIntro();
    void StartRespinOutro();
    void StartLockWinIntro();
    void ShowLockWinIntro();
    void StartLockWinFeature(const std::string& lanterns);
    void ReleaseLanterns();
    void GrowAdjacentLanterns(Delegate<void()> done);

    Stages shows;
    Counter goldenPandas;
    bool isLockWinCollected = false, dimmedDimableSymbols = false;
    int lockWinSpinsLeft = 0;

    Ref<ReelWindow> reelWindow;
    Ref<SceneObject> goldenPandaSign, respinDialogBadgeContainer;
    Ref<SceneObject> lockWinIntroScreen, LockWinCounterContainer;
    Ref<RespinTotalView> respinTotal;
    Ref<Label> LockWinCounterText, goldenPandaCounterText, waysBadgeText, respinsLeftText;
    Ref<BaseSlotGameUISequenceView> lockWinOutroSequence;
    // `pandaFlight` carries new golden pandas to their counter. `collectionFxAnimator` is a panda that flies from the counter to a cell
    // under bamboo, and opens it for the free game.
    Ref<Flight> pandaFlight;
    Ref<Animator> collectionFxAnimator;
    Ref<SceneObject> collectionTarget, bambooFxAnimator, bambooBlastFxAnimator;

    FIELDS(BambooGroveMachineView, BaseSlotsMachineView, reelWindow, goldenPandaSign, respinDialogBadgeContainer, lockWinIntroScreen,
           LockWinCounterContainer, LockWinCounterText, goldenPandaCounterText, waysBadgeText, lockWinOutroSequence, pandaFlight,
           collectionFxAnimator, collectionTarget, bambooFxAnimator, bambooBlastFxAnimator, respinTotal, respinsLeftText)
};

}
