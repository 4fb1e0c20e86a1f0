/*
 * Splits an atlas page into its WebP strips and decodes them one at a time. `Of` finds where each
 * strip ends from the headers alone, and `Decode` unpacks a single strip, averaging blocks of 2 by
 * 2 pixels if half the size is wanted. Strips only view the page's bytes, so those must outlive
 * them.
 */
#include "engine/render/PageStrip.h"

#include <webp/decode.h>

#include <cstring>

namespace Com::Velquor {
namespace {

const std::uint8_t* BytesOf(std::string_view text) { return reinterpret_cast<const std::uint8_t*>(text.data()); }

// The mean of four pixels, two channels at a time.
std::uint32_t MeanOf(const std::uint8_t* above, const std::uint8_t* below) {
    // Each 16-bit half of a sum holds one channel. The largest sum, 4 * 255 + 2 = 1022, fits, so
    // nothing carries into the neighbour. The added 2 rounds: 1, 2, 2 and 2 give 9 >> 2 = 2.
    constexpr std::uint32_t Channels = 0x00ff00ff, Half = 0x00020002;
    std::uint32_t pixels[4];
    std::memcpy(pixels, above, 8);
    std::memcpy(pixels + 2, below, 8);
    std::uint32_t even = Half, odd = Half;
    for (const std::uint32_t pixel : pixels) even += pixel & Channels, odd += pixel >> 8 & Channels;
    return (even >> 2 & Channels) | (odd >> 2 & Channels) << 8;
}

}

std::vector<PageStrip> PageStrip::Of(std::string_view page) {
    constexpr std::size_t SizeAt = 4, SizeEnd = 8;
    std::vector<PageStrip> strips;
    while (!page.empty()) {
        PageStrip strip;
        if (!page.starts_with("RIFF") || !WebPGetInfo(BytesOf(page), page.size(), &strip.width, &strip.height)) return {};
        std::size_t size = SizeEnd;
        // RIFF stores the length of what follows its first 8 bytes, lowest byte first.
        for (std::size_t i = 0; i < 4; ++i) size += std::size_t(std::uint8_t(page[SizeAt + i])) << 8 * i;
        if (size > page.size() || (!strips.empty() && strip.width != strips[0].width)) return {};
        strip.webp = page.substr(0, size);
        page.remove_prefix(size);
        strips.push_back(strip);
    }
    return strips;
}

Pixels PageStrip::Decode(bool isHalved) const {
    const std::size_t rowSize = std::size_t(width) * 4;
    Pixels whole(rowSize * height);
    if (!WebPDecodeRGBAInto(BytesOf(webp), webp.size(), whole.data(), whole.size(), int(rowSize))) return {};
    if (!isHalved) return whole;

    // An odd last row or column is dropped: 5 pixels become 2.
    Pixels halved(std::size_t(width / 2) * (height / 2) * 4);
    std::uint8_t* out = halved.data();
    for (int y = 0; y + 1 < height; y += 2) {
        const std::uint8_t *above = &whole[y * rowSize], *below = above + rowSize;
        for (int x = 0; x + 1 < width; x += 2, out += 4) {
            const std::uint32_t mean = MeanOf(above + x * 4, below + x * 4);
            std::memcpy(out, &mean, sizeof mean);
        }
    }
    return halved;
}

}
