/*
 * Merges the JSON layers of a template into a tree of nodes. Apply takes the base first, then the
 * layer's keys, params, children and slot, and reaches the objects below through ApplyChild, which
 * calls Apply on them. Children stay shared with the base's tree until one has to change; then
 * only the nodes on the way to it are copied. The base, the params, each child and the slot run in
 * AtPlaceOf, so a fault in one is logged and the others still apply.
 */
#include "engine/scene/TemplateNode.h"

#include "engine/scene/Template.h"

namespace Com::Velquor {

void TemplateNode::Apply(const JsonValue& layer) {
    if (!layer.IsObject()) layer.Fail("an object is expected");
    // The base must come first, because Inherit overwrites the whole node except its name.
    if (const JsonValue* base = layer.Find("base")) AtPlaceOf(*base, [&] { Inherit(*base); });
    keys.SetPlace(layer);
    // A size or anchor without a stretch drops the inherited stretch. If "size" is a param of the
    // base, it isn't the object's own size, so the stretch stays.
    if (!layer.Contains("stretch") && !params.Contains("size") && (layer.Contains("size") || layer.Contains("anchor")))
        keys.Remove("stretch");

    for (const JsonValue::Member& member : layer.Members())
        if (member.key != "base" && member.key != "params" && member.key != "children" && member.key != "slot" && member.key != "before")
            SetKey(member.key, member.value);

    // Adds the parameters that `layer` declares. Its other keys are read before, as they can only set parameters of the template on which
    // it is based.
    AtPlaceOf(layer["params"], [&] {
        for (const auto& [key, value] : layer["params"].Members()) params.Set(key, value);
    });
    AtPlaceOf(layer["children"], [&] {
        for (const JsonValue::Member& child : layer["children"].Members())
            AtPlaceOf(child.value, [&] { ApplyChild(child.key, child.value); });
    });
    // This comes after the children, because the slot may name an object that the same layer has
    // just added.
    if (const JsonValue* path = layer.Find("slot"))
        AtPlaceOf(*path, [&] {
            if (!Find(path->AsText())) path->Fail("there is no object [" + path->AsText() + "] for the slot");
            slot = path->AsText();
        });
}

void TemplateNode::Inherit(const JsonValue& baseId) {
    const Ptr<Template> base = Template::Load(baseId.AsText());
    if (!base) return;
    const std::string ownName = name;
    *this = base->Expanded();
    // The assignment also took the base's name, but the parent's IndexOf looks for the one given
    // here.
    name = ownName;
    keys.Remove("name");
}

// Sets one value of a template's object. If `key` is a parameter of the template, the parameter gets the value. Otherwise the object itself
// does: if the value is a JSON object, such as a component's fields, only the members that it names change.
void TemplateNode::SetKey(const std::string& key, const JsonValue& value) {
    if (JsonValue* param = params.Find(key)) {
        *param = value;
        return;
    }
    // Merges into a copy that takes the new value's place, so that later messages name this
    // layer's file and line.
    JsonValue merged = keys[key];
    merged.Merge(value);
    merged.SetPlace(value);
    if (key != "component" && !ComponentClass::Find(key)) keys.Remove(key);
    if (value.IsNull()) keys.Remove(key);
    else keys.Set(key, std::move(merged));
}

void TemplateNode::ApplyChild(std::string_view path, const JsonValue& layer) {
    const auto slash = path.rfind('/');
    // Without a slash, npos + 1 wraps to 0 and the whole path is the name. In "Panel/Title" the
    // slash is at 5 and the name starts at 6.
    const std::string childName(path.substr(slash + 1));
    TemplateNode* parent = this;
    // A bare name goes to the slot only if this node has no direct child of that name, so existing
    // children can still be changed by name.
    if (slash != path.npos) parent = Find(path.substr(0, slash));
    else if (TemplateNode* inSlot = slot.empty() || IndexOf(childName) >= 0 ? nullptr : Find(slot)) parent = inSlot;
    if (!parent) layer.Fail("there is no object [" + std::string(path.substr(0, slash)) + "]");

    int index = parent->IndexOf(childName);
    if (layer.IsNull()) {
        if (index < 0) layer.Fail("there is no object [" + childName + "] to remove");
        return parent->children.RemoveAt(index);
    }
    if (index < 0) {
        index = parent->children.Count();
        parent->children.Add(Create<TemplateNode>())->name = childName;
    }
    parent->OwnChild(index).Apply(layer);
    // A base can bring a whole tree with it, so the objects are counted after such a layer. Above
    // the limit, the child goes with all that is below it.
    if (layer.Contains("base") && CountObjects() > MaxObjects) {
        parent->children.RemoveAt(index);
        layer.Fail("the template has too many objects");
    }
    if (const JsonValue* before = layer.Find("before")) {
        const int sibling = parent->IndexOf(before->AsText());
        if (sibling < 0) before->Fail("there is no sibling [" + before->AsText() + "]");
        // Taking the child out moves later siblings down by one. In A, B, C, D, putting A (0)
        // before D (3) needs the target 2 and gives B, C, A, D.
        parent->children.Move(index, sibling > index ? sibling - 1 : sibling);
    }
}

int TemplateNode::CountObjects() const {
    int count = 1;
    for (const Ptr<TemplateNode>& child : children) count += child->CountObjects();
    return count;
}

int TemplateNode::IndexOf(std::string_view childName) const {
    return children.FindIndex([&](const Ptr<TemplateNode>& child) { return child->name == childName; });
}

TemplateNode& TemplateNode::OwnChild(int index) {
    Ptr<TemplateNode>& child = children[index];
    // The copy points to the same children, so these now have two holders and are copied in turn
    // when OwnChild reaches them.
    if (child.GetKeeper().Get()->users > 1) child = Create<TemplateNode>(*child);
    return *child;
}

// Finds the object at the path. Each name in it leads to the nearest descendant of that name.
TemplateNode* TemplateNode::Find(std::string_view path) {
    const auto slash = path.find('/');
    const std::string_view step = path.substr(0, slash);
    struct Seen {
        const TemplateNode* node;
        int parent, index;
    };
    // Searches breadth-first without copying anything. Each entry keeps its parent's index in this
    // list and its own index among that parent's children.
    List<Seen> seen{{this, -1, 0}};
    int at = step == "." ? 0 : -1;
    for (int parent = 0; at < 0 && parent < seen.Count(); ++parent) {
        const List<Ptr<TemplateNode>>& below = seen[parent].node->children;
        for (int i = 0; i < below.Count(); ++i)
            if (seen.Add({below[i].Get(), parent, i}).node->name == step) at = seen.Count() - 1;
    }
    if (at < 0) return nullptr;

    List<int> way;
    // Walks back from the find, so the indices come out in reverse. For the first child of this
    // node's third child, `way` is {0, 2}, and TakeLast gives 2, then 0.
    for (; at > 0; at = seen[at].parent) way.Add(seen[at].index);
    TemplateNode* found = this;
    while (!way.IsEmpty()) found = &found->OwnChild(way.TakeLast());
    return slash != path.npos ? found->Find(path.substr(slash + 1)) : found;
}

}
