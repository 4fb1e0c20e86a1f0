#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/logic/SlotPayResult.h"

namespace Com::Velquor {
class Animator;
class Label;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Shows large words over the reels. Then they fly to the win meter, before it counts. They say by how much wilds multiply a line's win,
// that the jackpot is won, that all windows have won, or something else that a machine chooses.
class CallOutView : public BaseViewComponent {
public:
    // The machine's CallOutView; null on most machines.
    static Ref<CallOutView> Of(const BaseSlotsMachineView& machine);

    // Shows words for a jackpot, for a line that pays many times its usual amount, or if all windows have won. Call this as the winning
    // symbols light up.
    void Show(const SlotPayResults& wins);
    // Shows the words after a moment in which the player can see the symbols that have won. Without `at`, they stand in the middle of all
    // reels.
    void TellAfterALook(const std::string& words, std::optional<Vec2> at = {});
    // Shows the words at once. They then fly to `to`, or without it to the win meter.
    void Tell(const std::string& words, Vec2 at, Ref<SceneObject> to = {});
    // Shows the words in the middle of all reels, then calls `goOn`. In a battle, whose clock doesn't stop for them, there are no words,
    // and `goOn` is called at once.
    void Tell(const std::string& words, Delegate<void()> goOn, Ref<SceneObject> to = {});
    bool IsTelling() const { return isTelling; }
    // Calls `goOn` when the words over the reels have flown to the win meter. If the next spin starts before, `goOn` is never called.
    void WhenTold(Delegate<void()> goOn) { onTold = std::move(goOn); }

protected:
    void OnComponentReady() override;

private:
    void OnUpdate() override;
    void OnArrived();
    void End();

    Ref<BaseSlotsMachineView> Machine() const;
    // By how much the win was multiplied, compared with what the pay table says.
    std::int64_t TimesOf(const SlotPayResult& win) const;

    // Where the words stand until they fly away.
    std::optional<Vec2> place;
    Running look;
    Sequence flight;
    bool isTelling = false;
    Delegate<void()> onTold;

    // Whether to show by how much wilds multiply a line's win. A factor below `least` isn't shown: it mostly comes from a single wild, on
    // which the player can read it.
    bool callsMultipliers = false;
    int least = 4;
    // Whether to announce a jackpot, on machines without an animation of their own for it.
    bool callsJackpots = false;
    Ref<SceneObject> sign;
    Ref<Label> timesText;
    // Shows the words when it gets the trigger "Show".
    Ref<Animator> animator;

    FIELDS(CallOutView, BaseViewComponent, callsMultipliers, least, callsJackpots, sign, timesText, animator)
};

}
