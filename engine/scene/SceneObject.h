#pragma once
#include "engine/core/Geometry.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

inline constexpr float CanvasUnitsPerWorldUnit = 100;

enum class Search { ActiveOnly, IncludeInactive };

// A node of the scene: a rectangle with a position in its parent, child objects and components. y points up. Local positions and sizes are
// in canvas units; the world has its origin at the centre of the screen.
class SceneObject final : public Object {
public:
    // A new empty object as the last child of the parent, or of the scene's root.
    static Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = {});
    Ref<SceneObject> AddChild(std::string childName) { return Create(std::move(childName), this); }
    // Copies this object and all below it with their FIELDS. References among them lead to the copies.
    Ref<SceneObject> Clone(Ref<SceneObject> parent = {}) const;
    // Removes the object from its parent, the layout and the screen at once. Its components exist until the end of the frame.
    void Destroy();
    void RemoveAllChildren();
    // True after Destroy has been called on this object or on one above it.
    bool IsBeingDestroyed() const;

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }
    // Returns the names from the topmost object to this one, such as "LowCoinsPopup/window/title", for messages.
    std::string Path() const;

    bool IsActive() const { return isActive; }
    bool IsActiveInHierarchy() const { return isActiveInHierarchy; }
    void SetActive(bool active);

    // Hierarchy. Later siblings draw on top.

    // Objects at the top have the scene's root as their parent.
    Ref<SceneObject> Parent() const { return parent; }
    // Makes this object the last child of `newParent`, or of the scene's root if that is empty.
    void SetParent(Ref<SceneObject> newParent, bool keepsWorldPosition = true);
    // With `resetTransform`, sets the local position to 0 and the scale to 1, but keeps the rotation. Without, the object stays where it is
    // on the screen.
    void SetParentAndResetTransform(Ref<SceneObject> newParent, bool resetTransform = true);
    // True for all objects below `ancestor`, and for `ancestor` itself.
    bool IsInside(const SceneObject& ancestor) const;
    int ChildCount() const { return children.Count(); }
    Ref<SceneObject> Child(int index) const { return children[index]; }
    // The pointers are valid until the end of the frame. To add or remove children while you go through the list, copy it first.
    const List<SceneObject*>& Children() const { return children; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }
    bool IsLastSibling() const;
    Ref<SceneObject> FindChild(std::string_view childName) const;
    // Finds a descendant by its path. "window/title" is the nearest "title" below the nearest "window", searched level by level. "." and
    // ".." mean the object itself and its parent.
    Ref<SceneObject> Find(std::string_view path) const;

    // Components. Searches take a class, a base class or an interface, and find disabled components too.

    template <class T> Ref<T> Add() {
        static const ComponentClass& added = ComponentClass::Of(typeid(T), []() -> Component* { return new T; });
        return static_cast<T*>(Add(added).Get());
    }
    Ref<Component> Add(const ComponentClass& componentClass);
    template <class T> Ref<T> GetOrAdd() {
        const Ref<T> found = Get<T>();
        return found ? found : Add<T>();
    }
    template <class T> Ref<T> Get() const {
        for (Component* component : components)
            if (T* found = ComponentAs<T>(component)) return {found, component->GetWatch()};
        return {};
    }
    template <class T> List<Ref<T>> GetAll() const {
        List<Ref<T>> all;
        Collect(all);
        return all;
    }
    // Returns the first T on the object itself or, depth first, on one below it; null if there is none.
    template <class T> Ref<T> GetInChildren(Search search = Search::ActiveOnly) const {
        Ref<T> found = Get<T>();
        for (int i = 0; !found && i < children.Count(); ++i)
            if (children[i]->IsSearched(search)) found = children[i]->GetInChildren<T>(search);
        return found;
    }
    template <class T> List<Ref<T>> GetAllInChildren(Search search = Search::ActiveOnly) const {
        List<Ref<T>> all;
        CollectBelow(all, search);
        return all;
    }
    // Returns the first T on the object itself or on one above it; null if there is none.
    template <class T> Ref<T> GetInParent(Search search = Search::IncludeInactive) const {
        for (const SceneObject* object = this; object; object = object->parent)
            if (const Ref<T> found = object->Get<T>(); found && (search == Search::IncludeInactive || object->isActiveInHierarchy))
                return found;
        return {};
    }
    const List<Component*>& Components() const { return components; }
    // The component that the object's template names under "component".
    Ref<Component> View() const { return view; }
    // Calls the function of this name on every component that lists it in CALLS. Logs an error if none does.
    bool SendMessage(std::string_view function, std::string_view argument = {});

    // The rectangle. Anchors are fractions of the parent's rectangle, from 0 to 1. The object's size is the distance between its anchors
    // plus SizeDelta.

    Vec2 AnchorMin() const { return anchorMin; }
    Vec2 AnchorMax() const { return anchorMax; }
    void SetAnchorMin(Vec2 anchor) { SetAnchors(anchor, anchorMax); }
    void SetAnchorMax(Vec2 anchor) { SetAnchors(anchorMin, anchor); }
    void SetAnchors(Vec2 min, Vec2 max);
    Vec2 Pivot() const { return pivot; }
    void SetPivot(Vec2 newPivot);
    Vec2 AnchoredPosition() const { return anchoredPosition; }
    void SetAnchoredPosition(Vec2 position);
    Vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 delta);
    // The distances of the lower left corner from AnchorMin, and of the upper right one from AnchorMax.
    Vec2 OffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
    Vec2 OffsetMax() const { return OffsetMin() + sizeDelta; }
    void SetOffsetMax(Vec2 offset) { SetOffsets(OffsetMin(), offset); }
    void SetOffsets(Vec2 min, Vec2 max);
    Vec2 Size() const { return size; }
    float Width() const { return size.x; }
    float Height() const { return size.y; }
    // Sets the final size, whatever the anchors are.
    void SetSize(Vec2 newSize) { SetSizeDelta(newSize - AnchorSpan()); }
    // The object's rectangle in its own coordinates, which have their origin at the pivot.
    Rect LocalRect() const { return {-(size * pivot), size - size * pivot}; }

    // The distance from the parent's pivot to this object's pivot.
    Vec2 LocalPosition() const { return AnchorPoint() + anchoredPosition; }
    void SetLocalPosition(Vec2 position) { SetAnchoredPosition(position - AnchorPoint()); }
    Vec2 Scale() const { return scale; }
    void SetScale(Vec2 newScale);
    void SetScale(float both) { SetScale(Vec2{both, both}); }
    // The rotation in degrees, counterclockwise, exactly as it was set. As the scene is flat, a turn about x or y only makes the object
    // lower or narrower.
    Vec3 LocalEulerAngles() const { return eulerAngles; }
    void SetLocalEulerAngles(Vec3 angles);
    float Rotation() const { return eulerAngles.z; }
    void SetRotation(float degrees) { SetLocalEulerAngles({eulerAngles.x, eulerAngles.y, degrees}); }

    // In world units.
    Vec2 WorldPosition() const { return LocalToCanvas().origin / CanvasUnitsPerWorldUnit; }
    void SetWorldPosition(Vec2 position);
    Vec2 LocalToWorld(Vec2 point) const { return LocalToCanvas() * point / CanvasUnitsPerWorldUnit; }
    Vec2 WorldToLocal(Vec2 point) const { return LocalToCanvas().Inverse() * (point * CanvasUnitsPerWorldUnit); }
    // The corners: bottom left, top left, top right, bottom right.
    std::array<Vec2, 4> WorldCorners() const;
    Vec2 WorldScale() const;
    // The object's rotation in the world, in degrees. Each angle is at least 0 and less than 360.
    Vec3 WorldEulerAngles() const;

    // Transforms a point of this object to canvas units from the centre of the screen, the coordinates of drawing and of the pointer.
    const Affine& LocalToCanvas() const {
        if (isMatrixStale) UpdateMatrix();
        return matrix;
    }
    // Whether the object has moved on the screen since ClearTransformChanged was called.
    bool HasTransformChanged() const { return hasTransformChanged; }
    void ClearTransformChanged();

private:
    friend class Component;
    friend class Scene;
    friend class SceneHooks;
    friend class Template;
    friend class TemplateBuilder;

    explicit SceneObject(std::string name) : name(std::move(name)) {}
    ~SceneObject() override;

    bool IsSearched(Search search) const { return isActive || search == Search::IncludeInactive; }
    template <class T> void Collect(List<Ref<T>>& all) const {
        for (Component* component : components)
            if (T* found = ComponentAs<T>(component)) all.Add({found, component->GetWatch()});
    }
    template <class T> void CollectBelow(List<Ref<T>>& all, Search search) const {
        Collect(all);
        for (const SceneObject* child : children)
            if (child->IsSearched(search)) child->CollectBelow(all, search);
    }

    Component& Attach(const ComponentClass& componentClass);
    void Enter(SceneObject& newParent);
    void Leave();
    void Announce(SceneObject* oldParent);
    void Notify(void (Component::*hook)());
    void RefreshActivity();
    void SpreadActivity(List<Component*>& affected);
    SceneObject* Copy() const;
    void Rewire() const;
    static void RewireValue(const Type& type, void* value);
    void ForgetTwins() const;
    bool Finish();
    void Silence();

    Vec2 AnchorSpan() const { return parent ? parent->size * (anchorMax - anchorMin) : Vec2(); }
    Vec2 AnchorPoint() const { return parent ? parent->size * (anchorMin + (anchorMax - anchorMin) * pivot - parent->pivot) : Vec2(); }
    void RefreshSize();
    void Moved();
    void MarkStale();
    void UpdateMatrix() const;

    SceneObject* parent = nullptr;
    List<SceneObject*> children;
    List<Component*> components;
    bool isActive = true, isActiveInHierarchy = false, isDestroyed = false, hasTransformChanged = true;
    mutable bool isMatrixStale = true;
    mutable Affine matrix;
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}, anchoredPosition, sizeDelta, size, scale{1, 1};
    Vec3 eulerAngles;
    Component* view = nullptr;
    mutable SceneObject* twin = nullptr; // the object's copy, while it is being cloned
    std::string name;
};

}
