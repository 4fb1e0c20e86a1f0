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

// Calls words out over the reels and takes them to the win meter before that counts: how many times a line pays whose wilds multiply each
// other, that the jackpot has fallen, that each of many windows has won, or whatever a machine has to say.
class CallOutView : public BaseViewComponent {
public:
    // The machine's view of this kind; empty on most machines.
    static Ref<CallOutView> Of(const BaseSlotsMachineView& machine);

    // Call it as the winners light up.
    void Show(const SlotPayResults& wins);
    // Call it as the winners of a large prize light up: the words wait until its last symbol can be read. Without a place they stand over
    // the middle of all reels.
    void TellAfterALook(const std::string& words, std::optional<Vec2> at = {});
    // Calls out words for a prize that no symbols show. They fly `to` what counts the prize, if that isn't the win meter.
    void Tell(const std::string& words, Vec2 at, Ref<SceneObject> to = {});
    // Calls words out over the middle of all reels. In a battle nothing is called out, and `goOn` comes at once.
    void Tell(const std::string& words, Delegate<void()> goOn, Ref<SceneObject> to = {});
    bool IsTelling() const { return isTelling; }
    // Calls `goOn` once the words have been told, unless the next spin starts before.
    void WhenTold(Delegate<void()> goOn) { onTold = std::move(goOn); }

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    void OnUpdate() override;
    void OnArrived();
    void End();

    Ref<BaseSlotsMachineView> Machine() const;
    // How many times its line pays.
    std::int64_t TimesOf(const SlotPayResult& win) const;

    // Where the words are to stand while they are read.
    std::optional<Vec2> place;
    Tween look;
    Sequence flight;
    bool isTelling = false;
    Delegate<void()> onTold;

    // How many times a line pays, if that is the `least` or more: what a single wild does stands on its badge.
    bool callsMultipliers = false;
    int least = 4;
    // For jackpots that have no show of their own.
    bool callsJackpots = false;
    Ref<SceneObject> sign;
    Ref<Label> timesText;
    // Gets the trigger "Show".
    Ref<Animator> animator;

    FIELDS(CallOutView, BaseViewComponent, callsMultipliers, least, callsJackpots, sign, timesText, animator)
};

}
