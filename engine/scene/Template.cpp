/*
 * Turns a template's text into a tree of objects in two lazy steps: Expanded merges the source
 * with its bases, and Prototype builds the objects from that once and keeps them for cloning.
 */
#include "engine/scene/Template.h"

#include "engine/scene/TemplateBuilder.h"

namespace Com::Velquor {

Ptr<Template> Template::Parse(std::string_view id, std::string_view text, std::string_view fileName) {
    const std::string file = fileName.empty() ? std::string(id) + ".template.jsonc" : std::string(fileName);
    JsonValue source = JsonValue::Parse(R"({ "size": 160, "Image": { "color": "#FF00FF80" } })");
    AtPlaceOf({}, [&] {
        JsonValue parsed = JsonValue::ParseFile(text, file);
        if (!parsed.IsObject()) parsed.Fail("a template is an object");
        source = std::move(parsed);
    });
    return Create<Template>(std::string(id), std::move(source));
}

Template::Template(std::string id, JsonValue source) : id(std::move(id)), source(std::move(source)) {}

Template::~Template() { delete prototype; }

const TemplateNode& Template::Expanded() const {
    // A chain of bases that leads back here arrives while `isExpanding` is set, and throws instead
    // of recursing without end.
    if (isExpanding) Throw("the template [" + id + "] is its own base");
    if (expanded) return *expanded;
    const auto node = Create<TemplateNode>();
    // `popups/Shop` gives `Shop`. Without a slash, rfind returns npos, and adding 1 makes that 0,
    // so the whole id is the name.
    node->name = id.substr(id.rfind('/') + 1);
    isExpanding = true;
    AtPlaceOf(source, [&] { node->Apply(source); });
    isExpanding = false;
    return *(expanded = node);
}

const SceneObject& Template::Prototype() const {
    if (!prototype) {
        prototype = TemplateBuilder().Build(Expanded());
        expanded = nullptr; // frees the parsed form; if another template is based on this one, `Expanded` makes it again
    }
    return *prototype;
}

}
