#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "game/machines/cash/PixieGlow/PixieGlowSettings.h"
#include "game/machines/cash/PixieGlow/PixieGlowSlotDataSTO.h"
#include "game/machines/cash/queues/QueueMachineView.h"

namespace Com::Velquor::Corvane::PixieGlow {

// A prize that waits in a queue over a reel, drawn as an orb. Some orbs, chosen at random, hide what the prize is until the player wins it.
class PixieGlowOrbSymbolView : public QueuedPrizeView {
public:
    void OnWon();

protected:
    void Display() override;
    void Enter() override;

private:
    enum class MysteryOrbEnum { None, True, False, Won };

    MysteryOrbEnum CalculateMysteryState() const;
    void OnEntered();

    MysteryOrbEnum mysteryState = MysteryOrbEnum::None;
    bool isEntering = false;
    Tween entrance;

    Ref<CanvasGroup> content;
    Ref<Image> mysteryOrb;
    Ref<SceneObject> mysteryVfx;

    FIELDS(PixieGlowOrbSymbolView, QueuedPrizeView, content, mysteryOrb, mysteryVfx)
};

// The little dragon that breathes wilds onto the reels and carries orbs.
class PixieGlowDragon : public BaseViewComponent {
public:
    // `place` is in world units.
    void FlyTo(Vec2 place) { Tween::MoveWorld(&OwnerSceneObject(), place, FlightSeconds); }
    void FlyHome(float seconds = FlightSeconds) { Tween::Move(&OwnerSceneObject(), {}, seconds); }
    void ToggleFire(bool isOn);
    void Breathe() { fireProjectile->SetActive(true); }
    // Lets the dragon cheer. If free games are won, it dances in front of the reels.
    void Cheer(bool isForFreeGames) { figure->SetTrigger(isForFreeGames ? "Dance" : "Cheer"); }
    const Ref<SceneObject>& Claws() const { return dragonOrbParent; }

    static constexpr float FlightSeconds = 1;

protected:
    void OnComponentReady() override { ToggleFire(false); }

private:
    Ref<SceneObject> idleDragon, fireDragon, fireProjectile, dragonOrbParent;
    Ref<Animator> figure;

    FIELDS(PixieGlowDragon, BaseViewComponent, idleDragon, fireDragon, fireProjectile, dragonOrbParent, figure)
};

// Lets the little dragon fetch one of the orbs that wait over the reels. A popup then shows which prize the player gets with it.
class PixieGlowInstantOrbSequence : public BaseViewComponent {
public:
    void StartSequence(Ref<PixieGlowDragon> dragon, Ref<PixieGlowOrbSymbolView> orb, Delegate<void()> done);

private:
    Routine Run(Ref<PixieGlowDragon> dragon, Ref<PixieGlowOrbSymbolView> orb, Delegate<void()> done);

    Ref<Animator> sequenceAnimator;
    Ref<SceneObject> popupOrbParent;
    Ref<Label> prizeTypeText, prizeAmountText;

    FIELDS(PixieGlowInstantOrbSequence, BaseViewComponent, sequenceAnimator, popupOrbParent, prizeTypeText, prizeAmountText)
};

// Orbs with prizes wait over the middle reels. If a pixie lands on the first reel, each flower wins the orb over its reel. A little dragon
// may also bring an orb, or add wilds.
class PixieGlowMachineView : public QueueMachineView {
public:
    static constexpr int PixieHands = 2;

    bool IsValidComponent() override { return pixieHandVfx.Count() == PixieHands && Base::IsValidComponent(); }
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnAllReelsStopped() override;
    void StartFreeGameSequence() override;

    // Shows or hides the pixies' hands, which push the queues of orbs along.
    void TogglePixieHands(bool isVisible);
    const char* LayoutName() const override { return "OrbSymbol"; }
    float Lean() const override { return float(GameSettings().PixieGlowOrbSymbolXIncrement()); }

protected:
    List<Ptr<QueuePrizeVO>> CreatePrizes() const override;
    void ShiftQueues() override;

private:
    Ptr<const PixieGlowSlotDataSTO> Record() const { return Data<PixieGlowSlotDataSTO>(); }
    Ref<PixieGlowOrbSymbolView> FrontOrb(int queue) const { return Cast<PixieGlowOrbSymbolView>(Queue(queue)->Front()); }
    List<Cell> AddedWilds() const;
    Routine BreatheWilds(List<Cell> wilds, Delegate<void()> done);

    bool isPixieVfxVisible = true;

    List<Ref<CanvasGroup>> pixieHandVfx;
    Ref<PixieGlowDragon> dragon;
    Ref<PixieGlowInstantOrbSequence> pixieGlowInstantOrbSequence;
    Ref<SceneObject> winMultiplierParent;
    Ref<Label> winMultiplierText;

    FIELDS(PixieGlowMachineView, QueueMachineView, pixieHandVfx, dragon, pixieGlowInstantOrbSequence, winMultiplierParent,
           winMultiplierText)
};

}
