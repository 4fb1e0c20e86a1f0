/*
 * Reads a material from JSON or changes it through setters, and derives `effects` from its named
 * values. The values lie in three dictionaries, by property name. Code that changes one must call
 * Refresh afterwards, as `effects` isn't worked out when it is read. `isAdditive` is the
 * exception: Decode writes it directly, and Refresh leaves it alone.
 */
#include "engine/render/Material.h"

#include "engine/core/Json.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/text/TextStyle.h"
#include "engine/scene/Scene.h"

#include <algorithm>

namespace Com::Velquor {
namespace {

template <class T> T ValueIn(const Dictionary<std::string, T>& values, std::string_view property, T otherwise = {}) {
    for (const auto& [name, value] : values)
        if (name == property) return value;
    return otherwise;
}

}

Ptr<Material> Material::Decode(std::string_view id, const ResourceBytes& bytes) {
    const Ptr<Material> material = Create<Material>(std::string(id));
    const JsonValue json = JsonValue::ParseFile(bytes.view, std::string(id) + ".material.jsonc");
    for (const auto& [key, value] : json.Members()) {
        if (key == "additive") material->effects.isAdditive = value.AsBool();
        else if (key == "sprite") material->sprite = Sprite::Load(value.AsText());
        else if (key == "floats") ReadContent(value, material->floats);
        else if (key == "vectors") ReadContent(value, material->vectors);
        else if (key == "textures") ReadContent(value, material->textures);
        else value.Fail("a material has no \"" + key + "\"");
    }
    material->Refresh();
    return material;
}

Ptr<Material> Material::Load(std::string_view id) {
    // A text style wins over a plain material with the same id.
    if (Resources::Has(TextStyle::ResourceKind, id)) return TextStyle::Load(id);
    const Ptr<Material> material = Resources::Load<Material>(id);
    // If nothing was loaded, the caller gets an empty material, made anew at each call, instead of
    // null. Refresh hasn't run on it, so its `effects` keep their initial values until the first
    // setter.
    return material ? material : Create<Material>(std::string(id));
}

Material::Material(std::string name) : name(std::move(name)) {}
Material::Material(const Material&) = default;
Material::~Material() = default;

Ptr<Material> Material::Copy() const { return Create<Material>(*this); }

float Material::GetFloat(std::string_view property) const { return ValueIn(floats, property); }
Vec3 Material::GetVector(std::string_view property) const { return ValueIn(vectors, property); }
Ptr<Texture> Material::GetTexture(std::string_view property) const { return ValueIn(textures, property); }

void Material::SetFloat(std::string_view property, float value) {
    floats.Set(std::string(property), value);
    Refresh();
}

void Material::SetVector(std::string_view property, Vec3 value) {
    vectors.Set(std::string(property), value);
    Refresh();
}

void Material::SetTexture(std::string_view property, Ptr<Texture> value) {
    textures.Set(std::string(property), std::move(value));
    Refresh();
}

void Material::Refresh() {
    const Vec3 low = GetVector(SourceBottomLeft), high = GetVector(SourceTopRight);
    // Without this value the opacity is 1. A value of 1.4 is cut to 1, and one of -0.2 to 0.
    effects.opacity = std::clamp(ValueIn(floats, MaskPower, 1.f), 0.f, 1.f);
    // Falls back first to the name with a space, and then to 1.
    effects.ring = ValueIn(floats, RadialLength, ValueIn(floats, "Radial Length", 1.f));
    // The presence of the value is enough to switch the bulge on, so a stored 0 counts, too.
    effects.bulges = floats.Contains(EllipseSize);
    effects.bulge = GetFloat(EllipseSize);
    effects.bulgeArea = {Vec2{low.x, low.y} * CanvasUnitsPerWorldUnit, Vec2{high.x, high.y} * CanvasUnitsPerWorldUnit};
    Scene::Touch();
}

}
