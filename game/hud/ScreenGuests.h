#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enlisted.h"
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Lets a feature add a view to the lobby, its bottom bar, a top bar or a machine's screen. Declare it as a static object in the feature's
// own file. `join` is called each time a `Host` has been filled, and adds the view if the feature wants one there:
//     const GuestOf<HomeBottomBarView> button(50, [](HomeBottomBarView& bar) {
//         bar.Guests().Add<BonusButton>("BonusButton", bar.Events());
//     });
// Guests are added in the order of `place`, so a button with a lower one stands further left, or higher.
template <class Host> class GuestOf : public Enlisted<GuestOf<Host>> {
public:
    explicit GuestOf(void (*join)(Host&)) : GuestOf(0, join) {}
    GuestOf(int place, void (*join)(Host&)) : place(place), join(join) {}

    // Lets all guests add their views to the screen `host`, one after the other. If one throws, the error is logged, and the others follow
    // all the same.
    static void JoinAll(Host& host) {
        List<const GuestOf*> guests = GuestOf::All();
        guests.Sort([](const GuestOf* a, const GuestOf* b) { return a->place < b->place; });
        for (const GuestOf* guest : guests) Guarded([&] { guest->join(host); });
    }

private:
    int place;
    void (*join)(Host&);
};

// The base of a view that a feature adds to a screen, if the view must know what happens there.
class IScreenGuest {
public:
    virtual ~IScreenGuest() = default;

    // Called by the lobby: `Suspend` when a game begins, and `Resume` when the player is back.
    virtual void Suspend() {}
    virtual void Resume() {}
    // Called by the lobby's bottom bar. `isOn` is false while a window covers the place where text would float up.
    virtual void ToggleFloatingText(bool /*isOn*/) {}
    // Called by a machine. `isOn` is false during a spin or a feature, when the player must not leave the machine.
    virtual void ToggleCriticalContent(bool /*isOn*/) {}
    // Called by a machine after it has shown a spin's wins. Return true to stop the machine until `done` is called. The guests after this
    // one aren't asked then.
    virtual bool ShowSpinResult(const Delegate<void()>& /*done*/) { return false; }
};

// The views that features have added to one screen or bar, such as the lobby or a machine. Each call is passed on to all of them.
class ScreenGuests final : public IScreenGuest {
public:
    // Makes a view from a loaded template. It is destroyed with its parent.
    template <class View> Ref<View> Add(const std::string& assetId, const Ref<SceneObject>& parent) {
        return Adopt(Instantiate(assetId, parent).Get<View>());
    }
    // Adds a view that the feature has made itself.
    template <class View> Ref<View> Adopt(const Ref<View>& view) {
        if (const auto guest = Cast<IScreenGuest>(view)) views.Add(guest);
        return view;
    }

    template <class Guest> List<Ref<Guest>> All() const {
        return Present().Select([](const auto& view) { return Cast<Guest>(view); }).Where([](const auto& guest) { return bool(guest); });
    }

    void Suspend() override;
    void Resume() override;
    void ToggleFloatingText(bool isOn) override;
    void ToggleCriticalContent(bool isOn) override;
    bool ShowSpinResult(const Delegate<void()>& done) override;

private:
    static SceneObject& Instantiate(const std::string& assetId, const Ref<SceneObject>& parent);
    List<Ref<IScreenGuest>> Present() const;

    List<Ref<IScreenGuest>> views;
};

}
