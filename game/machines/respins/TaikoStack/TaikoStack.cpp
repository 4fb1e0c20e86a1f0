#include "engine/core/Routine.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/TaikoStack/TaikoStackMachineView.h"
#include "game/machines/respins/TaikoStack/TaikoStackSettings.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"

namespace Com::Velquor::Corvane::TaikoStack {

MACHINE(TaikoStack, BaseRespinBaseGameLogicController, TaikoStackFreeGameLogicController)

// A symbol of this machine. Coins aren't animated. The unit of their value (K, M or B) stands below the number, as the cells are small.
class TaikoStackReelSymbolView : public BaseRespinReelSymbolView {
public:
    bool IsValidComponent() override {
        return isDefaultCoinSymbol == (textCanvasGroup && thousandUnitText && millionUnitText && billionUnitText) &&
               Base::IsValidComponent();
    }

    void ToggleAnimation(bool isAnimating) override {
        if (!isAnimating || IsDimmable()) Base::ToggleAnimation(isAnimating);
    }

    void SetDisplayedRespinSymbolValue(const std::string& text) override {
        Base::SetDisplayedRespinSymbolValue(text);
        if (!isDefaultCoinSymbol) return;
        textFade.Kill();
        textCanvasGroup->SetAlpha(1);
        std::string value = respinSymbolTextValue->Text();
        for (const auto& [unit, unitText] : {std::pair{'K', thousandUnitText}, {'M', millionUnitText}, {'B', billionUnitText}}) {
            unitText->SetActive(value.ends_with(unit));
            if (unitText->IsActive()) respinSymbolTextValue->SetText(value.substr(0, value.size() - 1));
        }
    }

    void ToggleCollectAnimation(bool isEnabled) override {
        if (!isDefaultCoinSymbol) Base::ToggleCollectAnimation(isEnabled);
        else if (isEnabled) textFade = Tween::Fade(textCanvasGroup, 0, 0.5f);
    }

private:
    Tween textFade;

    // Whether this is the kind of coin that shows a value, not an extra spin or a jackpot.
    bool isDefaultCoinSymbol = false;
    // The parent of the number and its unit.
    Ref<CanvasGroup> textCanvasGroup;
    Ref<SceneObject> thousandUnitText, millionUnitText, billionUnitText;

    OPTIONAL(textCanvasGroup, thousandUnitText, millionUnitText, billionUnitText)
    FIELDS(TaikoStackReelSymbolView, BaseRespinReelSymbolView, isDefaultCoinSymbol, textCanvasGroup, thousandUnitText, millionUnitText,
           billionUnitText)
};

COMPONENT(TaikoStackReelSymbolView)

// A cell of the free game. A coin that lands there lights up the cell and shakes its window. Full rows and columns glow.
class TaikoStackIndependentReelView : public BaseRespinIndependentReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        const auto info = symbolId == GameSettings().TaikoStackRespinSymbolId() ? GetCurrentSymbolInfo() : nullptr;
        return Base::GetViewFromThePool(info ? CoinOf(*info) : symbolId, symbolIndex, forSymbolSwap);
    }

    void MatchSymbol(const std::string& symbolId) override {
        Base::MatchSymbol(symbolId);
        ToggleLight(symbolId == GameSettings().TaikoStackRespinSymbolId());
        if (isLit) LightFullLines();
    }

protected:
    void OnBounceDownComplete() override {
        Base::OnBounceDownComplete();
        if (!IsRespinSymbol()) return;
        ToggleLight(true);
        OwnerSceneObject().GetInParent<Animator>()->SetTrigger("Hit");
        if (!LightFullLines()) return;
        AudioUtils::StopAudioClip(FullLineSound); // ends the sound of another full line, as only one is played at a time
        AudioUtils::PlayAudioClip(FullLineSound);
    }

private:
    // The id of the symbol that shows this coin. A coin with neither a value nor a jackpot is an extra spin.
    static std::string CoinOf(const BaseRespinSymbolInfo& info) {
        if (info.JackpotType == "Bronze") return "TS_COB";
        if (info.JackpotType == "Silver") return "TS_COS";
        if (!info.JackpotType.empty()) GameEngine::LogError("TaikoStack has no coin for the jackpot [{0}]", info.JackpotType);
        return info.Value > 0 || !info.JackpotType.empty() ? GameSettings().TaikoStackRespinSymbolId()
                                                           : TaikoStackConstants::EXTRA_SPIN_COIN_SYMBOL_ID;
    }

    void ToggleLight(bool isOn) {
        if (std::exchange(isLit, isOn) == isOn) return;
        restingSortingOrder = isOn ? DrawingOrder::HeldCell : DrawingOrder::Cell;
        ToggleOnTop(false);
        lights->SetBool("IsLit", isOn);
        if (!isOn) lights->SetBool("IsInLine", false);
    }

    bool LightFullLines() const {
        const bool hasRow = LightIfFull([this](const auto& cell) { return cell->IndependentRow() == row; });
        const bool hasColumn = LightIfFull([this](const auto& cell) { return cell->IndependentCol() == col; });
        return hasRow || hasColumn;
    }

    // If all cells for which `isInLine` is true hold coins, lets them glow one after the other and returns true.
    template <class Test> bool LightIfFull(Test isInLine) const {
        List<Ref<TaikoStackIndependentReelView>> line;
        for (const auto& cell : RespinMachineView->IndependentReelsList())
            if (cell->ExtraGrid() == extraGrid && isInLine(cell)) line.Add(Cast<TaikoStackIndependentReelView>(cell));
        if (!line.All([](const auto& cell) { return cell->isLit; })) return false;
        for (int i = 0; i < line.Count(); ++i) CallAfter(i * SecondsToNextCell, {&*line[i], &TaikoStackIndependentReelView::Glow});
        return true;
    }

    void Glow() { lights->SetBool("IsInLine", isLit); }

    static constexpr const char* FullLineSound = "TaikoStackRow";
    static constexpr double SecondsToNextCell = 0.07;

    bool isLit = false;

    Ref<Animator> lights;

    FIELDS(TaikoStackIndependentReelView, BaseRespinIndependentReelView, lights)
};

COMPONENT(TaikoStackIndependentReelView)

// The end of the free game, which is played on one, two or four grids ("windows"). Adds up the coins on all grids, which takes at most ten
// seconds even if there are many. Then doors close over the machine, and a message shows the total.
class TaikoStackRespinCompleteSequence : public BaseRespinCompletedSequenceView {
protected:
    Rows CreateTimetable() override {
        return {{Step::Collect, At(0), RespinMachineView->IsPlatinumWon() ? Next() : Action(this, [this] { StartCollectionSequence(); })},
                {Step::Message, At(0), {this, &TaikoStackRespinCompleteSequence::CloseDoors}},
                {Step::Message, At(1), {this, [this] { ExecuteMessageStepLogic(); }}},
                {Step::Message, At(1.1), {this, [this] { AwaitPlayer(); }}},
                {Step::Finish, At(0), Visible(messageAnimator, false)},
                {Step::Finish, At(0.5), Active(messageAnimator, false)},
                {Step::Finish, Then(0), Done()}};
    }

    void StartCollectionSequence() override {
        // The collection of a coin takes at most `MostSeconds`, and `FramesLost` seconds more, as its animations end only when a frame is
        // drawn.
        constexpr double MostSeconds = 0.9, FramesLost = 0.08;
        const int coins = Record().NumberOfCoins();
        const double time = TaikoStackConstants::TOTAL_COLLECTION_TIME - FramesLost * coins;
        const float timePerCollection = float(std::min(MostSeconds, time / std::max(1.0, RisingScale::LengthOf(coins))));
        flightDelay = timePerCollection * 0.2f;
        flightSeconds = countSeconds = timePerCollection * 0.4f;
        Base::StartCollectionSequence();
    }

    std::string RespinCollectionSoundId() const override { return GameSettings().TaikoStackCoinCollectEffectSoundId(); }

    // The cells whose coins are added up. Coins without a value are left out, as they have given an extra spin instead.
    RespinCells CurrentIndependentReelsList() const override {
        return Base::CurrentIndependentReelsList().Where([&](const auto& cell) { return GetCurrentSymbolValue(*cell) > 0; });
    }

    std::int64_t GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const override {
        return Saturate::Multiply(Base::GetCurrentSymbolValue(cell), std::max<std::int64_t>(1, Record().HyperBonusMultiplier));
    }

private:
    const TaikoStackSlotDataSTO& Record() const { return *RespinMachineView->Data<TaikoStackSlotDataSTO>(); }

    void CloseDoors() {
        ToggleCollectionFx(false);
        const bool hasWon = targetCollectedValue > 0 || Record().IsMajorJackpotWin;
        for (const auto& part : popupWithScore) part->SetActive(hasWon);
        popupWithoutScore->SetActive(!hasWon);
        AudioUtils::PlayAudioClip(GameSettings().TaikoStackFreeGameOutroSoundId());
        Cast<TaikoStackMachineView>(RespinMachineView)->ToggleDoors(false);
    }

    List<Ref<SceneObject>> popupWithScore;
    Ref<SceneObject> popupWithoutScore;

    FIELDS(TaikoStackRespinCompleteSequence, BaseRespinCompletedSequenceView, popupWithScore, popupWithoutScore)
};

COMPONENT(TaikoStackRespinCompleteSequence)

}
