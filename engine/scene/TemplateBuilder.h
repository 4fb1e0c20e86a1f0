#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/scene/TemplateNode.h"

namespace Com::Velquor {

// Makes the prototype of a template: first all objects with their components, then fields, which may point anywhere among them.
class TemplateBuilder : public Object {
public:
    SceneObject* Build(const TemplateNode& top);
    // The references in FIELDS that aren't set, except those in OPTIONAL.
    static List<std::string> MissingReferences(const Component& component);

private:
    // The params that an object's template can use, and in `outer` those of the template around it.
    struct Scope {
        const JsonValue* Find(std::string_view name) const;
        const Scope* outer = nullptr;
        JsonValue values = JsonValue::Object();
    };
    struct Built {
        SceneObject* object;
        JsonValue keys;
    };

    JsonValue Filled(const JsonValue& value, const Scope& scope);
    JsonValue FilledText(const JsonValue& value, const Scope& scope);
    void BuildAll(const TemplateNode& node, SceneObject& parent, const Scope& outer);
    SceneObject& BuildOne(const TemplateNode& node, std::string name, SceneObject* parent, Scope scope);
    static void AddComponents(SceneObject& object, const JsonValue& keys);
    static void SetRectangle(SceneObject& object, const JsonValue& keys);
    void SetFields(SceneObject& object, const JsonValue& keys);
    void SetField(Component& component, std::string_view key, const JsonValue& value);
    void WireByName(Component& component);

    List<Built> built;
    List<const void*> givenReferences;
    // How many more bytes this template may take. Params that contain other params several times could otherwise fill the memory.
    std::int64_t bytesLeft = 64 << 20;
};

}
