#include "engine/render/ScratchedCover.h"

#include "engine/render/Material.h"
#include "engine/render/Sprite.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Com::Velquor {
namespace {

constexpr const char* KeptCover = "_ScratchedCover";
constexpr int LiningSilver[] = {232, 228, 240};

// For each red of a mask, how far it is above the threshold, from 0 to 256. The short ramp smooths the edge.
std::array<int, 256> RampAt(float threshold) {
    constexpr float Breadth = 0.16f;
    std::array<int, 256> ramp;
    for (int red = 0; red < 256; ++red) ramp[red] = int(256 * std::clamp((float(red) / 255 - threshold) / Breadth + 0.5f, 0.f, 1.f));
    ramp.front() = 0, ramp.back() = 256;
    return ramp;
}

}

Texture* ScratchedCover::Of(Material& material, Sprite& sprite) {
    const Ptr<Texture> mask = material.GetTexture(Mask);
    Texture* page = sprite.GetTexture();
    if (!mask || !page) return nullptr;
    if (!material.GetTexture(KeptCover)) material.SetTexture(KeptCover, Create<ScratchedCover>());
    auto& cover = static_cast<ScratchedCover&>(*material.GetTexture(KeptCover));

    const auto across = [&](float share) { return int(std::lround(share * float(page->width))); };
    const auto down = [&](float share) { return int(std::lround(share * float(page->height))); };
    const Rect& uv = sprite.UV();
    const Sources sources{.page = page,
                          .mask = mask.Get(),
                          .left = across(uv.min.x),
                          .top = down(1 - uv.max.y),
                          .maskRevision = mask->Revision(),
                          .reveal = material.GetFloat(RevealThreshold),
                          .lining = material.GetFloat(LiningThreshold)};
    if (std::exchange(cover.painted, sources) != sources) {
        cover.Resize(across(uv.Width()), down(uv.Height()));
        cover.Paint(*page, *mask);
    }
    return &cover;
}

void ScratchedCover::Paint(Texture& page, Texture& mask) {
    for (Texture* texture : {&page, &mask, static_cast<Texture*>(this)}) texture->KeepPixels();
    if (painted.left < 0 || painted.top < 0 || painted.left + width > page.width || painted.top + height > page.height) return;

    const std::array<int, 256> opacity = RampAt(painted.reveal), paint = RampAt(painted.lining);
    const int maskStep = (mask.width << 16) / width; // in 65,536ths of a pixel
    std::uint8_t* out = pixels.data();
    for (int y = 0; y < height; ++y) {
        const std::uint8_t* in = &page.pixels[(std::size_t(painted.top + y) * page.width + painted.left) * 4];
        const std::uint8_t* maskRow = &mask.pixels[std::size_t(y * mask.height / height) * mask.width * 4];
        for (int x = 0; x < width; ++x, in += 4, out += 4) {
            const int red = maskRow[(x * maskStep >> 16) * 4];
            for (int channel = 0; channel < 3; ++channel)
                out[channel] = std::uint8_t((in[channel] * paint[red] + LiningSilver[channel] * (256 - paint[red])) >> 8);
            out[3] = std::uint8_t(in[3] * opacity[red] >> 8);
        }
    }
    if (IsOnDevice()) Upload();
}

}
