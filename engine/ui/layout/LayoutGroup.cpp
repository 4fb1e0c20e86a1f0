/*
 * Measures and places an object's active children in a line or a grid. Gather collects them with
 * the sizes they ask for, Measure works out the size of the whole block, and Arrange gives each
 * item its size and place. PreferredSize stops after measuring, so that a size fitter can use it,
 * while Apply goes on to write the results to the children and records their sizes for IsStale.
 */
#include "engine/ui/layout/LayoutGroup.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/SizeFitter.h"

namespace Com::Velquor {

COMPONENT(HorizontalLayout)
COMPONENT(VerticalLayout)
COMPONENT(GridLayout)

void Padding::ReadJson(const JsonValue& json) {
    if (json.IsArray() && json.Count() == 4) {
        *this = {{json[0].AsFloat(), json[1].AsFloat()}, {json[2].AsFloat(), json[3].AsFloat()}};
    } else {
        min.ReadJson(json);
        max = min;
    }
}

JsonValue Padding::ToJsonValue() const { return JsonValue::Array({min.x, min.y, max.x, max.y}); }

Vec2 LayoutGroup::Room() const { return OwnerSceneObject().Size() - padding.min - padding.max; }

Vec2 LayoutGroup::PreferredSize() {
    Gather();
    return Measure(gathered) + padding.min + padding.max;
}

void LayoutGroup::Gather() {
    gathered.Clear();
    for (SceneObject* child : OwnerSceneObject().Children()) {
        if (!child->IsActive()) continue;
        Item item{child, child->Size()};
        if (const Ref<LayoutElement> element = child->Get<LayoutElement>(); element && element->IsEnabled()) {
            if (element->IgnoresLayout()) continue;
            item.flexible = element->Flexible();
            const Vec2 preferred{element->PreferredWidth(), element->PreferredHeight()};
            // A flexible child without a preferred length starts from 0, not from its present
            // size, which may already contain the share it got last time.
            for (int axis : {0, 1})
                if (preferred[axis] >= 0 || item.flexible[axis] > 0) item.size[axis] = std::max(0.0f, preferred[axis]);
        }
        gathered.Add(item);
    }
}

void LayoutGroup::Apply() {
    Gather();
    // Takes the items out of `gathered` while it places them. A child that gets its new size may ask for the size of this group, which
    // fills `gathered` again.
    List<Item> items = std::move(gathered);
    Arrange(items, Room());
    for (const Item& item : items) {
        const Vec2 pivot = item.object->Pivot();
        item.object->SetAnchors({0, 1}, {0, 1});
        item.object->SetSizeDelta(item.size);
        // Anchored y counts upwards from the parent's top edge, hence the minus. With 10 of
        // padding above, a place of 20, a height of 40 and a centred pivot, y is -50.
        item.object->SetAnchoredPosition(
            {padding.min.x + item.place.x + item.size.x * pivot.x, -(padding.max.y + item.place.y + item.size.y * (1 - pivot.y))});
    }
    gathered = std::move(items);

    childSizes.Clear();
    // Includes inactive and ignored children, because IsStale compares the list with all children.
    for (const SceneObject* child : OwnerSceneObject().Children()) childSizes.Add(child->Size());
    // The children may now need another size. If the fitter then resizes this object,
    // OnRectSizeChanged marks the group for another pass.
    if (const Ref<SizeFitter> fitter = OwnerSceneObject().Get<SizeFitter>()) fitter->SetDirty();
}

bool LayoutGroup::IsStale() {
    return !std::ranges::equal(OwnerSceneObject().Children(), childSizes, {}, [](const SceneObject* child) { return child->Size(); });
}

Vec2 LinearLayout::Measure(List<Item>& items) const {
    Vec2 size;
    for (const Item& item : items) {
        size[axis] += item.size[axis];
        size[1 - axis] = std::max(size[1 - axis], item.size[1 - axis]);
    }
    size[axis] += spacing * float(std::max(0, items.Count() - 1));
    return size;
}

void LinearLayout::Arrange(List<Item>& items, Vec2 room) const {
    const int across = 1 - axis;
    const bool expands[] = {expandWidth, expandHeight};
    if (reverse) items.Reverse();

    float shares = 0;
    for (Item& item : items) {
        // Starting from 0 with a share of 1 makes such children equally long: a room of 320 with a
        // spacing of 10 gives three of them 100 each.
        if (expands[axis] && item.flexible[axis] <= 0) item.flexible[axis] = 1, item.size[axis] = 0;
        shares += item.flexible[axis];
    }
    const float spare = room[axis] - Measure(items)[axis];
    const bool sharesOut = shares > 0 && spare > 0;

    // The spare room can be negative. Centred children that need 400 in a room of 300 start at -50
    // and stick out equally on both sides.
    float along = sharesOut ? 0 : spare * SpareShare()[axis];
    for (Item& item : items) {
        if (sharesOut) item.size[axis] += spare * item.flexible[axis] / shares;
        if (expands[across] || item.flexible[across] > 0) item.size[across] = room[across];
        item.place[axis] = along;
        item.place[across] = (room[across] - item.size[across]) * SpareShare()[across];
        along += item.size[axis] + spacing;
    }
}

int GridLayout::LineLength() const {
    if (rows > 0 || columns > 0) return rows > 0 ? rows : columns;
    // The last cell needs no spacing after it, so one spacing is added to the room: 320 holds
    // three cells of 100 with gaps of 10. The small extra absorbs rounding, and the lower limit of
    // 1 keeps callers from dividing by 0.
    return int(std::clamp((Room().x + spacing.x + 0.01f) / std::max(1.0f, cellSize.x + spacing.x), 1.0f, 1e6f));
}

Vec2 GridLayout::Measure(List<Item>& items) const {
    if (items.IsEmpty()) return {};
    // The number of lines is rounded up: 7 items in lines of 3 make 3 lines.
    const int length = std::min(LineLength(), items.Count()), lines = (items.Count() + length - 1) / length;
    const Vec2 cells = rows > 0 ? Vec2{float(lines), float(length)} : Vec2{float(length), float(lines)};
    return cells * (cellSize + spacing) - spacing;
}

void GridLayout::Arrange(List<Item>& items, Vec2 room) const {
    const Vec2 corner = (room - Measure(items)) * SpareShare();
    const int length = LineLength();
    for (int i = 0; i < items.Count(); ++i) {
        const float line = float(i / length), inLine = float(i % length);
        items[i].size = cellSize;
        // With 2 rows, the item at index 5 lands in column 2, row 1, both counted from 0.
        items[i].place = corner + (rows > 0 ? Vec2{line, inLine} : Vec2{inLine, line}) * (cellSize + spacing);
    }
}

}
