#pragma once
#include "engine/animation/Tween.h"
#include "engine/core/text/Format.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/machines/cash/queues/QueueRecords.h"

namespace Com::Velquor::Corvane {

class PrizeQueueView;
class QueueMachineView;

// One of the prizes that stand in a queue over a reel. Machines derive classes that show it in their own way.
class QueuedPrizeView : public BaseViewComponent {
public:
    void Populate(Ref<PrizeQueueView> queue, Ptr<QueuePrizeVO> prize, int place);
    const Ptr<QueuePrizeVO>& Prize() const { return prize; }
    QueuePrizeEnum Type() const { return prize ? prize->PrizeTypeEnum() : QueuePrizeEnum::None; }
    bool IsJackpot() const;
    const Ref<PrizeQueueView>& OwnerQueue() const { return ownerQueue; }
    // What the prize is worth at the chosen bet, in coins or free games.
    std::int64_t Amount() const;
    std::string NumberText() const { return FormatCount(Amount(), {CountForm::Short}); }
    void RefreshNumberText() { numberText->SetText(NumberText()); }

    void MoveTo(int place, Delegate<void()> onArrived = {});
    // Lets the prize leave at the front of the queue. Then this view enters at the end, where it shows `next`.
    void Recycle(Ptr<QueuePrizeVO> next);
    // Lets a won prize fall to `holder`, the place of the symbol that has won it, and then fly to `target`. Both are in world units.
    // Meanwhile the prize is a child of `sky`.
    Routine FlyAway(Ref<SceneObject> sky, Vec2 holder, Vec2 target, Delegate<void()> arrived);
    virtual void SetIsFront(bool) {}
    virtual void ToggleShine(bool /*isOn*/, bool /*playsSound*/) {}

protected:
    static constexpr float MoveSeconds = 0.5f;

    virtual void Display();
    virtual void Enter();

private:
    void PlaceAt(int place);

    Ref<PrizeQueueView> ownerQueue;
    Ptr<QueuePrizeVO> prize;
    Tween move, growth;

    Ref<Label> numberText;
    Ref<SceneObject> credit, freeGame, platinum, gold, silver; // the picture of each type of prize; one is shown

    FIELDS(QueuedPrizeView, BaseViewComponent, numberText, credit, freeGame, platinum, gold, silver)
};

// The queue of prizes over one reel. A spin can win the front prize; the next spin moves the queue on. Places are counted from the front,
// which is place 1. A new prize enters at the last place, and the front prize leaves by place 0.
class PrizeQueueView : public BaseViewComponent {
public:
    void Populate(Ref<QueueMachineView> machine, int queue, const List<int>& map);
    // Moves all prizes of the queue one place on, and adds one at its end. `map` lists the prizes that the queue then has, from the front,
    // each by the `Index` of its `QueuePrizeVO`.
    void Shift(const List<int>& map);

    const Ref<QueueMachineView>& OwnerMachine() const { return ownerMachine; }
    // The number of the reel below the queue, from 1.
    int Number() const { return number; }
    // The queue's prizes, from the front.
    const List<Ref<QueuedPrizeView>>& Prizes() const { return prizes; }
    Ref<QueuedPrizeView> Front() const { return prizes.At(0); }

    int LastPlace() const;
    Vec2 PositionOf(int place) const;
    float ScaleOf(int place) const;

private:
    void Arrange();
    List<std::string> Layout(const char* what) const;
    float Layout(const char* what, int place) const;

    Ref<QueueMachineView> ownerMachine;
    int number = 0;
    List<Ref<QueuedPrizeView>> prizes;

    Ptr<Template> prizeTemplate;

    FIELDS(PrizeQueueView, BaseViewComponent, prizeTemplate)
};

}
