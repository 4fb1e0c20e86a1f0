#pragma once
#include "engine/core/Geometry.h"
#include "engine/ui/layout/Layout.h"

namespace Com::Velquor {

ENUM(Alignment, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

// The room kept free inside a rectangle. In JSON one number, [x, y] or [left, bottom, right, top].
struct Padding {
    Vec2 min, max;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;
};

// Places the active children of its object in sibling order, anchored to its top left corner. Their scales don't count.
class LayoutGroup : public LayoutController {
public:
    // The size that holds the children and the padding.
    Vec2 PreferredSize();

protected:
    // A child with the size it asks for and its shares of spare room.
    struct Item {
        SceneObject* object;
        Vec2 size, flexible;
        Vec2 place; // from the top left corner inside the padding to the item's own top left corner; y counts downwards
    };

    virtual Vec2 Measure(List<Item>& items) const = 0;
    // Gives the items their places, and may change their sizes.
    virtual void Arrange(List<Item>& items, Vec2 room) const = 0;
    // Which part of the free space lies left of the children (x) and above them (y), from 0 to 1.
    Vec2 SpareShare() const { return {float(int(align) % 3) / 2, float(int(align) / 3) / 2}; }
    Vec2 Room() const;

    void OnChildrenChanged() override { SetDirty(); }

private:
    void Gather();
    void Apply() override;
    bool IsStale() override;

    List<Item> gathered;
    List<Vec2> childSizes;

    Padding padding;
    Alignment align = Alignment::Center;

    FIELDS(LayoutGroup, LayoutController, padding, align)
};

// Children in one line. They keep their sizes unless a layout element or `expand…` says otherwise.
class LinearLayout : public LayoutGroup {
public:
    float Spacing() const { return spacing; }
    void SetSpacing(float value) { spacing = value, SetDirty(); }

protected:
    explicit LinearLayout(int axis) : axis(axis) {}

private:
    Vec2 Measure(List<Item>& items) const override;
    void Arrange(List<Item>& items, Vec2 room) const override;

    int axis;

    float spacing = 0;
    bool expandWidth = false, expandHeight = false, reverse = false;

    FIELDS(LinearLayout, LayoutGroup, spacing, expandWidth, expandHeight, reverse)
};

class HorizontalLayout : public LinearLayout {
public:
    HorizontalLayout() : LinearLayout(0) {}

    FIELDS(HorizontalLayout, LinearLayout)
};

class VerticalLayout : public LinearLayout {
public:
    VerticalLayout() : LinearLayout(1) {}

    FIELDS(VerticalLayout, LinearLayout)
};

// Children in cells of one size, row by row or, when the number of rows is given, column by column.
class GridLayout : public LayoutGroup {
public:
    Vec2 Spacing() const { return spacing; }

private:
    // How many cells a row has, or a column if columns are filled first.
    int LineLength() const;
    Vec2 Measure(List<Item>& items) const override;
    void Arrange(List<Item>& items, Vec2 room) const override;

    Vec2 cellSize{100, 100}, spacing;
    int columns = 0, rows = 0;

    FIELDS(GridLayout, LayoutGroup, cellSize, spacing, columns, rows)
};

}
