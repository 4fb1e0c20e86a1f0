#pragma once
#include "engine/render/Texture.h"

namespace Com::Velquor {

class Material;
class Sprite;

// A sprite that is partly scratched away, as on a scratch card. Its material's mask says where: if the mask's red is above
// `LiningThreshold`, the sprite is drawn; from there down to `RevealThreshold`, a silver edge; below that, nothing. A sprite that dissolves
// has noise as its mask, and an edge of embers.
class ScratchedCover : public Texture {
public:
    static constexpr const char* Mask = "_ScratchMask";
    static constexpr const char* RevealThreshold = "_RevealThreshold";
    static constexpr const char* LiningThreshold = "_LiningThreshold";

    // The texture to draw instead of the sprite. Null if the whole sprite is still visible. The material keeps the texture, so each image
    // with a scratch mask needs a material of its own.
    static Texture* Of(Material& material, Sprite& sprite);
    // Reads the pixels of a sprite in advance. Call it before the sprite dissolves, as this takes far longer than a frame.
    static void Prepare(Sprite& sprite);

    ScratchedCover() : Texture(1, 1, "scratched cover") {}

private:
    struct Sources {
        const Texture *page = nullptr, *mask = nullptr;
        int left = 0, top = 0, maskRevision = 0;
        float reveal = 0, lining = 0;
        bool isBurning = false;

        bool operator==(const Sources&) const = default;
    };

    enum class Left { Nothing, Some, All };

    static Ptr<Texture> Noise();
    Left LeftUnder(Texture& mask) const; // whether this mask leaves nothing, a part or all of the sprite to be seen
    void Paint(Texture& page, Texture& mask);

    Sources painted;
    Left left = Left::Nothing;
};

}
