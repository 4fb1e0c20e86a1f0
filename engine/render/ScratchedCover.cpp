#include "engine/render/ScratchedCover.h"

#include "engine/core/values/Random.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

namespace Com::Velquor {
namespace {

constexpr const char* KeptCover = "_ScratchedCover";
constexpr int LiningSilver[] = {232, 228, 240}, Embers[] = {255, 148, 32};
constexpr float Breadth = 0.16f, EmberBreadth = 0.18f;

// How much of a sprite is visible for each red value of its mask: nothing (0) below the threshold, all (256) above it, and something
// between the two near it, so that the edge is smooth.
std::array<int, 256> RampAt(float threshold) {
    std::array<int, 256> ramp;
    for (int red = 0; red < 256; ++red) ramp[red] = int(256 * std::clamp((float(red) / 255 - threshold) / Breadth + 0.5f, 0.f, 1.f));
    ramp.front() = 0, ramp.back() = 256;
    return ramp;
}

}

// The mask for sprites that dissolve: soft spots in three sizes. Its red values are never 0 or 255, so that a threshold can lie below or
// above all of them.
Ptr<Texture> ScratchedCover::Noise() {
    constexpr int Side = 256;
    static const Ptr<Texture>& noise = *new Ptr<Texture>(Create<Texture>(Side, Side, "noise"));
    if (!noise->pixels.empty()) return noise;

    Random random(7);
    std::vector<float> heights(Side * Side);
    for (const int spots : {11, 23, 47}) {
        std::vector<float> grid((spots + 1) * (spots + 1));
        for (float& height : grid) height = float(random.Value()) / float(spots);
        for (int i = 0; i < Side * Side; ++i) {
            const float x = float(i % Side * spots) / Side, y = float(i / Side * spots) / Side;
            const float* corner = &grid[int(y) * (spots + 1) + int(x)];
            const auto smooth = [](float t) { return t * t * (3 - 2 * t); };
            const float across = smooth(x - std::floor(x));
            heights[i] += std::lerp(std::lerp(corner[0], corner[1], across), std::lerp(corner[spots + 1], corner[spots + 2], across),
                                    smooth(y - std::floor(y)));
        }
    }
    // Turns the heights into shades of grey, each of which covers the same area. The sprite disappears shade by shade, and so at a steady
    // pace.
    std::vector<int> byHeight(heights.size());
    std::iota(byHeight.begin(), byHeight.end(), 0);
    std::ranges::sort(byHeight, {}, [&](int at) { return heights[at]; });
    noise->KeepPixels();
    for (int rank = 0; rank < Side * Side; ++rank) noise->pixels[byHeight[rank] * 4] = std::uint8_t(1 + 253 * rank / (Side * Side - 1));
    return noise;
}

Texture* ScratchedCover::Of(Material& material, Sprite& sprite) {
    const float dissolved = std::min(material.GetFloat(Material::DissolveAmount), 1.f);
    const bool isBurning = dissolved > 0;
    const Ptr<Texture> mask = isBurning ? Noise() : material.GetTexture(Mask);
    Texture* page = sprite.GetTexture();
    if (!mask || !page) return nullptr;
    const std::string kept = isBurning ? KeptCover + sprite.Name() : KeptCover;
    if (!material.GetTexture(kept)) material.SetTexture(kept, Create<ScratchedCover>());
    auto& cover = static_cast<ScratchedCover&>(*material.GetTexture(kept));
    // The sprite is gone wherever the mask is darker than `burnt`. This threshold rises as the sprite dissolves: at first the whole sprite
    // is visible, and at the end nothing of it.
    const float burnt = std::lerp(-Breadth / 2 - EmberBreadth, 1 + Breadth / 2, dissolved);

    const auto across = [&](float share) { return int(std::lround(share * float(page->width))); };
    const auto down = [&](float share) { return int(std::lround(share * float(page->height))); };
    const Rect& uv = sprite.UV();
    const Sources sources{.page = page,
                          .mask = mask.Get(),
                          .left = across(uv.min.x),
                          .top = down(1 - uv.max.y),
                          .maskRevision = mask->Revision(),
                          .reveal = isBurning ? burnt : material.GetFloat(RevealThreshold),
                          .lining = isBurning ? burnt + EmberBreadth : material.GetFloat(LiningThreshold),
                          .isBurning = isBurning};
    if (std::exchange(cover.painted, sources) != sources) {
        cover.left = cover.LeftUnder(*mask);
        if (cover.left == Left::Some) {
            cover.Resize(across(uv.Width()), down(uv.Height()));
            cover.Paint(*page, *mask);
        } else {
            cover.Release();
            cover.Resize(1, 1);
            cover.Fill(Color::Clear());
        }
    }
    return cover.left == Left::All ? nullptr : &cover;
}

void ScratchedCover::Prepare(Sprite& sprite) {
    Texture* page = Renderer::Current() ? sprite.GetTexture() : nullptr;
    if (page) Noise(), page->KeepPixels();
}

ScratchedCover::Left ScratchedCover::LeftUnder(Texture& mask) const {
    if (!mask.plain) mask.KeepPixels();
    std::uint8_t least = 255, most = 0;
    if (mask.plain) least = most = std::uint8_t(std::lround(std::clamp(mask.plain->r, 0.f, 1.f) * 255));
    for (std::size_t at = 0; at < mask.pixels.size(); at += 4) {
        least = std::min(least, mask.pixels[at]);
        most = std::max(most, mask.pixels[at]);
    }
    const std::array<int, 256> opacity = RampAt(painted.reveal), paint = RampAt(painted.lining);
    return opacity[most] == 0 ? Left::Nothing : opacity[least] == 256 && paint[least] == 256 ? Left::All : Left::Some;
}

void ScratchedCover::Paint(Texture& page, Texture& mask) {
    for (Texture* texture : {&page, &mask, static_cast<Texture*>(this)}) texture->KeepPixels();
    if (painted.left < 0 || painted.top < 0 || painted.left + width > page.width || painted.top + height > page.height) return;

    const std::array<int, 256> opacity = RampAt(painted.reveal), paint = RampAt(painted.lining);
    const auto& lining = painted.isBurning ? Embers : LiningSilver;
    const int maskStep = (mask.width << 16) / width; // in 65,536ths of a pixel
    std::uint8_t* out = pixels.data();
    for (int y = 0; y < height; ++y) {
        const std::uint8_t* in = &page.pixels[(std::size_t(painted.top + y) * page.width + painted.left) * 4];
        const std::uint8_t* maskRow = &mask.pixels[std::size_t(y * mask.height / height) * mask.width * 4];
        for (int x = 0; x < width; ++x, in += 4, out += 4) {
            const int red = maskRow[(x * maskStep >> 16) * 4];
            for (int channel = 0; channel < 3; ++channel)
                out[channel] = std::uint8_t((in[channel] * paint[red] + lining[channel] * (256 - paint[red])) >> 8);
            out[3] = std::uint8_t(in[3] * opacity[red] >> 8);
        }
    }
    if (IsOnDevice()) Upload();
}

}
