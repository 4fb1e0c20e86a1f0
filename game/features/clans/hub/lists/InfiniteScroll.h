#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class ScrollView;
class Template;
}

namespace Com::Velquor::Corvane {

// A list of rows of one height that keeps only a screenful of views, however many items it has. A view that scrolls out at one end is
// filled anew and put at the other.
class InfiniteScroll : public BaseViewComponent {
public:
    using OnFill = Delegate<void(int index, Ref<SceneObject> view)>;
    // `position` is the index of the first item that has a view.
    using OnPositionChanged = Delegate<void(int position)>;

    void Populate(OnFill fill, OnPositionChanged positionChanged, int itemCount);
    // Other items altogether: back to the top.
    void InitData(int itemCount);
    void AppendData(int length);
    float HeightAtPosition(int position) const;
    // The views that show an item.
    List<Ref<SceneObject>> Views() const;

protected:
    void OnLateUpdate() override;

private:
    struct Pooled {
        Ref<SceneObject> view;
        int index = -1; // of its item
    };

    int PoolSize() const;
    int Position() const;
    void Arrange();

    OnFill onFill;
    OnPositionChanged onPositionChanged;
    List<Pooled> pool; // an item has the view at its index, modulo their number
    int count = 0, previousPosition = 0;

    Ref<ScrollView> scrollView;
    Ptr<Template> itemTemplate; // anchored to the top, with its pivot there
    float spacing = 0;

    FIELDS(InfiniteScroll, BaseViewComponent, scrollView, itemTemplate, spacing)
};

}
