#pragma once
#include "engine/animation/Animator.h"
#include "game/machines/kit/Flight.h"
#include "game/machines/kit/meter/Meter.h"

namespace Com::Velquor::Corvane::Ziggurat {

// The three gems above a reel. They make it a wild column, and leave one by one while it stands.
class ZigguratGemView : public BaseViewComponent {
public:
    static constexpr float FlightsApart = 0.2f;

    int Reel() const { return reel; }
    void ShowGems(int count);
    bool IsEmpty() const { return count.Shown() <= 0; }
    bool IsOneShort() const { return count.Shown() == sockets.Count() - 1; }
    // The last socket asks for its gem, and lights up the reel that may bring it.
    void Beckon(bool isOn) { animator->SetBool("IsBeckoning", isOn); }
    // Pours light from the full meter down the reel, whose column it raises.
    void PourLight() { animator->SetTrigger("Pour"); }
    // False when there is none left to lose.
    bool LoseGem();
    // Takes gems from these symbols, `delay` seconds from now.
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
    // Where the flight ends: at the last of the new gems.
    Ref<SceneObject> landing;
    Ptr<Template> burst;

    FIELDS(ZigguratGemView, BaseViewComponent, animator, reel, gems, flight, sockets, lostGems, landing, burst)
};

}
