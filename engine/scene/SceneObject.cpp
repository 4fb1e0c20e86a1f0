/*
 * Builds, copies, moves and destroys the objects of the scene tree and keeps their activity up to
 * date. A new or copied object first gets its parent through Enter; Announce then works out its
 * size and activity, which both depend on that parent, and calls the hooks. Leave and Enter only
 * change links, so a change of parent ends with Announce too. Cloning runs in passes that share
 * the `twin` pointers, which must be cleared before the next clone. After Destroy an object keeps
 * its `parent`, but is no longer among that parent's children.
 */
#include "engine/scene/SceneObject.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneHooks.h"

namespace Com::Velquor {

Ref<SceneObject> SceneObject::Create(std::string name, Ref<SceneObject> parent) {
    auto* made = new SceneObject(std::move(name));
    made->Enter(parent ? *parent : Scene::Root());
    made->Announce(nullptr);
    return made;
}

SceneObject::~SceneObject() {
    for (SceneObject* child : children) delete child;
    for (Component* component : components) delete component;
}

// Copy leaves the new fields pointing at the originals; Rewire follows the originals' `twin` to
// the copies. Only then does the copy enter the scene, so components that wake in Announce find
// references to the copies.
Ref<SceneObject> SceneObject::Clone(Ref<SceneObject> newParent) const {
    SceneObject* copy = Copy();
    copy->Rewire();
    ForgetTwins();
    copy->Enter(newParent ? *newParent : Scene::Root());
    copy->Announce(nullptr);
    return copy;
}

SceneObject* SceneObject::Copy() const {
    SceneObject& copy = *(twin = new SceneObject(name));
    copy.isActive = isActive;
    copy.anchorMin = anchorMin;
    copy.anchorMax = anchorMax;
    copy.pivot = pivot;
    copy.anchoredPosition = anchoredPosition;
    copy.sizeDelta = sizeDelta;
    // The size is copied although it can be derived: if it comes out the same under the new
    // parent, RefreshSize stops at the top object.
    copy.size = size;
    copy.scale = scale;
    copy.eulerAngles = eulerAngles;

    copy.components.Reserve(components.Count());
    for (Component* component : components) {
        // A removed component gets no twin. References to it in the copy stay as they were copied,
        // and a removed view becomes null.
        if (component->isRemoved) continue;
        component->twin = &copy.Attach(component->GetClass());
        void *to = component->twin->FieldsOrigin(), *from = component->FieldsOrigin();
        if (const Fields* fields = component->GetClass().GetFields())
            for (const Field& field : fields->all) CopyValue(*field.type, field.In(to), field.In(from));
    }
    copy.view = view ? view->twin : nullptr;

    copy.children.Reserve(children.Count());
    for (const SceneObject* child : children) copy.children.Add(child->Copy())->parent = &copy;
    return &copy;
}

void SceneObject::Rewire() const {
    // The comparison relies on the order of FieldKind: a kind that can hold references must not
    // come before Record, or its values would be skipped.
    for (Component* component : components)
        if (const Fields* fields = component->GetClass().GetFields())
            for (void* origin = component->FieldsOrigin(); const Field& field : fields->all)
                if (field.type->kind >= FieldKind::Record) RewireValue(*field.type, field.In(origin));
    for (const SceneObject* child : children) child->Rewire();
}

void SceneObject::RewireValue(const Type& type, void* value) {
    if (type.kind == FieldKind::Record) {
        for (const Field& field : type.fields().all) RewireValue(*field.type, field.In(value));
    } else if (type.kind == FieldKind::List || type.kind == FieldKind::Dictionary || type.kind == FieldKind::Optional) {
        for (int i = 0; i < type.count(value); ++i) RewireValue(*type.element, type.at(value, i));
    } else if (type.kind == FieldKind::Ref && type.count(value)) {
        // A target without a twin lies outside the cloned tree, or was removed, and the reference
        // keeps leading to it.
        auto* target = static_cast<Object*>(type.at(value, 0));
        if (const auto* object = dynamic_cast<SceneObject*>(target); object && object->twin) type.bind(value, object->twin);
        else if (const auto* component = dynamic_cast<Component*>(target); component && component->twin) type.bind(value, component->twin);
    }
}

void SceneObject::ForgetTwins() const {
    twin = nullptr;
    for (Component* component : components) component->twin = nullptr;
    for (const SceneObject* child : children) child->ForgetTwins();
}

void SceneObject::Destroy() {
    // Leave needs the object to be in its parent's list, which holds only for the first call.
    if (isDestroyed || !parent) return;
    isDestroyed = true;
    Leave();
    SceneHooks::DestroyLater(*this);
    parent->Notify(&Component::OnChildrenChanged);
}

void SceneObject::RemoveAllChildren() {
    for (SceneObject* child : List(children)) child->Destroy();
}

bool SceneObject::IsBeingDestroyed() const { return isDestroyed || (parent && parent->IsBeingDestroyed()); }

bool SceneObject::Finish() {
    bool hasCalled = false;
    // The count is read again on each turn, so components and children that a call adds are
    // finished too.
    for (int i = 0; i < components.Count(); ++i) hasCalled |= components[i]->Finish();
    for (int i = 0; i < children.Count(); ++i) hasCalled |= children[i]->Finish();
    return hasCalled;
}

void SceneObject::Silence() {
    EndLife();
    for (Component* component : components) component->EndLife();
    for (SceneObject* child : children) child->Silence();
}

void SceneObject::SetActive(bool active) {
    if (!parent || std::exchange(isActive, active) == active) return;
    Scene::Touch();
    RefreshActivity();
    parent->Notify(&Component::OnChildrenChanged);
}

// Updates `isActiveInHierarchy` here and in all descendants, and only then tells their components, which may call this function again.
void SceneObject::RefreshActivity() {
    static auto& affected = *new List<Component*>;
    // Nested calls share the list, each with its own section. If this call has filled 0 to 2 and a
    // component calls it again, that call starts at 3 and cuts the list back to 3 at its end, so
    // this loop goes on undisturbed.
    const int first = affected.Count();
    const bool wasActive = isActiveInHierarchy;
    SpreadActivity(affected);
    if (isActiveInHierarchy && !wasActive) SceneHooks::NoteAppearance(*this);
    for (int i = first, end = affected.Count(); i < end; ++i) {
        Component& component = *affected[i];
        // Asks for the present state, since a component handled earlier may have switched the
        // object again.
        if (!component.sceneObject->isActiveInHierarchy) component.StopAllRoutines();
        component.Synchronize();
    }
    affected.Resize(first);
}

void SceneObject::SpreadActivity(List<Component*>& affected) {
    const bool active = isActive && parent->isActiveInHierarchy;
    // Descendants depend only on this value and their own flags, so an unchanged one ends the
    // descent.
    if (std::exchange(isActiveInHierarchy, active) == active) return;
    // Lists the children's components before the object's own and its view last, so a view is
    // synchronized after the listed components below and beside it.
    for (SceneObject* child : children) child->SpreadActivity(affected);
    for (Component* component : components)
        if (component != view) affected.Add(component);
    if (view) affected.Add(view);
}

void SceneObject::Notify(void (Component::*hook)()) {
    for (int i = 0; i < components.Count(); ++i)
        if (Component* component = components[i]; component->isRunning) Guarded([&] { (component->*hook)(); });
}

void SceneObject::Enter(SceneObject& newParent) {
    parent = &newParent;
    parent->children.Add(this);
    Moved();
}

// Removes this object from its parent's children. Searches them from the end: a pool may have thousands, and gives out the last one first.
void SceneObject::Leave() {
    int at = parent->children.Count() - 1;
    while (parent->children[at] != this) --at;
    // `parent` stays set: Destroy still notifies it after this.
    parent->children.RemoveAt(at);
    Scene::Touch();
}

void SceneObject::Announce(SceneObject* oldParent) {
    // Sizes come first, so components that wake in RefreshActivity find the final size.
    RefreshSize();
    RefreshActivity();
    if (oldParent) Notify(&Component::OnParentChanged);
    if (oldParent && oldParent != parent) oldParent->Notify(&Component::OnChildrenChanged);
    parent->Notify(&Component::OnChildrenChanged);
}

void SceneObject::SetParent(Ref<SceneObject> newParent, bool keepsWorldPosition) {
    SceneObject& target = newParent ? *newParent : Scene::Root();
    if (isDestroyed) return;
    // IsInside counts the object itself, so this also stops it from becoming its own child. A loop
    // of parents would make Path and IsInside climb without end.
    if (target.IsInside(*this)) Throw("[" + Path() + "] cannot become a child of [" + target.Path() + "]");
    if (&target == parent) return SetAsLastSibling();

    SceneObject* oldParent = parent;
    if (!keepsWorldPosition) {
        Leave();
        Enter(target);
    } else {
        const Vec2 position = WorldPosition(), worldScale = WorldScale(), around = target.WorldScale(), oldSize = size;
        // With the old parent at 30 degrees and the new one at 90, `turn` is -60: a rotation of 10
        // becomes -50, and the object still stands at 40.
        const float turn = parent->WorldEulerAngles().z - target.WorldEulerAngles().z;
        Leave();
        Enter(target);
        // Needs the new parent: a width of 100 with anchors from 0 to 1 in a parent 300 wide takes
        // a sizeDelta of -200.
        sizeDelta = oldSize - AnchorSpan();
        SetWorldPosition(position);
        SetRotation(Rotation() + turn);
        // A world scale of 2 under a parent scaled by 4 gives 0.5. Under a parent scaled to 0 the
        // local scale stays.
        if (around.x != 0 && around.y != 0) SetScale(Vec2{worldScale.x / around.x, worldScale.y / around.y});
    }
    Announce(oldParent);
}

void SceneObject::SetParentAndResetTransform(Ref<SceneObject> newParent, bool resetTransform) {
    SetParent(std::move(newParent), !resetTransform);
    if (!resetTransform) return;
    SetLocalPosition({});
    SetScale(1);
}

bool SceneObject::IsInside(const SceneObject& ancestor) const { return this == &ancestor || (parent && parent->IsInside(ancestor)); }
int SceneObject::SiblingIndex() const { return parent ? parent->children.IndexOf(const_cast<SceneObject*>(this)) : 0; }
bool SceneObject::IsLastSibling() const { return !parent || (!isDestroyed && parent->children.Last() == this); }

void SceneObject::SetSiblingIndex(int index) {
    if (!parent || isDestroyed) return;
    const int from = SiblingIndex(), to = std::clamp(index, 0, parent->children.Count() - 1);
    if (from == to) return;
    parent->children.Move(from, to);
    Scene::Touch();
    parent->Notify(&Component::OnChildrenChanged);
}

std::string SceneObject::Path() const { return parent && parent != &Scene::Root() ? parent->Path() + "/" + name : name; }

Ref<SceneObject> SceneObject::FindChild(std::string_view childName) const {
    return children.Find([&](const SceneObject* child) { return child->name == childName; });
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const {
    const auto slash = path.find('/');
    const std::string_view step = path.substr(0, slash);
    Ref<SceneObject> found = step.empty() || step == "." ? const_cast<SceneObject*>(this) : step == ".." ? parent : FindChild(step).Get();
    if (!found && step != "..") {
        List<SceneObject*> queue = children;
        for (int i = 0; !found && i < queue.Count(); ++i) {
            found = queue[i]->FindChild(step);
            queue.AddRange(queue[i]->children);
        }
    }
    // The rest is searched only below the nearest match. If just a farther object of the same name
    // has the rest below it, the result is null.
    return found && slash != path.npos ? found->Find(path.substr(slash + 1)) : found;
}

// Doesn't wake the component: Add does that through Synchronize, while clones and templates need
// their fields filled first.
Component& SceneObject::Attach(const ComponentClass& componentClass) {
    Component& made = *components.Add(componentClass.make());
    made.componentClass = &componentClass;
    made.sceneObject = this;
    return made;
}

Ref<Component> SceneObject::Add(const ComponentClass& componentClass) {
    Component& added = Attach(componentClass);
    Scene::Touch();
    added.Synchronize();
    return &added;
}

bool SceneObject::SendMessage(std::string_view function, std::string_view argument) {
    bool wasHeard = false;
    for (int i = 0, count = components.Count(); i < count; ++i) wasHeard |= components[i]->Call(function, argument);
    if (!wasHeard) Log::Error("No component of [" + Path() + "] has the function [" + std::string(function) + "]");
    return wasHeard;
}

}
