#include "engine/animation/Animator.h"
#include "engine/core/text/Text.h"
#include "engine/render/ScratchedCover.h"
#include "engine/render/Sprite.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/FreeHint.h"
#include "game/machines/meters/WyrmHoard/WyrmHoardSettings.h"
#include "game/machines/meters/WyrmHoard/WyrmHoardSlotDataSTO.h"
#include "game/machines/meters/WyrmHoard/WyrmHoardSymbols.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::WyrmHoard {

CONFIG_TABLE(WyrmHoardDamageSymbolsVO, WyrmHoardDamageSymbolsVO)

// Tells analytics how many hit points are left to the dragons that guard the jackpots.
class WyrmHoardFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override {
        const std::string& guards = Data<WyrmHoardSlotDataSTO>()->CurrentSpinJPInfo;
        return guards.empty() ? "" : Format(GameSettings().WyrmHoardFGAnalyticsExtraParamStr(), guards);
    }
};

MACHINE(WyrmHoard, WyrmHoardFreeGameLogicController)

// Vines cover the middle reels until wilds, which are dragons, burn them. In the free game, other dragons guard the three jackpots, and
// weapon symbols take hit points from them.
class WyrmHoardMachineView : public BaseSlotsMachineView {
public:
    static constexpr int Jackpots = 3, Dragons = 2;

    bool IsValidComponent() override {
        return jpBars.Count() == Jackpots && jpBarAnimators.Count() == Jackpots && dragonVFX.Count() == Dragons && Base::IsValidComponent();
    }

    void OnPopulate() override {
        Base::OnPopulate();
        ClearAndRefreshState();
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        ClearAndRefreshState();
    }

    // If weapons have hit the dragons that guard the jackpots, first shows the dragons' remaining hit points, and then the spin's wins.
    void PreOnAllReelsStopped() override {
        const auto data = Data<WyrmHoardSlotDataSTO>();
        if (!IsInFreeGame() || !data->IsDamage) return Base::PreOnAllReelsStopped();
        ShowJPBars(data->JPHitPoints, StrikeSeconds / 2);
        PlayDragonDamageAnimations();
        CallAfter(StrikeSeconds, Hold("the strike", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    }

    // Reads the mode and the reply before it calls the base function, which may already start the free game.
    void OnAllReelsStopped() override {
        const bool isFree = IsInFreeGame();
        const auto data = Data<WyrmHoardSlotDataSTO>();
        Base::OnAllReelsStopped();
        if (!isFree) BurnUnlockedVineSymbols(Rules::CellText::Read(data->UnlockedVineLocs));
    }

    // Removes the vines for the free game. They come back only after its closing message, in `OnFeatureCompleteSequenceEnded`.
    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Free) UpdateLockedSymbolsInAllReels({});
        layouts.Use(mode);
        if (mode == MachineMode::Free) ShowJPBars(IsResuming() ? Data<WyrmHoardSlotDataSTO>()->JPHitPoints : List<int>(), 0);
    }

    void OnFeatureCompleteSequenceEnded() override {
        Base::OnFeatureCompleteSequenceEnded();
        ClearAndRefreshState();
    }

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        layouts.Add("Base", Reels(), reelsContainer, baseMachineFit);
        layouts.Add("Free", Reels(), freeReelsContainer, freeMachineFit);
        dissolveMaterial->SetFloat(Material::DissolveAmount, 0);
        CallAfter(0, {this, [] { ScratchedCover::Prepare(*Sprite::Load("WyrmHoardBrier")); }}); // this frame has enough to do
    }

private:
    // The cells that vines cover. At a bet that was never played, these are all cells of the reels in `WyrmHoardLockedReels`.
    List<Rules::Cell> LockedCells() const {
        WyrmHoardVineStateEntry fresh;
        for (const int reel : GameSettings().WyrmHoardLockedReels())
            for (int row = 0; row < fresh.DefaultNumberOfLockSymbols; ++row) fresh.WHVineInfoList.Add({Format("{0}@{1}", reel, row), true});
        const auto data = BaseGameLogicController()->Data<WyrmHoardSlotDataSTO>();
        const auto state = PerBet::Find(data->VineStateMap.WHVineState, *BaseGameLogicController(), std::move(fresh));

        List<Rules::Cell> cells;
        for (const WyrmHoardVineStateInfo& vine : state->WHVineInfoList)
            if (vine.IsLocked) cells.AddRange(Rules::CellText::Read(vine.Location));
        return cells;
    }

    void UpdateLockedSymbolsInAllReels(const List<Rules::Cell>& locked) {
        for (const auto& reel : Reels()) Cast<WyrmHoardReelView>(reel)->UpdateLockedSymbols(locked);
    }

    void ClearAndRefreshState() { UpdateLockedSymbolsInAllReels(LockedCells()); }

    // Burns the vines in these cells. All vines burn with the same material, so a new fire ends the one before it.
    void BurnUnlockedVineSymbols(const List<Rules::Cell>& cells) {
        if (cells.IsEmpty()) return;
        for (const auto& reel : Reels()) Cast<WyrmHoardReelView>(reel)->BurnUnlockedVineSymbols(cells);
        StartDissolveEffect();
    }

    void StartDissolveEffect() {
        const float seconds = GameSettings().WyrmHoardVineDissolveTime();
        dissolve.Kill();
        dissolveMaterial->SetFloat(Material::DissolveAmount, 0);
        dissolve = Sequence::New(this)
                       .Append(Tween::MaterialFloat(dissolveMaterial, Material::DissolveAmount, 1, seconds).Ease(Ease::Linear))
                       .AppendInterval(0.5f)
                       .AppendCallback({this, [this] { dissolveMaterial->SetFloat(Material::DissolveAmount, 0); }});
    }

    // Shows for each jackpot how many hit points its dragon has left. A dragon that `hitPoints` doesn't list has all of them.
    void ShowJPBars(const List<int>& hitPoints, float seconds) {
        const auto& full = GameSettings().WyrmHoardJPBaseHitPoints();
        for (int i = 0; i < Jackpots; ++i) {
            const float left = float(hitPoints.At(i, full[i])) / float(full[i]);
            Tween::AnchorMax(jpBars[i], {std::clamp(left, 0.f, 1.f), 1}, seconds);
            jpBarAnimators[i]->SetBool("JPWon", left <= 0);
        }
        const bool areAllWon = hitPoints.Count() == Jackpots && hitPoints.All([](int points) { return points <= 0; });
        TellFreeHint(*this, areAllWon ? "WyrmHoardAllWon" : "WyrmHoardFreeHint");
    }

    void PlayDragonDamageAnimations() {
        AudioUtils::PlayAudioClip(GameSettings().WyrmHoardSlashSoundId());
        slashVFX->Play("Slash");
        for (const auto& dragon : dragonVFX) dragon->Play("Hit");
        CallAfter(HitSeconds, {this, [this] {
                                   for (const auto& dragon : dragonVFX) dragon->Play("Idle", {}, {}, true);
                               }});
    }

    static constexpr float HitSeconds = 0.25f, StrikeSeconds = 1;

    ReelSets layouts{*this};
    Sequence dissolve;

    Ptr<Material> dissolveMaterial;
    Ref<SceneObject> baseMachineFit, freeMachineFit, freeReelsContainer;
    List<Ref<SceneObject>> jpBars;
    List<Ref<Animator>> jpBarAnimators;
    Ref<SkeletonAnimationControllerComponent> slashVFX;
    List<Ref<SkeletonAnimationControllerComponent>> dragonVFX;

    FIELDS(WyrmHoardMachineView, BaseSlotsMachineView, dissolveMaterial, baseMachineFit, freeMachineFit, freeReelsContainer, jpBars,
           jpBarAnimators, slashVFX, dragonVFX)
};

// If a free spin wins two jackpots, the fields that all machines share name only one. This machine's own field `JPWon` names both, so the
// message over the reels uses that.
class WyrmHoardShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

protected:
    WonJackpots JackpotsOfThisSpin() const override {
        WonJackpots won = BaseCoinShowerController::JackpotsOfThisSpin();
        const BaseSlotsMachineView& machine = *homeView->SlotMachineView();
        const List<std::string> types = Text::Split(machine.Data<WyrmHoardSlotDataSTO>()->JPWon, ',');
        if (types.Count() > 1)
            won.name = CallOut(JackpotsOf(machine).Where([&](const PoolRow& row) { return types.Contains(row->JackpotType); }),
                               won.coins >= machine.ActiveController()->AllWinnings());
        return won;
    }
};

// Shows the spin's wins. When a free game is won, it celebrates the symbols that have won it: three suits of armor, or the dragons that
// have burned the last vine.
class WyrmHoardResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override {
        return Create<WyrmHoardShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
    }

    SymbolViews FeatureSymbols() const override {
        constexpr int WinningArmor = 3;
        const SymbolViews armor = Base::FeatureSymbols();
        if (!parentMachineView->IsInStandardGame() || armor.Count() >= WinningArmor) return armor;
        return ResultSymbols(parentMachineView->Reels()).Where([](const auto& symbol) {
            const auto view = Cast<WyrmHoardReelSymbolView>(symbol);
            return view && !view->IsArmorSymbol();
        });
    }

    FIELDS(WyrmHoardResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(WyrmHoardMachineView)
COMPONENT(WyrmHoardResultsRenderer)

}
