#pragma once
#include "engine/animation/Tween.h"
#include "game/slots/SlotMachine.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane::WyrmHoard {

// The wild, which is a dragon, or the scatter, a suit of armor. When animated, the dragon plays a sound, and the armor shows the tag "FREE
// SPINS".
class WyrmHoardReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override { return (!isArmorSymbol || freeSpinText) && Base::IsValidComponent(); }

    bool IsArmorSymbol() const { return isArmorSymbol; }
    void ToggleAnimation(bool animating) override;
    void OnReturnedToPool() override;

private:
    bool isArmorSymbol = false, isWildSymbol = false;
    Ref<SceneObject> freeSpinText;

    OPTIONAL(freeSpinText)
    FIELDS(WyrmHoardReelSymbolView, BaseReelSymbolComponent, isArmorSymbol, isWildSymbol, freeSpinText)
};

// A vine that covers a cell. The cell's symbol can be seen through it.
class WyrmHoardVineView : public BaseViewComponent {
public:
    static constexpr float BurnSeconds = 2;

    bool IsLocked() const { return symbolImage->IsActiveInHierarchy(); }
    // Shows or removes the vine at once, without a fire.
    void Toggle(bool isLocked);
    void BurnVineSymbol();
    void EndFire() { burnDissolve->SetActive(false); }

private:
    Running fire;

    Ref<SceneObject> symbolImage, burnDissolve;

    FIELDS(WyrmHoardVineView, BaseViewComponent, symbolImage, burnDissolve)
};

// A reel with a vine over each row. The symbols turn behind the vines.
class WyrmHoardReelView : public BaseReelView {
public:
    void UpdateLockedSymbols(const List<Rules::Cell>& locked);
    // Burns the vines in these cells and animates the symbols behind them.
    void BurnUnlockedVineSymbols(const List<Rules::Cell>& cells);

protected:
    void OnBounceSequenceDone() override;

private:
    List<Ref<WyrmHoardVineView>> vines;

    FIELDS(WyrmHoardReelView, BaseReelView, vines)
};

}
