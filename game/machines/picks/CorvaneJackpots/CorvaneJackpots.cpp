#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/JackpotSymbolsRenderer.h"
#include "game/machines/picks/CorvaneJackpots/CorvaneJackpotsSettings.h"
#include "game/machines/picks/CorvaneJackpots/CorvaneJackpotsSlotDataSTO.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"
#include "game/slots/machine/Anticipation.h"

namespace Com::Velquor::Corvane::CorvaneJackpots {

constexpr int MostForLowAnimation = 2, MostForLowSound = 4;
constexpr const char *LowAnimationId = "CorvaneJackpotsLow", *HighAnimationId = "CorvaneJackpotsHigh";

// The id of the jackpot symbol, a crown.
static std::string Crown() { return GameSettings().CorvaneJackpotsJackpotSymbolId(); }

static JackpotTypeEnum WonType(const BaseSlotsMachineView& machine) {
    const auto won = machine.HasJackpotWins() ? machine.WonProgressivesDataVo() : nullptr;
    return won ? won->JackpotTypeEnum() : JackpotTypeEnum::None;
}

// Whether this is one of the two smallest jackpots, which are won too often to be celebrated.
static bool IsSmall(JackpotTypeEnum type) { return type == JackpotTypeEnum::CJP3 || type == JackpotTypeEnum::CJP4; }

// In the free game, crowns that land stick to their cells. These cells count as crowns, whatever the strips show there.
class CorvaneJackpotsFreeGameLogicController : public BaseFreeGameLogicController, public OwnJackpotRule {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    bool ShouldClearStuckSymbols() const {
        const auto data = Data<CorvaneJackpotsSlotDataSTO>();
        return !data || data->ResetStickyMap || data->StickyMap.empty();
    }

    void SetCurrentSpinData(Ptr<const BaseSlotDataSTO> spinData) override {
        BaseFreeGameLogicController::SetCurrentSpinData(std::move(spinData));
        const auto data = Data<CorvaneJackpotsSlotDataSTO>();
        stuck = Rules::CellText::Read(data ? data->StickyMap : "");
    }

    void RequestSpin() override {
        if (ShouldClearStuckSymbols()) stuck.Clear();
        stuckBefore = stuck;
        BaseFreeGameLogicController::RequestSpin();
    }

    // Lets a reel turn longer if it may bring the last crown for the highest jackpot. Smaller jackpots don't count: in nearly every spin,
    // one of them lacks just one crown.
    std::string NearJackpotSymbol(int reel) const override {
        const int landed = CellsShowing(Crown()).Count([&](Cell cell) { return cell.col < reel && !stuckBefore.Contains(cell); });
        const bool isFull = stuckBefore.Count([&](Cell cell) { return cell.col == reel; }) == NumberOfRowsInReel(reel);
        const int missing = GameSettings().CorvaneJackpotsResetReelsJackpotCount() - stuckBefore.Count() - landed;
        return missing == 1 && !isFull ? Crown() : "";
    }

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsDrawn() || shown.IsForScatters()) return;
        for (const Cell cell : stuck) shown.At(cell, Crown());
    }

private:
    List<Cell> stuck;       // the cells whose crowns stick, as the last reply says
    List<Cell> stuckBefore; // the cells whose crowns already stuck when this spin started
};

MACHINE(CorvaneJackpots, CorvaneJackpotsFreeGameLogicController)

// The jackpot symbol, a crown. It burns brighter once more than `MostForLowAnimation` of them stick.
class CorvaneJackpotsReelSymbolView : public BaseReelSymbolComponent {
public:
    void UpdateJackpotAnimation(int totalJackpotCount) {
        lowJackpotAnimation->SetActive(totalJackpotCount > 0 && totalJackpotCount <= MostForLowAnimation);
        highJackpotAnimation->SetActive(totalJackpotCount > MostForLowAnimation);
    }

    void OnReturnedToPool() override {
        UpdateJackpotAnimation(0);
        Base::OnReturnedToPool();
    }

private:
    Ref<SceneObject> lowJackpotAnimation, highJackpotAnimation;

    FIELDS(CorvaneJackpotsReelSymbolView, BaseReelSymbolComponent, lowJackpotAnimation, highJackpotAnimation)
};

// Crowns are the jackpot symbols: the more of them land, the higher is the jackpot that they win. In the free game they stick until there
// are enough for the highest jackpot (`ResetStickyMap`).
class CorvaneJackpotsMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        PopulateOffScreenAnimation(LowAnimationId, jackpotLowOffScreenTemplate);
        PopulateOffScreenAnimation(HighAnimationId, jackpotHighOffScreenTemplate);
        ToggleJackpotAnimations(false);
    }

    // How much longer a reel turns, for suspense, if it may bring the last symbol for a jackpot or a free game. In the free game that
    // happens often, so it takes only half as long there.
    int ConfigExtendedSpinTimeMS() const override { return Base::ConfigExtendedSpinTimeMS() / (IsInFreeGame() ? 2 : 1); }

    void StartSpin() override {
        if (!IsInFreeGame() || FreeLogic()->ShouldClearStuckSymbols()) ClearStuckSymbols();
        Base::StartSpin();
        if (IsInStandardGame()) ToggleJackpotAnimations(false);
    }

    void OnReelLanded(BaseReelView& reel) {
        const int landed = IsInFreeGame() ? NewJackpotRows(reel).Count() : 0;
        if (landed == 0) return;
        stickyJackpotCount += landed;
        const auto& settings = GameSettings();
        AudioUtils::PlayAudioClip(stickyJackpotCount > MostForLowSound ? settings.CorvaneJackpotsJackpot5SoundId()
                                                                       : settings.CorvaneJackpotsJackpot34SoundId());
    }

    void DispatchJackpotWonEvent() override {
        if (!IsSmall(WonType(*this))) Base::DispatchJackpotWonEvent();
        else ProgressivesView()->ShowWin();
    }

    void OnAllReelsStopped() override {
        if (IsInFreeGame()) UpdateStickyJackpots();
        Base::OnAllReelsStopped();
    }

    // Lets the crowns, which are the jackpot symbols, burn in the free game. `StartSpin` puts the fire out with the next spin of the base
    // game.
    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Free) ToggleJackpotAnimations(true);
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        if (!IsInFreeGame()) return;
        StickyMap(Reels()).Stick(FreeLogic()->Data<CorvaneJackpotsSlotDataSTO>()->StickyMap, Crown());
        UpdateStuckSymbolsAnimations();
    }

private:
    Ref<CorvaneJackpotsFreeGameLogicController> FreeLogic() const {
        return Cast<CorvaneJackpotsFreeGameLogicController>(FreeGameLogicController());
    }

    void ToggleJackpotAnimations(bool isOn) {
        for (const char* id : {LowAnimationId, HighAnimationId}) ToggleOffScreenAnimation(id, isOn);
    }

    List<int> NewJackpotRows(BaseReelView& reel) const {
        List<int> rows;
        for (int row = 0; row < reel.CurrentResultSymbols().Count(); ++row)
            if (!reel.Covers().At(row) && reel.CurrentResultSymbols()[row]->SymbolId() == Crown()) rows.Add(row);
        return rows;
    }

    void UpdateStickyJackpots() {
        for (const auto& reel : Reels())
            for (const int row : NewJackpotRows(*reel)) reel->Covers().Stick(row, Crown());
        UpdateStuckSymbolsAnimations();
    }

    void UpdateStuckSymbolsAnimations() {
        const StickyMap stuck(Reels());
        stickyJackpotCount = stuck.Cells().Count();
        for (const Rules::Cell cell : stuck.Cells())
            if (const auto view = Cast<CorvaneJackpotsReelSymbolView>(stuck.At(cell))) view->UpdateJackpotAnimation(stickyJackpotCount);
    }

    void ClearStuckSymbols() {
        StickyMap(Reels()).TurnAway();
        stickyJackpotCount = 0;
    }

    // How many crowns stick to the reels, including those that have landed in this spin.
    int stickyJackpotCount = 0;

    Ptr<Template> jackpotLowOffScreenTemplate, jackpotHighOffScreenTemplate;

    FIELDS(CorvaneJackpotsMachineView, BaseSlotsMachineView, jackpotLowOffScreenTemplate, jackpotHighOffScreenTemplate)
};

class CorvaneJackpotsReelView : public BaseReelView {
protected:
    void StartBounceSequence() override {
        Cast<CorvaneJackpotsMachineView>(OwnerMachineView())->OnReelLanded(*this);
        Base::StartBounceSequence();
    }

    FIELDS(CorvaneJackpotsReelView, BaseReelView)
};

// The coin showers for jackpots. The two smallest jackpots have none, and the two largest have one that only this machine uses.
class CorvaneJackpotsCoinShowerController : public BaseCoinShowerController {
public:
    CorvaneJackpotsCoinShowerController(Ref<BaseSlotsMachineView> owner, Ref<BaseSlotSymbolsResultRenderer> renderer)
        : BaseCoinShowerController(owner->OwnerHomeView(), std::move(renderer)), machine(owner) {}

    bool IsValidJackpotCoinShowerResult() const override { return !IsSmall(WonType(*machine)); }

    std::string PreDisplayCoinShower(const std::string& assetId) override {
        const JackpotTypeEnum won = WonType(*machine);
        return won == JackpotTypeEnum::CJP5 || won == JackpotTypeEnum::CJP6 ? GameSettings().CorvaneJackpotsJackpotWinAssetId() : assetId;
    }

private:
    Ref<BaseSlotsMachineView> machine;
};

class CorvaneJackpotsResultsRenderer : public JackpotSymbolsRenderer {
protected:
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override {
        return Create<CorvaneJackpotsCoinShowerController>(parentMachineView, Ref<BaseSlotSymbolsResultRenderer>(this));
    }

    FIELDS(CorvaneJackpotsResultsRenderer, JackpotSymbolsRenderer)
};

COMPONENT(CorvaneJackpotsReelSymbolView)
COMPONENT(CorvaneJackpotsMachineView)
COMPONENT(CorvaneJackpotsReelView)
COMPONENT(CorvaneJackpotsResultsRenderer)

}
