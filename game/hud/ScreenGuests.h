#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enlisted.h"
#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A feature's way onto the lobby, its bottom bar, a top bar or a machine's screen, as a static object in its own file. `join` runs each
// time a `Host` has been filled, and adds the feature's view if it wants one there:
//     const GuestOf<HomeBottomBarView> button(50, [](HomeBottomBarView& bar) {
//         bar.Guests().Add<BonusButton>("BonusButton", bar.Events());
//     });
// Guests join in the order of their places, so a button with a lower one stands further left, or higher.
template <class Host> class GuestOf : public Enlisted<GuestOf<Host>> {
public:
    explicit GuestOf(void (*join)(Host&)) : GuestOf(0, join) {}
    GuestOf(int place, void (*join)(Host&)) : place(place), join(join) {}

    // A guest that throws is logged; the screen goes on without it.
    static void JoinAll(Host& host) {
        List<const GuestOf*> guests = GuestOf::All();
        guests.Sort([](const GuestOf* a, const GuestOf* b) { return a->place < b->place; });
        for (const GuestOf* guest : guests) Guarded([&] { guest->join(host); });
    }

private:
    int place;
    void (*join)(Host&);
};

// What a guest's view hears of its host, if it derives from this too.
class IScreenGuest {
public:
    virtual ~IScreenGuest() = default;

    // The lobby calls these when a game covers it, and when it is back.
    virtual void Suspend() {}
    virtual void Resume() {}
    // The lobby's bottom bar calls this: off while a window covers the place where text would float up.
    virtual void ToggleFloatingText(bool /*isOn*/) {}
    // A machine calls this: off while it plays, when nothing may lead away from it.
    virtual void ToggleCriticalContent(bool /*isOn*/) {}
    // A machine asks this after a spin's wins. True holds the machine until `done` is called; the guests behind this one are not asked
    // then.
    virtual bool ShowSpinResult(const Delegate<void()>& /*done*/) { return false; }
};

// The features' views on one host, which passes its calls on to them.
class ScreenGuests final : public IScreenGuest {
public:
    // Makes a view of a template that is loaded. The view ends with its parent.
    template <class View> Ref<View> Add(const std::string& assetId, const Ref<SceneObject>& parent) {
        return Adopt(Instantiate(assetId, parent).Get<View>());
    }
    // Takes a view that the feature has made itself.
    template <class View> Ref<View> Adopt(const Ref<View>& view) {
        if (const auto guest = Cast<IScreenGuest>(view)) views.Add(guest);
        return view;
    }

    // All views that derive from `Guest`.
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
