#pragma once
#include "engine/core/Geometry.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// What a child asks of the group that places it. A negative preferred length leaves the child its own.
class LayoutElement : public Component {
public:
    float PreferredWidth() const { return preferredWidth; }
    float PreferredHeight() const { return preferredHeight; }
    void SetPreferredWidth(float width) { Change(preferredWidth, width); }
    // Its shares of the room that is left over.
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
