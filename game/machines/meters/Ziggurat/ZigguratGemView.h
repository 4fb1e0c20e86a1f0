#pragma once
#include "engine/animation/Animator.h"
#include "game/machines/kit/Flight.h"
#include "game/machines/kit/meter/Meter.h"

namespace Com::Velquor::Corvane::Ziggurat {

// The meter above a reel, with room for three gems. When it is full, the whole reel turns wild. In the base game, each spin with this wild
// reel then takes a gem away.
class ZigguratGemView : public BaseViewComponent {
public:
    static constexpr float FlightsApart = 0.2f;

    int Reel() const { return reel; }
    void ShowGems(int count);
    bool IsEmpty() const { return count.Shown() <= 0; }
    bool IsOneShort() const { return count.Shown() == sockets.Count() - 1; }
    // Highlights the last empty socket, and the reel on which the missing gem may land.
    void Beckon(bool isOn) { animator->SetBool("IsBeckoning", isOn); }
    // Plays the light that flows from the full meter down the reel.
    void PourLight() { animator->SetTrigger("Pour"); }
    // Removes a gem from the meter. Returns false if there was none left.
    bool LoseGem();
    // After `delay` seconds, lets gems fly here from these symbols. The meter shows `total` gems then.
    void Collect(const SymbolViews& symbols, float delay, int total, Delegate<void()> done);

protected:
    void OnComponentReady() override;

private:
    Counter count;

    int reel = 0;
    Ref<Animator> animator;
    Ref<Meter> gems;
    Ref<Flight> flight;
    List<Ref<SceneObject>> sockets, lostGems;
    // The place to which new gems fly.
    Ref<SceneObject> landing;
    Ptr<Template> burst;

    FIELDS(ZigguratGemView, BaseViewComponent, animator, reel, gems, flight, sockets, lostGems, landing, burst)
};

}
