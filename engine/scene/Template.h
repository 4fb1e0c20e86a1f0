#pragma once
#include "engine/assets/Resources.h"
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {

struct TemplateNode;

// A stored scene object with all its descendants; docs/content.md has the format. It is built at its first use, and every fault is logged
// then, with file and line.
class Template final : public Object {
public:
    static constexpr const char* ResourceKind = "template";

    // The template with this id. If no pack has it, logs that and returns null.
    static Ptr<Template> Load(std::string_view id) { return Resources::Load<Template>(id); }
    static Ptr<Template> Find(std::string_view id) { return Resources::Find<Template>(id); }
    static Ptr<Template> Decode(std::string_view id, const ResourceBytes& bytes) { return Parse(id, bytes.view); }
    // Reads a template's text. If that is no valid JSON, logs an error and returns a template that shows a pink square.
    static Ptr<Template> Parse(std::string_view id, std::string_view text, std::string_view fileName = {});

    Template(std::string id, JsonValue source);
    ~Template() override;

    const std::string& Id() const { return id; }
    // The objects that instances are copied from. They are in no scene and never wake. Don't change them.
    const SceneObject& Prototype() const;

    // Makes a copy in the scene, named after the id's last part unless the template names it. If it is active there, its components wake
    // before this returns.
    Ref<SceneObject> Instantiate(Ref<SceneObject> parent = {}) const { return Prototype().Clone(std::move(parent)); }
    // Makes a copy and returns its `T`, a component or an interface. If the top object has none, makes nothing and returns empty.
    template <class T> Ref<T> Instantiate(Ref<SceneObject> parent = {}) const {
        return Prototype().Get<T>() ? Instantiate(std::move(parent))->template Get<T>() : Ref<T>();
    }

    // The template merged with its bases.
    const TemplateNode& Expanded() const;

private:
    std::string id;
    JsonValue source;
    mutable Ptr<TemplateNode> expanded;
    mutable SceneObject* prototype = nullptr;
    mutable bool isExpanding = false;
};

}
