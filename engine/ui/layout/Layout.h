#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {

// Works out sizes and places before a frame is drawn, and only where something has changed.
namespace Layout {

// Works out all sizes and places now, so that the caller can read them.
void RebuildAll();
// Works out the sizes and places of one object and its descendants.
void Rebuild(const SceneObject& object);
// Lays the object out again before the next picture. Call it for a change that the layout can't see, such as a child that code has moved.
void MarkForRebuild(const SceneObject& object);

}

// A component that sizes or places objects. It takes part in the layout while it is enabled.
class LayoutController : public Component {
public:
    void SetDirty();

protected:
    virtual void Apply() = 0;
    // Whether the sizes that this layout has last measured are out of date. Asked in every frame in which anything moves, so it must be
    // cheap.
    virtual bool IsStale() = 0;

    void OnEnable() override;
    void OnDisable() override;
    void OnRectSizeChanged() override { SetDirty(); }

private:
    friend class LayoutSystem;
    bool isDirty = false;

    FIELDS(LayoutController, Component)
};

}
