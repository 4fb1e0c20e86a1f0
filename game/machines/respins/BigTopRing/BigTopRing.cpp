#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/BigTopRing/BigTopRingSettings.h"
#include "game/machines/respins/BigTopRing/BigTopRingSlotDataSTO.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::BigTopRing {

// The client only carries this table along.
struct BigTopRingRespinPrizeWeightsVO : BaseValueObject {
    int Index = 0;
    float Value = 0;
    std::string Jackpot;

    FIELDS(BigTopRingRespinPrizeWeightsVO, BaseValueObject, Index, Value, Jackpot)
};
CONFIG_TABLE(BigTopRingRespinPrizeWeights, BigTopRingRespinPrizeWeightsVO)

// What the cannon and the hoop make wild counts before it is shown.
class BigTopRingBaseGameLogicController : public BaseRespinBaseGameLogicController {
public:
    using BaseRespinBaseGameLogicController::BaseRespinBaseGameLogicController;

    bool IsWildSymbol(const Ptr<SlotSymbolVO>& symbolVO, int col, int row) const override {
        const auto data = Data<BigTopRingSlotDataSTO>();
        const bool isMadeWild = data && ((symbolVO && symbolVO->Id == data->HoopSymbolId) ||
                                         Rules::CellText::Read(data->CannonBlastMap).Contains(Rules::Cell{col, row}));
        return isMadeWild || BaseRespinBaseGameLogicController::IsWildSymbol(symbolVO, col, row);
    }

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<BigTopRingSlotDataSTO>();
        if (data && !data->HoopSymbolId.empty()) return "Hoop_" + data->HoopSymbolId;
        if (data && data->IsCannonFire) return "CannonFire Blasts : " + data->CannonBlastMap;
        return BaseRespinBaseGameLogicController::ExtraAnalyticsParam();
    }
};

MACHINE(BigTopRing, BigTopRingBaseGameLogicController)

// A symbol that can turn out to be wild: then something is drawn over it.
class BigTopRingReelSymbolView : public BaseRespinReelSymbolView {
public:
    void OnReturnedToPool() override {
        wildContainer->SetActive(false);
        Base::OnReturnedToPool();
    }

    void ToggleWildAnimation(bool isAlive) {
        wildContainer->SetActive(isAlive);
        ToggleAnimation(isAlive);
        if (isAlive) wildAnimator->SetTrigger("Alive");
    }

private:
    Ref<SceneObject> wildContainer;
    Ref<Animator> wildAnimator;

    FIELDS(BigTopRingReelSymbolView, BaseRespinReelSymbolView, wildContainer, wildAnimator)
};

// Respins on the balls. In between, a cannon and two burning hoops make wilds of what has landed.
class BigTopRingMachineView : public BaseRespinMachineView {
public:
    bool IsPlatinumWon() const override { return CurrentRespinSTO()->NumberOfRespinSymbols >= MaximumNumberOfRespinSymbols(); }

    void PreOnAllReelsStopped() override {
        const auto data = Data<BigTopRingSlotDataSTO>();
        const bool fires = !data->CannonFirePosition.empty();
        if (!fires && data->HoopSymbolId.empty()) return Base::PreOnAllReelsStopped();
        const auto showResults = Hold("the wilds", {this, [this] { Base::PreOnAllReelsStopped(); }});
        Start(fires ? FireCannon(Rules::CellText::Read(data->CannonFirePosition).First(), showResults)
                    : JumpThroughHoops(data->HoopSymbolId, showResults));
    }

    // A respin that pays is the last one, and reports for all.
    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (IsRespin() && TotalAdditionalPay() >= 1) RecordRespins();
        else Base::RecordSpinResultAnalytics(featureGameType);
    }

private:
    static constexpr double ShotSeconds = 0.5, AimSeconds = 2, BlastSeconds = 2, JumpSeconds = 1.5;
    static constexpr int HoopRow = 1;

    void AnimateResult(Rules::Cell cell, bool isOn) const {
        const auto reel = Reels().At(cell.col);
        if (const auto symbol = reel ? reel->CurrentResultSymbols().At(cell.row) : nullptr) symbol->ToggleAnimation(isOn);
    }

    Routine FireCannon(Rules::Cell cannon, Delegate<void()> done) {
        AnimateResult(cannon, true);
        co_await Seconds{ShotSeconds};
        AudioUtils::PlayAudioClip(GameSettings().BigTopRingCannonShotSoundId());
        co_await Seconds{ShotSeconds};
        AnimateResult(cannon, false);
        co_await Seconds{AimSeconds - 2 * ShotSeconds};
        Blast();
        co_await Seconds{BlastSeconds};
        done();
    }

    void Blast() {
        for (const Rules::Cell cell : Rules::CellText::Read(Data<BigTopRingSlotDataSTO>()->CannonBlastMap))
            if (const auto reel = Reels().At(cell.col); reel && cell.row < reel->NumberOfDisplayedSymbols())
                Cast<BigTopRingReelSymbolView>(reel->SwapSymbol(cell.row + 1, GameSettings().BigTopRingCannonBlastSymbolId(), true))
                    ->ToggleWildAnimation(true);
        AudioUtils::PlayAudioClip(GameSettings().BigTopRingWildAppearSoundId());
    }

    Routine JumpThroughHoops(std::string symbolId, Delegate<void()> done) {
        AnimateResult({0, HoopRow}, true);
        AnimateResult({NumberOfReels() - 1, HoopRow}, true);
        co_await Seconds{JumpSeconds};
        for (const auto& symbol : GetSymbolViewsInResult(symbolId)) Cast<BigTopRingReelSymbolView>(symbol)->ToggleWildAnimation(true);
        AudioUtils::PlayAudioClip(GameSettings().BigTopRingWildAppearSoundId());
        done();
    }

    FIELDS(BigTopRingMachineView, BaseRespinMachineView)
};

COMPONENT(BigTopRingReelSymbolView)
COMPONENT(BigTopRingMachineView)

}
