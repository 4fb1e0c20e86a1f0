#include "engine/ui/graphics/Image.h"
#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wheels/KnightCrest/KnightCrestSettings.h"
#include "game/machines/wheels/KnightCrest/KnightCrestShieldSpin.h"
#include "game/machines/wheels/WheelSteps.h"

namespace Com::Velquor::Corvane::KnightCrest {

// Replaces the wilds on some reels by "double wilds", which double a win. The reply to the spin before says on which reels.
class KnightCrestBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    void RequestSpin() override {
        const auto data = Data<KnightCrestSlotDataSTO>();
        currentDoubleWildVO = data ? GameEngine::GetVO<KnightCrestWildMultiplierWeightVO>(data->DoubleWildVOId) : nullptr;
        BaseGameLogicController::RequestSpin();
    }

protected:
    void Replace(Shown& shown) const override {
        if (!currentDoubleWildVO || !currentDoubleWildVO->Reels.At(shown.Col())) return;
        if (IsWildSymbol(GameEngine::GetVO<SlotSymbolVO>(shown.Id()), shown.Col(), shown.Row()))
            shown.As(GameSettings().KnightCrestDoubleWildSymbolId());
    }

private:
    Ptr<KnightCrestWildMultiplierWeightVO> currentDoubleWildVO;
};

MACHINE(KnightCrest, KnightCrestBaseGameLogicController, BaseFreeGameLogicController)
CONFIG_TABLE(KnightCrestWildMultiplierWeights, KnightCrestWildMultiplierWeightVO)
CONFIG_TABLE(KnightCrestWheelsWeights, KnightCrestWheelsWeightsVO)

// Five reels. In the free game it is night, and a spin may win a shield. That is a wheel which multiplies the spin's wins.
class KnightCrestMachineView : public BaseSlotsMachineView {
public:
    static constexpr float BackgroundSeconds = 2;

    bool IsValidComponent() override { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }

    void OnPopulate() override {
        Base::OnPopulate();
        for (const auto& background : {baseGameBG, freeGameBG}) background->SetMaterial(background->GetMaterial()->Copy());
    }

    void PreOnAllReelsStopped() override {
        const std::string& id = Data<KnightCrestSlotDataSTO>()->ShieldSpinVOId;
        if (IsInFreeGame() && !id.empty()) {
            triggeredSpinVO = GameEngine::GetVOList<KnightCrestWheelsWeightsVO>().Find([&](const auto& row) { return row->Id == id; });
            if (!triggeredSpinVO) LogMissingWedge(*this, id);
            else if (triggeredSpinVO->NumberOfWilds == 0)
                GameEngine::LogError("Failed to parse number of wilds [{0}] to KnightCrestShildSpinTypeEnum", 0);
        }
        Base::PreOnAllReelsStopped();
    }

    void OnFreeGamesSequenceComplete() override {
        Base::OnFreeGamesSequenceComplete();
        Dissolve(*baseGameBG, *freeGameBG);
    }

    void SwitchToStandardGame() override {
        Base::SwitchToStandardGame();
        Dissolve(*freeGameBG, *baseGameBG);
    }

    bool IsShieldSpinDue() const { return bool(triggeredSpinVO); }

    void StartShieldSpinFeature(Delegate<void()> goOn) {
        const auto done = Hold("the shield", std::move(goOn));
        ToggleAllSymbolsAnimations(false);
        shieldSpinSequenceView->Run(this, std::exchange(triggeredSpinVO, nullptr), done);
    }

private:
    void Dissolve(Image& leaving, Image& coming) {
        bgSequence.Kill();
        coming.OwnerSceneObject().SetAsFirstSibling();
        for (const Image* background : {&leaving, &coming}) background->GetMaterial()->SetFloat(Material::MaskPower, 1);
        bgSequence =
            Tween::Value(1, 0, BackgroundSeconds,
                         {this, [material = leaving.GetMaterial()](float power) { material->SetFloat(Material::MaskPower, power); }});
    }

    Ptr<KnightCrestWheelsWeightsVO> triggeredSpinVO;
    Tween bgSequence;

    Ref<KnightCrestShieldSpinSequenceView> shieldSpinSequenceView;
    Ref<Image> baseGameBG, freeGameBG;

    FIELDS(KnightCrestMachineView, BaseSlotsMachineView, shieldSpinSequenceView, baseGameBG, freeGameBG)
};

// In a free spin the player can win a shield, a wheel that multiplies the spin's wins. Turns it before the wins are counted up.
class KnightCrestResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void ExecuteCollectionSequence() override {
        if (Machine().IsShieldSpinDue()) Machine().StartShieldSpinFeature(Continuation());
        else Base::ExecuteCollectionSequence();
    }

private:
    KnightCrestMachineView& Machine() const { return *Cast<KnightCrestMachineView>(parentMachineView); }

    FIELDS(KnightCrestResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(KnightCrestMachineView)
COMPONENT(KnightCrestResultsRenderer)

}
