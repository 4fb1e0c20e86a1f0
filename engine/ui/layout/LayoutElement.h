#pragma once
#include "engine/core/Geometry.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// The size that a child wants from the layout group that places it. If a preferred length is negative, the child keeps its own.
class LayoutElement : public Component {
public:
    float PreferredWidth() const { return preferredWidth; }
    float PreferredHeight() const { return preferredHeight; }
    void SetPreferredWidth(float width) { Change(preferredWidth, width); }
    // How much of the free space the child gets, in relation to the other children.
    Vec2 Flexible() const { return {flexibleWidth, flexibleHeight}; }
    bool IgnoresLayout() const { return ignoreLayout; }

protected:
    void OnEnable() override { TellGroup(); }
    void OnDisable() override { TellGroup(); }

private:
    template <class T> void Change(T& field, T value) {
        if (std::exchange(field, value) != value) TellGroup();
    }
    void TellGroup();

    float preferredWidth = -1, preferredHeight = -1, flexibleWidth = 0, flexibleHeight = 0;
    bool ignoreLayout = false;

    FIELDS(LayoutElement, Component, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight, ignoreLayout)
};

}
