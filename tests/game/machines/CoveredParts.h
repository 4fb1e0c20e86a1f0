#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/notifications/News.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/celebration/BaseWinMessageView.h"
#include "game/slots/machine/ReelWindow.h"
#include "tests/support/Play.h"

// Some things have the same place on every machine: the spin button, the banner of a good win, the hint at what a new bet can drop, the tab
// of a mini tournament and the counter of free spins. They must not cover the machine's own parts. One check is enough for screens of all
// sizes, as the picture keeps its shape.
namespace Com::Velquor::Corvane::CoveredParts {

// The width of a reel's margins, which hold no symbol and may be covered.
constexpr float Rim = 0.1f;

// The spin button stands in a round housing, which reaches this far beyond the edge of the button.
constexpr float HousingRim = 0.35f;

// Messages have this sorting order or a higher one. They may cover anything, as they disappear again.
constexpr int OrderOfMessages = 200;

inline bool IsOnMachine(const SceneObject& object) {
    const auto group = object.Get<CanvasGroup>();
    const auto canvas = object.Get<Canvas>();
    const bool isFaded = group && group->Alpha() < 0.1f,
               isMessage = canvas && canvas->OverridesSorting() && canvas->SortingOrder() >= OrderOfMessages;
    return !isFaded && !isMessage && (!object.Parent() || IsOnMachine(*object.Parent()));
}

// The upper half of a figure that reacts to the player's wins. Its feet may be covered.
inline std::optional<Rect> FaceOf(Animator& figure) {
    if (!figure.HasParameter("NearMiss")) return {};
    const Rect whole = PlaceOf(figure.OwnerSceneObject());
    return Rect{{whole.min.x, whole.Center().y}, whole.max};
}

// Returns a line for each part of the `screen` that the thing at `place` covers. `cover` is the name of this thing. If it is itself an
// object of the screen, pass it as `itself`, so that it isn't reported.
inline std::string Below(const Rect& place, std::string_view cover, const SceneObject& screen, const SceneObject* itself = nullptr) {
    std::string lines;
    const auto look = [&](const SceneObject& object, const Rect& part, std::string_view what) {
        const Rect covered = part.Intersection(place);
        if (covered.IsEmpty() || !IsOnMachine(object) || (itself && object.IsInside(*itself)) || object.GetInParent<GivesWayToNews>())
            return;
        lines += Format("{0} covers {1}, {2} ({3} x {4})\n", cover, what, object.Path(), int(covered.Width() * 100),
                        int(covered.Height() * 100));
    };
    for (const auto& reel : screen.GetAllInChildren<BaseReelView>()) {
        const Rect cells = PlaceOf(reel->OwnerSceneObject());
        look(reel->OwnerSceneObject(), {cells.min + Vec2{Rim, Rim}, cells.max - Vec2{Rim, Rim}}, "symbols");
    }
    // Checks all texts except those on a wheel, which only pass by as it turns.
    for (const auto& label : screen.GetAllInChildren<Label>())
        if (const SceneObject& owner = label->OwnerSceneObject();
            !label->Text().empty() && !owner.GetInParent<BaseReelView>() && !owner.GetInParent<Wheel>())
            look(label->OwnerSceneObject(), PlaceOf(label->OwnerSceneObject()), "\"" + label->Text() + "\"");
    for (const auto& figure : screen.GetAllInChildren<Animator>())
        if (const auto face = FaceOf(*figure)) look(figure->OwnerSceneObject(), *face, "a face");
    // A feature's counter may cover buttons that can't be used during the feature.
    for (const auto& button : screen.GetAllInChildren<Button>())
        if (!itself || button->CanBeUsed()) look(button->OwnerSceneObject(), PlaceOf(button->OwnerSceneObject()), "a button");
    return lines;
}

// Returns a line for each button that covers a part of the reels. None may, as it could hide the symbol that wins.
inline std::string OnReels(const BaseSlotsMachineView& machine) {
    const Ref<Selectable> spinButton = machine.SpinButton();
    const Rect spin = PlaceOf(spinButton->OwnerSceneObject());
    std::string lines;
    for (const auto& reel : machine.Reels()) {
        const SceneObject& object = reel->OwnerSceneObject();
        const Rect place = PlaceOf(object), symbols{place.min + Vec2{Rim, Rim}, place.max - Vec2{Rim, Rim}};
        const Vec2 centre = spin.Center(),
                   nearest{std::clamp(centre.x, symbols.min.x, symbols.max.x), std::clamp(centre.y, symbols.min.y, symbols.max.y)};
        if (const float hidden = spin.Width() / 2 + HousingRim - (centre - nearest).Length(); hidden > 0)
            lines += Format("the spin button covers {0} ({1})\n", object.Path(), int(hidden * 100));
        for (const auto& control : machine.OwnerSceneObject().GetAllInChildren<Selectable>())
            if (const SceneObject& owner = control->OwnerSceneObject();
                control != spinButton && IsOnMachine(owner) && !symbols.Intersection(PlaceOf(owner)).IsEmpty())
                lines += Format("{0} covers {1}\n", owner.Path(), object.Path());
    }
    return lines;
}

inline std::string On(const BaseSlotsMachineView& machine) {
    const SceneObject& screen = machine.OwnerSceneObject();
    const BottomBarView& bar = *machine.BottomBarView();
    // The banner with a win is at half its size until it appears, so this measures it at its full size.
    const SceneObject& banner = *machine.WinMessageView()->OwnerSceneObject().Find("fader");
    const Vec2 reach = banner.Size() / 2 / banner.Scale().x;
    std::string lines = OnReels(machine) + Below({banner.LocalToWorld(-reach), banner.LocalToWorld(reach)}, "the banner of a win", screen) +
                        Below(PlaceOf(*bar.TournamentTab()), "the tournament's tab", screen);
    // In a feature the bet is fixed, and this hint never appears.
    if (machine.IsInStandardGame())
        lines += Below(PlaceOf(*bar.OwnerSceneObject().Find("economyItemTooltip")), "the hint at what a bet can drop", screen);
    if (const auto counter = bar.FreeGamesContainer(); counter->IsActive())
        lines += Below(PlaceOf(*counter), "the counter of free spins", screen, &*counter);
    return lines;
}

}
