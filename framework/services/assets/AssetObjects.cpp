/*
 * Finds resources by kind and id and returns them as an `AssetObject`, a variant with one
 * alternative for each supported type. Both `Load` methods search the table `Kinds`, one by name
 * and one by type, and call the finder of the row they hit. `As` then checks that an object has
 * the type the caller wants. What can't be found or converted comes back as the empty first
 * alternative.
 */
#include "framework/services/assets/AssetObjects.h"

#include "engine/assets/CookedContent.h"
#include "engine/audio/Sound.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/text/TextStyle.h"
#include "engine/scene/Template.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

namespace {

// A missing resource gives the empty alternative and not a null pointer of type `T`, so the
// variant's index alone tells whether something was found.
template <class T> AssetObject Find(std::string_view id) {
    const auto found = Resources::Find<T>(id);
    return found ? AssetObject(found) : AssetObject();
}

// Finds a material, or a text style, which is a material for fonts.
AssetObject FindMaterial(std::string_view id) {
    // If a material and a text style share an id, the material wins.
    const Ptr<Material> style = Resources::Find<TextStyle>(id);
    return style && !Resources::Has(Material::ResourceKind, id) ? AssetObject(style) : Find<Material>(id);
}

AssetObject FindText(std::string_view id) {
    // The text is copied out of the view, so the new asset owns its string.
    const auto bytes = Resources::Bytes(CookedContent::TextKind, id);
    return bytes ? AssetObject(Create<TextAsset>(std::string(bytes->view))) : AssetObject();
}

struct Kind {
    AssetTypeEnum type;
    std::string_view name;
    AssetObject (*find)(std::string_view id);
};

// The types of resources, in the same order as in `AssetObject`.
constexpr Kind Kinds[] = {
    {AssetTypeEnum::None, "", [](std::string_view) { return AssetObject(); }},
    {AssetTypeEnum::SceneObject, Template::ResourceKind, Find<Template>},
    {AssetTypeEnum::Sprite, Sprite::ResourceKind, Find<Sprite>},
    {AssetTypeEnum::Texture2d, Texture::ResourceKind, Find<Texture>},
    {AssetTypeEnum::Material, Material::ResourceKind, FindMaterial},
    {AssetTypeEnum::SpriteAtlas, SpriteAtlas::ResourceKind, Find<SpriteAtlas>},
    {AssetTypeEnum::Audio, Sound::ResourceKind, Find<Sound>},
    {AssetTypeEnum::Text, CookedContent::TextKind, FindText},
};
// This catches a missing or an extra row, but not two swapped ones. `As` uses the variant's index
// to read this table, so the order must be kept by hand.
static_assert(std::size(Kinds) == std::variant_size_v<AssetObject>);

}

AssetObject AssetObjects::Load(std::string_view kind, std::string_view id) {
    // Text styles have no row in the table; they are returned as materials.
    if (kind == TextStyle::ResourceKind) return FindMaterial(id);
    const auto found = std::ranges::find(Kinds, kind, &Kind::name);
    return found == std::end(Kinds) ? AssetObject() : found->find(id);
}

AssetObject AssetObjects::Load(AssetTypeEnum type, std::string_view id) {
    // `Binary` has no row and is loaded as text. Other types without a row, such as `Texture3d`,
    // give an empty object.
    const auto found = std::ranges::find(Kinds, type == AssetTypeEnum::Binary ? AssetTypeEnum::Text : type, &Kind::type);
    return found == std::end(Kinds) ? AssetObject() : found->find(id);
}

// Only the alternative that `wanted` holds matters, not its pointer. With a sprite wanted (index
// 2) and a texture given (index 3), the texture is made into a sprite. Any other mismatch is
// logged and gives an empty object.
AssetObject AssetObjects::As(const AssetObject& object, const AssetObject& wanted, const std::string& assetId) {
    if (object.index() == wanted.index()) return object;
    if (!std::holds_alternative<Ptr<Sprite>>(wanted))
        GameEngine::LogError("Invalid game asset type [{0}] for asset [{1}] of type [{2}]", Kinds[wanted.index()].type, assetId,
                             Kinds[object.index()].type);
    else if (const auto* texture = std::get_if<Ptr<Texture>>(&object)) return Sprite::FromTexture(*texture);
    else GameEngine::LogError("Invalid sprite asset [{0}]", assetId);
    return {};
}

}
