#pragma once
#include "engine/core/Delegate.h"
#include "engine/render/SpriteRecords.h"

namespace Com::Velquor {

class Texture;
struct ResourceBytes;

// A part of a texture that images show. If its atlas isn't loaded yet, the sprite asks for it, and becomes visible once it is loaded.
class Sprite {
public:
    static constexpr const char* ResourceKind = "sprite";

    static Ptr<Sprite> Decode(std::string_view id, const ResourceBytes& bytes);
    // Returns the sprite with this id. If there is none, logs an error and returns a stand-in.
    static Ptr<Sprite> Load(std::string_view id);
    static bool Exists(std::string_view id);
    // Makes a sprite of a part of the texture, which is given in fractions with y upward. One pixel becomes one canvas unit.
    static Ptr<Sprite> FromTexture(Ptr<Texture> texture, Rect part = {{0, 0}, {1, 1}});
    // For a device with little memory, or a small screen: atlas pages that are needed from now on are loaded at half their size.
    static void HalvePages(bool isWanted);

    Sprite(std::string name, SpriteRecord record);
    ~Sprite();

    const std::string& Name() const { return name; }
    Vec2 Size() const { return {record.width, record.height}; }
    const SpriteEdges& Border() const { return record.border; }
    const SpriteEdges& Overhang() const { return record.overhang; }
    bool HasBorder() const;

    // Makes a sprite that shows only a part of this one, which must have no shadow or glow outside its rectangle (`Overhang`). `part` is in
    // fractions of its size, with y upward.
    Ptr<Sprite> Cut(const Rect& part) const;

    // The sprite as it looks on a turning reel: blurred up and down, so that it reaches far above and below its usual size. Empty if the
    // cook made none.
    const Ptr<Sprite>& Smeared();

    // The atlas page that holds the sprite. Null while the atlas is missing.
    Texture* GetTexture() { return texture || Bind() ? texture.Get() : nullptr; }
    // The sprite's place in its texture, as fractions with y upward.
    const Rect& UV() const { return uv; }

private:
    bool Bind();

    std::string name;
    SpriteRecord record;
    Ptr<Sprite> smeared;
    Ptr<Texture> texture;
    Rect uv;
    Rect share{{0, 0}, {1, 1}}; // which part of the original sprite this is, if `Cut` made it
    bool isSoft = false;        // whether this is a blurred copy, which is small already, so that `HalvePages` doesn't shrink it
};

// Sprites that were packed together and are loaded together.
class SpriteAtlas {
public:
    using Binder = Delegate<void(Ptr<SpriteAtlas>)>;
    static constexpr const char* ResourceKind = "atlas";

    static Ptr<SpriteAtlas> Decode(std::string_view id, const ResourceBytes& bytes);
    // Returns the atlas with this id. If there is none, logs that and returns an empty atlas.
    static Ptr<SpriteAtlas> Load(std::string_view id);
    // Raised with an atlas's name if one of its sprites is used and the atlas isn't loaded. A listener can load the atlas and pass it to
    // the `Binder`, so that the sprites appear.
    static Listeners<std::string, Binder>& Requested();
    static Listeners<Ptr<SpriteAtlas>>& Registered();

    SpriteAtlas(std::string name, AtlasRecord record) : name(std::move(name)), record(std::move(record)) {}

    const std::string& Name() const { return name; }
    const std::string& Tag() const { return record.tag.empty() ? name : record.tag; }
    bool CanBindTo(const Sprite& sprite) const { return record.sprites.Contains(sprite.Name()); }
    // The atlas's sprite with this name; null if there is none.
    Ptr<Sprite> GetSprite(std::string_view spriteName) const;

private:
    std::string name;
    AtlasRecord record;
};

}
