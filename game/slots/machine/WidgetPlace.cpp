#include "game/slots/machine/WidgetPlace.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/RectMask.h"
#include "game/notifications/GivesWayToToasts.h"
#include "game/slots/machine/ReelWindow.h"

namespace Com::Velquor::Corvane {

namespace {

// Something on the screen that a widget should cover as little as possible. `weight` says how bad it is to cover a unit of its area. With
// `givesWay`, it disappears as soon as any of it is covered, so its whole area counts.
struct Obstacle {
    float CostUnder(const Rect& widget) const {
        const Rect covered = rect.Intersection(widget);
        if (covered.IsEmpty()) return 0;
        const Vec2 lost = givesWay ? rect.Size() : covered.Size();
        return lost.x * lost.y * weight;
    }

    Rect rect;
    float weight;
    bool givesWay = false;
};

constexpr float Forbidden = 1000, HangingTextWeight = 100, NumberWeight = 50, TextWeight = 12, PictureWeight = 3, GivingWayWeight = 1.5f,
                FigureWeight = 0.4f;
constexpr float Half = 0.5f, EdgeMargin = 14, FrameWidth = 36, SearchStep = 8;
constexpr float BarRim = 8; // a widget must stay this far below the top bar, which would cover its edge
// Canvases with this sorting order or a higher one hold messages, choices and popups. These don't count as obstacles, as they close again.
constexpr int PassingOrder = 200;

Rect RectIn(const SceneObject& space, const SceneObject& object) {
    const std::array<Vec2, 4> corners = object.WorldCorners();
    Rect rect{space.WorldToLocal(corners[0]), space.WorldToLocal(corners[0])};
    for (const Vec2 corner : corners) rect = rect.Including(space.WorldToLocal(corner));
    return rect;
}

// How bad it is if the widget covers a part of the label. Numbers count more than words, as half a number is worse than half a word.
float WeightOf(Label& label) { return label.Text().find_first_of("0123456789") == std::string::npos ? TextWeight : NumberWeight; }

// Adds to `found` all parts of `object` that the widget shouldn't cover, with a weight for how bad that would be. Light effects don't
// count, and neither does what a mask hides.
void FindObstacles(const SceneObject& object, const SceneObject& widget, bool isPassing, Rect view, List<Obstacle>& found,
                   bool isOfTopBar = false) {
    const bool isButton = object.Get<Button>() || object.Get<MouseDownButton>();
    const bool givesWay = !isButton && object.Get<GivesWayToToasts>();
    if (!object.IsActive() || &object == &widget || (isPassing && givesWay)) return;
    if (const auto canvas = object.Get<Canvas>(); canvas && canvas->OverridesSorting() && canvas->SortingOrder() >= PassingOrder) return;
    const Rect rect = RectIn(*widget.Parent(), object).Intersection(view);
    if (object.Get<RectMask>()) view = rect;
    const auto label = object.Get<Label>();
    if (givesWay) return void(found.Add({rect, GivingWayWeight, true}));
    if (object.Get<ReelWindow>()) {
        const Vec2 frame{FrameWidth, FrameWidth};
        found.Add({rect, Forbidden});
        found.Add({{rect.min - frame, rect.max + frame}, PictureWeight});
    } else if (object.Name() == "hero") return void(found.Add({rect, FigureWeight}));
    else if (object.Name() == "standardBarTransform") {
        found.Add({{rect.min - Vec2{0, BarRim}, rect.max}, Forbidden});
        isOfTopBar = true;
    } else if (isButton) found.Add({rect, Forbidden});
    else if (label && !label->Text().empty()) found.Add({rect, isPassing ? Forbidden : isOfTopBar ? HangingTextWeight : WeightOf(*label)});
    else if (const auto image = object.Get<Image>(); image && !image->IsAdditive()) found.Add({rect, PictureWeight});
    for (const SceneObject* child : object.Children()) FindObstacles(*child, widget, isPassing, view, found, isOfTopBar);
}

// Rates how bad it is to show the widget smaller than usual, or in another of the sizes that it offers. Half the scale is by far the worst,
// as the widget can hardly be read then.
float CostOfShape(Vec2 usualSize, Vec2 size, float scale) {
    const float smallness = scale > Half ? 1 - scale * scale : 5;
    return (smallness + (size == usualSize ? 0 : 0.6f)) * usualSize.x * usualSize.y * PictureWeight;
}

List<Obstacle> ObstaclesOn(const SceneObject& screen, const SceneObject& widget, bool isPassing = false) {
    List<Obstacle> found;
    constexpr float Far = 1e6f;
    FindObstacles(screen, widget, isPassing, {{-Far, -Far}, {Far, Far}}, found);
    return found;
}

// Returns what the widget shouldn't cover, without things that fill nearly the whole parent, such as a sky. The widget would cover those at
// every place, so they don't help to choose one.
List<Obstacle> UnevenObstaclesOn(const SceneObject& screen, const SceneObject& widget, bool isPassing = false) {
    const Vec2 most = widget.Parent()->LocalRect().Size() * 0.9f;
    List<Obstacle> found = ObstaclesOn(screen, widget, isPassing);
    found.RemoveAll([&](const Obstacle& each) { return each.rect.Width() >= most.x && each.rect.Height() >= most.y; });
    return found;
}

float CostOfCovering(const Rect& rect, const List<Obstacle>& obstacles) {
    float cost = 0;
    for (const Obstacle& obstacle : obstacles) cost += obstacle.CostUnder(rect);
    return cost;
}

// Finds the place and the size that cost the widget least. Each thing that it covers costs by its weight. A smaller or reshaped widget
// costs extra, and so does, a little, the distance from the y position `height`.
WidgetPlace CheapestPlace(const SceneObject& widget, const List<Vec2>& sizes, const List<Obstacle>& obstacles, float height) {
    const Rect room = widget.Parent()->LocalRect();
    WidgetPlace best;
    float leastCost = std::numeric_limits<float>::max();
    const auto tryColumn = [&](Vec2 size, float scale, float x) {
        const Vec2 half = size * scale / 2;
        for (float y = room.min.y + half.y; y <= room.max.y - half.y; y += SearchStep) {
            const Vec2 centre{room.Center().x + x, y};
            const float cost =
                CostOfShape(sizes.First(), size, scale) + CostOfCovering({centre - half, centre + half}, obstacles) + std::abs(y - height);
            if (cost < leastCost) {
                leastCost = cost;
                best = {size, centre, scale};
            }
        }
    };
    for (const Vec2 size : sizes)
        for (const float scale : {1.0f, 0.85f, 0.7f, Half}) {
            const float width = size.x * scale;
            const bool isStrip = width > room.Width() / 2;
            const float reach = isStrip ? 0 : (room.Width() - width) / 2 - EdgeMargin;
            for (const float side : {-1.0f, 1.0f}) tryColumn(size, scale, side * reach);
        }
    return best;
}

}

void WidgetPlace::Give(SceneObject& widget) const {
    widget.SetSize(size);
    widget.SetScale(scale);
    widget.SetLocalPosition(centre);
}

WidgetPlace PlaceThatHidesLeast(const SceneObject& widget, const List<Vec2>& sizes, const SceneObject& screen) {
    return CheapestPlace(widget, sizes, UnevenObstaclesOn(screen, widget), widget.Parent()->LocalRect().Center().y);
}

WidgetPlace PlaceForToast(const SceneObject& toast, const SceneObject& screen) {
    return CheapestPlace(toast, {toast.Size()}, UnevenObstaclesOn(screen, toast, true), toast.Parent()->LocalRect().max.y);
}

float WayOffButtons(const SceneObject& handle, const SceneObject& screen) {
    const SceneObject& parent = *handle.Parent();
    const Rect own = RectIn(parent, handle), room = parent.LocalRect();
    const List<Obstacle> forbidden = ObstaclesOn(screen, handle).Where([](const Obstacle& each) { return each.weight == Forbidden; });
    for (float way = 0; way < room.Height(); way += SearchStep)
        for (const Vec2 shift : {Vec2{0, way}, Vec2{0, -way}}) {
            const Rect there{own.min + shift, own.max + shift};
            const bool isInRoom = there.min.y >= room.min.y && there.max.y <= room.max.y;
            if (isInRoom && !forbidden.Any([&](const Obstacle& each) { return each.rect.Overlaps(there); })) return shift.y;
        }
    return 0;
}

bool LiesOnReels(const SceneObject& widget, const SceneObject& screen) {
    constexpr float Rim = 0.1f;
    const SceneObject& space = *widget.Parent();
    const Rect rect = RectIn(space, widget);
    const Vec2 rim = rect.Size() * Rim;
    return screen.GetAllInChildren<ReelWindow>().Any([&](const Ref<ReelWindow>& window) {
        return Rect{rect.min + rim, rect.max - rim}.Overlaps(RectIn(space, window->OwnerSceneObject()));
    });
}

}
