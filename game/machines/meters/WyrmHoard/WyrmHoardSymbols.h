#pragma once
#include "engine/animation/Tween.h"
#include "game/slots/SlotMachine.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane::WyrmHoard {

// A dragon, which is heard when it is animated, or a suit of armor, which then shows the free spin that it adds.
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

// A vine over a cell, through which its symbol is seen. It is there, on fire or gone.
class WyrmHoardVineView : public BaseViewComponent {
public:
    static constexpr float BurnSeconds = 2;

    bool IsLocked() const { return symbolImage->IsActiveInHierarchy(); }
    // Shows the vine, also one that was burned, or removes it without a fire.
    void Toggle(bool isLocked);
    void BurnVineSymbol();
    void EndFire() { burnDissolve->SetActive(false); }

private:
    Tween fire;

    Ref<SceneObject> symbolImage, burnDissolve;

    FIELDS(WyrmHoardVineView, BaseViewComponent, symbolImage, burnDissolve)
};

// A reel that turns below its vines, one for each row.
class WyrmHoardReelView : public BaseReelView {
public:
    void UpdateLockedSymbols(const List<Rules::Cell>& locked);
    // Burns the vines in these cells; the symbols below them come alive.
    void BurnUnlockedVineSymbols(const List<Rules::Cell>& cells);

protected:
    void OnBounceSequenceDone() override;

private:
    List<Ref<WyrmHoardVineView>> vines;

    FIELDS(WyrmHoardReelView, BaseReelView, vines)
};

}
