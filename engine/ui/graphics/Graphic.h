#pragma once
#include "engine/core/Color.h"
#include "engine/render/Material.h"
#include "engine/scene/Scene.h"

#include <optional>

namespace Com::Velquor {

class DrawList;

// The base of all components that affect the picture. Code that changes what is seen calls `SetDirty`: a frame without a change is not
// drawn.
class Visual : public Component {
public:
    enum class Role : std::uint8_t { Graphic, Canvas, Group, Mask, Camera };

    static void SetDirty() { Scene::Touch(); }
    Role GetRole() const { return role; }

protected:
    explicit Visual(Role role) : role(role) { isVisual = true; }

private:
    Role role;

    FIELDS(Visual, Component)
};

// Something that is drawn in its object's rectangle.
class Graphic : public Visual {
public:
    Graphic();
    ~Graphic() override;

    Color GetColor() const { return {color.r, color.g, color.b, Alpha()}; }
    void SetColor(Color value);
    // Changes the colour, but not the alpha.
    void SetTint(Color value) { SetColor({value.r, value.g, value.b, Alpha()}); }
    float Alpha() const { return color.a * alpha; }
    void SetAlpha(float value) { SetColor({color.r, color.g, color.b, value}); }

    // The material, whose values change how the graphic is drawn, for instance as a ring. Empty if it has none.
    const Ptr<Material>& GetMaterial() const { return material; }
    void SetMaterial(Ptr<Material> value);
    bool IsAdditive() const { return additive; }
    bool IsMaskable() const { return maskable; }
    void SetMaskable(bool value) { Change(maskable, value); }
    // True if the graphic takes presses for the handlers on its object and on ancestors, and keeps them from the graphics that it covers.
    // Controls set it themselves.
    bool IsRaycastTarget() const { return raycastTarget; }
    void SetRaycastTarget(bool value) { Change(raycastTarget, value); }
    // If set, this graphic is drawn as if it had a nested canvas of its own with this sorting order.
    std::optional<int> SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(std::optional<int> value) { Change(sortingOrder, value); }

    // Returns the size that a layout should give the graphic. It may be at most `width` wide; 0 sets no limit.
    virtual Vec2 PreferredSize(float /*width*/ = 0) { return {}; }
    // Adds its shapes in the object's own canvas units. It must not change the scene.
    virtual void Draw(DrawList& list) = 0;

protected:
    template <class T> void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        SetDirty();
    }

    std::optional<int> sortingOrder;

    Color color;
    float alpha = 1;
    Ptr<Material> material;
    bool additive = false;
    bool maskable = true;
    bool raycastTarget = false;

    FIELDS(Graphic, Visual, color, alpha, material, additive, maskable, raycastTarget)
};

}
