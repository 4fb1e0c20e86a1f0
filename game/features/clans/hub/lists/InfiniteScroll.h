#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class ScrollView;
class Template;
}

namespace Com::Velquor::Corvane {

// A list of rows of the same height. It has only as many views as fit on the screen, however many items there are: a view that is scrolled
// out at one end is filled with another item and moved to the other end.
class InfiniteScroll : public BaseViewComponent {
public:
    using OnFill = Delegate<void(int index, Ref<SceneObject> view)>;
    // `position` is the index of the first item that has a view now.
    using OnPositionChanged = Delegate<void(int position)>;

    void Populate(OnFill fill, OnPositionChanged positionChanged, int itemCount);
    // Replaces all items, and scrolls back to the top.
    void InitData(int itemCount);
    void AppendData(int length);
    float HeightAtPosition(int position) const;
    // The views that currently show an item.
    List<Ref<SceneObject>> Views() const;

protected:
    void OnLateUpdate() override;

private:
    struct Pooled {
        Ref<SceneObject> view;
        int index = -1; // index of the item that the view shows
    };

    int PoolSize() const;
    int Position() const;
    void Arrange();

    OnFill onFill;
    OnPositionChanged onPositionChanged;
    List<Pooled> pool; // the item at `index` is shown by the view at `index % pool.Count()`
    int count = 0, previousPosition = 0;

    Ref<ScrollView> scrollView;
    Ptr<Template> itemTemplate; // its anchors and its pivot must be at the top, as rows are placed by their distance from there
    float spacing = 0;

    FIELDS(InfiniteScroll, BaseViewComponent, scrollView, itemTemplate, spacing)
};

}
