/*
 * Builds, lays out and moves the prizes that stand in a queue over a reel.
 * `PrizeQueueView::Populate` must come first, as it sets the machine from which prizes, settings
 * and the bet are read. After that, `Shift` moves the existing views one place on and reuses the
 * one from the front as the new last prize. The views ask their queue for the position and scale
 * of a place, so the layout is decided there alone.
 */
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/machines/cash/queues/QueueMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(PrizeQueueView)

void QueuedPrizeView::Populate(Ref<PrizeQueueView> queue, Ptr<QueuePrizeVO> first, int place) {
    // The queue and the prize must be set first: `PlaceAt` asks the queue for the layout, and
    // `Display` needs both for the amount.
    ownerQueue = std::move(queue);
    prize = std::move(first);
    PlaceAt(place);
    Display();
}

bool QueuedPrizeView::IsJackpot() const {
    using enum QueuePrizeEnum;
    return Type() == Platinum || Type() == Gold || Type() == Silver;
}

std::int64_t QueuedPrizeView::Amount() const {
    if (!prize) return 0;
    const std::int64_t value = prize->Value(ownerQueue->Number());
    if (Type() != QueuePrizeEnum::Credit) return value;
    const auto logic = ownerQueue->OwnerMachine()->ActiveController();
    // Only credits grow with the bet. A value of 50 at a ratio of 0.5 and a multiplier of 4 gives
    // 50 * 2 = 100. The factor loses its fraction before it is multiplied.
    return Saturate::Multiply(value, std::int64_t(logic->MinBetRatio() * double(logic->PendingPlayerBetMultiplier())));
}

void QueuedPrizeView::Display() {
    RefreshNumberText();
    const QueuePrizeEnum type = Type();
    // Jackpots show their picture without a number. For the type `None`, the number and all
    // pictures are off.
    numberText->OwnerSceneObject().SetActive(type == QueuePrizeEnum::Credit || type == QueuePrizeEnum::FreeGame);
    const std::pair<const Ref<SceneObject>&, QueuePrizeEnum> looks[] = {{credit, QueuePrizeEnum::Credit},
                                                                        {freeGame, QueuePrizeEnum::FreeGame},
                                                                        {platinum, QueuePrizeEnum::Platinum},
                                                                        {gold, QueuePrizeEnum::Gold},
                                                                        {silver, QueuePrizeEnum::Silver}};
    for (const auto& [look, shows] : looks) look->SetActive(shows == type);
}

void QueuedPrizeView::PlaceAt(int place) {
    move.Kill();
    growth.Kill();
    OwnerSceneObject().SetLocalPosition(ownerQueue->PositionOf(place));
    OwnerSceneObject().SetScale(ownerQueue->ScaleOf(place));
}

void QueuedPrizeView::MoveTo(int place, Delegate<void()> onArrived) {
    // Ends the last move at once. Its `onArrived` is still called, as a view that enters the queue again gets its next prize there.
    growth.Kill(true);
    // The callback that has just run may have put the view at the last place. The new tweens are
    // created after it, so they start from there and `PlaceAt` can't kill them.
    move.Kill();
    move = Tween::Move(&OwnerSceneObject(), ownerQueue->PositionOf(place), MoveSeconds);
    growth = Tween::Scale(&OwnerSceneObject(), ownerQueue->ScaleOf(place), MoveSeconds).OnComplete(std::move(onArrived));
}

Routine QueuedPrizeView::FlyAway(Ref<SceneObject> sky, Vec2 holder, Vec2 target, Delegate<void()> arrived) {
    constexpr float FallSeconds = 0.3f, RestSeconds = 0.2f, FlightSeconds = 0.45f, LargeScale = 1.3f, SmallScale = 0.7f;
    const Ref<SceneObject> prizeObject = &OwnerSceneObject();
    prizeObject->SetParent(std::move(sky));
    // Both sizes are relative to the scale under the new parent: 0.8 grows to 1.04 during the fall
    // and shrinks to 0.56 at the target.
    const float scale = prizeObject->Scale().x;
    Tween::MoveWorld(prizeObject, holder, FallSeconds).Ease(Ease::InQuad);
    Tween::Scale(prizeObject, scale * LargeScale, FallSeconds);
    co_await Seconds{FallSeconds + RestSeconds};
    Tween::MoveWorld(prizeObject, target, FlightSeconds).Ease(Ease::InQuad);
    Tween::Scale(prizeObject, scale * SmallScale, FlightSeconds).Ease(Ease::InQuad);
    co_await Seconds{FlightSeconds};
    // Hidden but not destroyed, as the queue still lists this view and `Recycle` uses it again.
    prizeObject->SetActive(false);
    arrived();
}

// Turns this view, whose prize has left the front of the queue, into the queue's last prize, `next`.
void QueuedPrizeView::Recycle(Ptr<QueuePrizeVO> next) {
    const Ref<SceneObject> queue = &ownerQueue->OwnerSceneObject();
    // A won prize is still a child of the sky to which `FlyAway` moved it. One that wasn't won is
    // still in the queue and slides out from where it stands.
    if (OwnerSceneObject().Parent() != queue) OwnerSceneObject().SetParentAndResetTransform(queue);
    MoveTo(0, {this, [=, this] {
                   // The prize is replaced only on arrival at place 0, so the old one is shown
                   // until then.
                   prize = next;
                   PlaceAt(ownerQueue->LastPlace());
                   Enter();
               }});
}

void QueuedPrizeView::Enter() {
    OwnerSceneObject().SetActive(true);
    Display();
}

void PrizeQueueView::Populate(Ref<QueueMachineView> machine, int queue, const List<int>& map) {
    ownerMachine = std::move(machine);
    number = queue;
    // Destroys each prize by itself, as a won one may have been moved out of the queue's object.
    for (const auto& prize : prizes)
        if (prize) prize->Destroy();
    prizes.Clear();
    for (const int index : map) {
        const auto prize = ownerMachine->PrizeOf(index);
        // Unknown prizes leave no gap: if the second of three is unknown, the third stands at
        // place 2.
        if (!prize) continue;
        const auto view = prizeTemplate->Instantiate<QueuedPrizeView>(&OwnerSceneObject());
        prizes.Add(view);
        view->Populate(this, prize, prizes.Count());
    }
    Arrange();
}

void PrizeQueueView::Shift(const List<int>& map) {
    const auto next = map.IsEmpty() ? nullptr : ownerMachine->PrizeOf(map.Last());
    // Rebuilds the queue without animation if its length differs or the new last prize is unknown.
    // Past this check, `prizes` has at least one entry to take.
    if (!next || map.Count() != prizes.Count()) return Populate(ownerMachine, number, map);
    const auto leaving = prizes.TakeAt(0);
    // The former second prize now has the index 0 and moves to place 1.
    for (int i = 0; i < prizes.Count(); ++i) prizes[i]->MoveTo(i + 1);
    leaving->Recycle(next);
    // The list changes at once, so `Front` already gives the new front prize while the views are
    // still moving.
    prizes.Add(leaving);
    Arrange();
}

// Puts the prizes' scene objects in the order in which they are drawn: the front prize on top.
void PrizeQueueView::Arrange() {
    for (int i = 0; i < prizes.Count(); ++i) {
        // Each prize goes below the one before it, so three prizes end up in the sibling order 3,
        // 2, 1.
        prizes[i]->OwnerSceneObject().SetAsFirstSibling();
        prizes[i]->SetIsFront(i == 0);
    }
}

List<std::string> PrizeQueueView::Layout(const char* what) const {
    return Text::Split(ownerMachine->OwnSetting(std::string(ownerMachine->LayoutName()) + what), '&');
}

float PrizeQueueView::Layout(const char* what, int place) const {
    const List<std::string> values = Layout(what);
    // Entries count from place 0. Places past the end use the last entry: with "10&20&30", place 5
    // gives 30. Text that isn't a number gives 0.
    return Parse::Float(values[std::min(place, values.Count() - 1)]).value_or(0);
}

// Five entries cover the places 0 to 4, so the last place is 4, however many prizes the queue has.
int PrizeQueueView::LastPlace() const { return Layout("YValues").Count() - 1; }

Vec2 PrizeQueueView::PositionOf(int place) const {
    // Mirrors the outer queues: with a lean of 10, place 3 is at x = 30 in queue 2, at 0 in queue
    // 3 and at -30 in queue 4.
    const int side = number == Backend::FirstQueue ? 1 : number == Backend::FirstQueue + Backend::Queues - 1 ? -1 : 0;
    return {float(side * place) * ownerMachine->Lean(), Layout("YValues", place)};
}

float PrizeQueueView::ScaleOf(int place) const { return Layout("ScaleValues", place); }

}
