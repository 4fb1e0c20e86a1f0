#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/BigTopRing/BigTopRingSettings.h"
#include "game/machines/respins/BigTopRing/BigTopRingSlotDataSTO.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::BigTopRing {

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
struct BigTopRingRespinPrizeWeightsVO : BaseValueObject {
    int Index = 0;
    float Value = 0;
    std::string Jackpot;

    FIELDS(BigTopRingRespinPrizeWeightsVO, BaseValueObject, Index, Value, Jackpot)
};
CONFIG_TABLE(BigTopRingRespinPrizeWeights, BigTopRingRespinPrizeWeightsVO)

// A cannon or a burning hoop may turn symbols wild after the reels have stopped. The logic treats these symbols as wilds from the start, as
// the reply names them.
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

// A symbol on the reels. When it turns wild, `wildContainer` is shown over it.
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

// Balls win respins, in which they are held. In other spins, two more kinds of symbols may turn others into wilds: a cannon, or a pair of
// burning hoops.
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

    // Sends analytics the last respin, the only one that pays, with the win of all respins, and the earlier ones as ordinary spins.
    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (IsRespin() && TotalAdditionalPay() >= 1) RecordRespins();
        else Base::RecordSpinResultAnalytics(featureGameType);
    }

private:
    static constexpr double ShotSeconds = 0.5, AimSeconds = 2, BlastSeconds = 2, FlareSeconds = 0.6, JumpSeconds = 1.5;
    static constexpr float ArcHeight = 3.2f, JumpHeight = 0.8f;
    static constexpr int HoopRow = 1;

    Ref<BaseReelSymbolComponent> ResultAt(Rules::Cell cell) const {
        const auto reel = Reels().At(cell.col);
        return reel ? reel->CurrentResultSymbols().At(cell.row) : nullptr;
    }

    void AnimateResult(Rules::Cell cell, bool isOn) const {
        if (const auto symbol = ResultAt(cell)) symbol->ToggleAnimation(isOn);
    }

    Routine FireCannon(Rules::Cell cannon, Delegate<void()> done) {
        AnimateResult(cannon, true);
        co_await Seconds{ShotSeconds};
        AudioUtils::PlayAudioClip(GameSettings().BigTopRingCannonShotSoundId());
        Shoot(cannon);
        co_await Seconds{ShotSeconds};
        AnimateResult(cannon, false);
        co_await Seconds{AimSeconds - 2 * ShotSeconds};
        Blast();
        co_await Seconds{BlastSeconds};
        done();
    }

    // Lets a shell fly from the cannon to each cell that turns wild. `Blast` must be called when the shells arrive.
    void Shoot(Rules::Cell cannon) {
        for (const Rules::Cell cell : Blasts())
            if (const auto muzzle = ResultAt(cannon), aim = ResultAt(cell); muzzle && aim)
                Throw(*shellTemplate, *muzzle, *aim, AimSeconds - ShotSeconds, ArcHeight);
    }

    void Throw(const Template& thing, const BaseReelSymbolComponent& thrower, const BaseReelSymbolComponent& aim, double seconds,
               float height) {
        const Ref<SceneObject> flying = thing.Instantiate(shells);
        const Vec2 from = thrower.OwnerSceneObject().WorldPosition(), way = aim.OwnerSceneObject().WorldPosition() - from;
        const auto fly = [=](float t) { flying->SetWorldPosition(from + way * t + Vec2{0, 4 * t * (1 - t) * height}); };
        const auto land = [flying] { flying->Destroy(); };
        fly(0);
        Tween::Value(0, 1, float(seconds), {this, fly}).Ease(Ease::Linear).OnComplete({this, land});
    }

    List<Rules::Cell> Blasts() const { return Rules::CellText::Read(Data<BigTopRingSlotDataSTO>()->CannonBlastMap); }

    void Blast() {
        for (const Rules::Cell cell : Blasts())
            if (const auto reel = Reels().At(cell.col); reel && cell.row < reel->NumberOfDisplayedSymbols())
                Cast<BigTopRingReelSymbolView>(reel->SwapSymbol(cell.row + 1, GameSettings().BigTopRingCannonBlastSymbolId(), true))
                    ->ToggleWildAnimation(true);
        AudioUtils::PlayAudioClip(GameSettings().BigTopRingWildAppearSoundId());
    }

    // Animates the hoops on the first and the last reel. From the nearer one, a ring flies to each symbol that turns wild.
    Routine JumpThroughHoops(std::string symbolId, Delegate<void()> done) {
        const Rules::Cell left{0, HoopRow}, right{NumberOfReels() - 1, HoopRow};
        AnimateResult(left, true);
        AnimateResult(right, true);
        co_await Seconds{FlareSeconds};
        const SymbolViews jumping = GetSymbolViewsInResult(symbolId);
        for (const auto& symbol : jumping)
            if (const auto hoop = ResultAt(symbol->OwnerReelView()->ReelNumber() * 2 < NumberOfReels() ? left : right))
                Throw(*hoopTemplate, *hoop, *symbol, JumpSeconds - FlareSeconds, JumpHeight);
        co_await Seconds{JumpSeconds - FlareSeconds};
        AnimateResult(left, false);
        AnimateResult(right, false);
        for (const auto& symbol : jumping) Cast<BigTopRingReelSymbolView>(symbol)->ToggleWildAnimation(true);
        AudioUtils::PlayAudioClip(GameSettings().BigTopRingWildAppearSoundId());
        done();
    }

    Ptr<Template> shellTemplate, hoopTemplate;
    Ref<SceneObject> shells;

    FIELDS(BigTopRingMachineView, BaseRespinMachineView, shellTemplate, hoopTemplate, shells)
};

COMPONENT(BigTopRingReelSymbolView)
COMPONENT(BigTopRingMachineView)

}
