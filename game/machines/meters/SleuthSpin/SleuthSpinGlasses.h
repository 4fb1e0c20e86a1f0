#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/SleuthSpin/SleuthSpinSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor {
class CanvasGroup;
}

namespace Com::Velquor::Corvane::SleuthSpin {

using Position = Backend::SleuthSpinCorPosition;

// A magnifying glass over a cell of the reels, with its coins. It pays them if a clue symbol lands below it.
class SleuthSpinMagnifyingGlassView : public BaseViewComponent {
public:
    const std::string& Id() const { return position.Id; }
    bool IsWin() const { return position.IsWin; }
    int Col() const { return position.Col; }
    std::int64_t ShownValue() const { return value.Shown(); }

    void Spawn(const Position& newPosition, std::int64_t newValue);
    void MoveToPosition(const Position& newPosition, std::int64_t newValue);
    void Despawn();
    // Shows that the magnifying glass pays its coins: multiplies them by `multiplier`, and then animates `symbol`, the clue below the
    // glass. `symbol` may be null.
    void PlayWin(std::int64_t multiplier, Ref<BaseReelSymbolComponent> symbol, Delegate<void()> done);
    void HideValue();

private:
    void Take(const Position& newPosition, std::int64_t newValue);
    Vec2 Place() const;
    void LandMultiplier(std::int64_t multiplier, const Delegate<void()>& next);
    void PlaySymbol(Ref<BaseReelSymbolComponent> symbol, Delegate<void()> done);

    Position position;
    Counter value;
    Tween walk;

    Ref<Label> valueText, multiplierText;
    Ref<CanvasGroup> canvasGroup;
    Ref<SkeletonAnimationControllerComponent> skeleton, trailSkeleton;

    FIELDS(SleuthSpinMagnifyingGlassView, BaseViewComponent, valueText, multiplierText, canvasGroup, skeleton, trailSkeleton)
};

// All magnifying glasses on the reels. With each spin they walk on from the right to the left. A glass pays its coins if a clue symbol
// lands below it.
class SleuthSpinGlassesView : public BaseViewComponent {
public:
    using Worth = std::function<std::int64_t(const Position&)>;

    // Shows the magnifying glasses at these positions in place of the present ones, without any movement: for instance, when the bet has
    // changed. Leaves out those that have just paid their coins.
    void Rebuild(const List<Position>& positions, const Worth& worth);
    // Moves the glasses to their positions after a spin. New ones appear, and those that `positions` doesn't list fade away.
    void Update(const List<Position>& positions, const Worth& worth);
    void RemoveWinners();
    void Clear();
    // Empty if no glass has this id.
    Ref<SleuthSpinMagnifyingGlassView> GetMagnifyingGlass(std::string_view id) const;
    const List<Ref<SleuthSpinMagnifyingGlassView>>& All() const { return magnifyingGlassViews; }

private:
    void Spawn(const Position& position, const Worth& worth);
    void RemoveWhere(const std::function<bool(const SleuthSpinMagnifyingGlassView&)>& leaves);

    List<Ref<SleuthSpinMagnifyingGlassView>> magnifyingGlassViews;

    Ptr<Template> magnifyingGlassViewTemplate;

    FIELDS(SleuthSpinGlassesView, BaseViewComponent, magnifyingGlassViewTemplate)
};

}
