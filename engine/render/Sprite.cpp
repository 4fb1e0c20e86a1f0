#include "engine/render/Sprite.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/Json.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"

namespace Com::Velquor {
namespace {

// Both are given as shares, with `part` relative to `whole`: the range 0.5 to 1 of 0.2 to 0.6 is
// 0.4 to 0.6.
Rect PartOfRect(const Rect& whole, const Rect& part) { return {whole.min + whole.Size() * part.min, whole.min + whole.Size() * part.max}; }

struct Atlases final : FrameSystem, Object {
    Atlases() : FrameSystem(FramePhase::Draw) {}

    // Drops the listeners and the wish for halved pages, so both must be set up again afterwards.
    void Restore() override {
        requested.Clear();
        registered.Clear();
        halvesPages = false;
    }

    Listeners<std::string, SpriteAtlas::Binder> requested;
    Listeners<Ptr<SpriteAtlas>> registered;
    bool halvesPages = false;
} atlases;

}

Ptr<Sprite> Sprite::Decode(std::string_view id, const ResourceBytes& bytes) {
    const Ptr<Sprite> sprite = Create<Sprite>(std::string(id), *FromJson<SpriteRecord>(bytes.view));
    const SpriteRecord& record = sprite->record;
    // Written as a negated test so that a size that isn't a number is refused as well.
    if (!(record.width > 0 && record.height > 0) || record.frame.page.empty()) throw std::runtime_error("it has no size or no page");
    return sprite;
}

Ptr<Sprite> Sprite::Load(std::string_view id) {
    Ptr<Sprite> sprite = Resources::Load<Sprite>(id);
    if (!sprite) {
        sprite = FromTexture(Texture::StandIn());
        sprite->name = id;
    } else if (!sprite->texture && !Resources::Has(Texture::ResourceKind, sprite->record.frame.page)) {
        atlases.requested(sprite->record.atlas, {&atlases, [] { Scene::Touch(); }});
    }
    return sprite;
}

bool Sprite::Exists(std::string_view id) { return Resources::Has(ResourceKind, id); }

Ptr<Sprite> Sprite::FromTexture(Ptr<Texture> texture, Rect part) {
    SpriteRecord record;
    // At least one unit, so that a tiny part never yields a sprite without a size.
    record.width = std::max(float(texture->Width()) * part.Width(), 1.f);
    record.height = std::max(float(texture->Height()) * part.Height(), 1.f);
    const Ptr<Sprite> sprite = Create<Sprite>(texture->Name(), std::move(record));
    sprite->texture = std::move(texture);
    sprite->uv = part;
    return sprite;
}

// Only `Bind` reads this, so sprites that are already bound don't change until they are bound
// again.
void Sprite::HalvePages(bool isWanted) { atlases.halvesPages = isWanted; }

Sprite::Sprite(std::string name, SpriteRecord record) : name(std::move(name)), record(std::move(record)) {}
Sprite::~Sprite() = default;

bool Sprite::HasBorder() const { return record.border.left + record.border.right + record.border.bottom + record.border.top > 0; }

// The cut is kept twice: `uv` applies to the texture bound now, while `share` lets `Bind` repeat
// the cut when it works out `uv` anew from the frame. Half of a half thus has a share of 0 to
// 0.25.
Ptr<Sprite> Sprite::Cut(const Rect& part) const {
    const Ptr<Sprite> cut = Create<Sprite>(name, record);
    cut->record.width *= part.Width();
    cut->record.height *= part.Height();
    cut->texture = texture;
    cut->uv = PartOfRect(uv, part);
    cut->share = PartOfRect(share, part);
    cut->isSoft = isSoft;
    return cut;
}

// Made on the first call and then kept; null if the record names no smeared page. The copy has no
// border, reaches further out at the top and bottom by `smear`, and is marked soft so that `Bind`
// doesn't halve its page.
const Ptr<Sprite>& Sprite::Smeared() {
    if (smeared || record.smeared.page.empty()) return smeared;
    SpriteRecord own{record.atlas, record.width, record.height, record.overhang, {}, record.smeared};
    own.overhang.bottom += record.smear;
    own.overhang.top += record.smear;
    smeared = Create<Sprite>(name, std::move(own));
    smeared->isSoft = true;
    return smeared;
}

bool Sprite::Bind() {
    const SpriteFrame& frame = record.frame;
    if (!Resources::Has(Texture::ResourceKind, frame.page)) return false;
    texture = Resources::Find<Texture>(frame.page);
    if (texture) {
        if (atlases.halvesPages && !isSoft) texture->Halve();
        const Vec2 texel{1.f / float(texture->StoredWidth()), 1.f / float(texture->StoredHeight())};
        // Frames count `y` from the top, `uv` from the bottom. In a page 1024 high, a frame at 0
        // with height 256 spans (1024 - 0 - 256) / 1024 = 0.75 to 1.
        uv.min = Vec2{float(frame.x), float(texture->StoredHeight() - frame.y - frame.height)} * texel;
        uv.max = uv.min + Vec2{float(frame.width), float(frame.height)} * texel;
        uv = PartOfRect(uv, share);
    } else {
        texture = Texture::StandIn();
        uv = {{0, 0}, {1, 1}};
    }
    return true;
}

Ptr<SpriteAtlas> SpriteAtlas::Decode(std::string_view id, const ResourceBytes& bytes) {
    const Ptr<SpriteAtlas> atlas = Create<SpriteAtlas>(std::string(id), *FromJson<AtlasRecord>(bytes.view));
    Scene::Touch();
    // Listeners run before `Decode` returns, so they must use the atlas they are handed rather
    // than load it by id.
    atlases.registered(atlas);
    return atlas;
}

// Gives an atlas with an empty record instead of null if there is none of that id.
Ptr<SpriteAtlas> SpriteAtlas::Load(std::string_view id) {
    const Ptr<SpriteAtlas> atlas = Resources::Load<SpriteAtlas>(id);
    return atlas ? atlas : Create<SpriteAtlas>(std::string(id), AtlasRecord());
}

Listeners<std::string, SpriteAtlas::Binder>& SpriteAtlas::Requested() { return atlases.requested; }
Listeners<Ptr<SpriteAtlas>>& SpriteAtlas::Registered() { return atlases.registered; }

Ptr<Sprite> SpriteAtlas::GetSprite(std::string_view spriteName) const {
    return record.sprites.Contains(std::string(spriteName)) ? Sprite::Load(spriteName) : nullptr;
}

}
