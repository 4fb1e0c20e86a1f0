/*
 * Holds picture bytes in plain `malloc` memory or, from 2 MB up, in aligned blocks that suit large
 * pages; `free` releases both kinds. `Of` decodes into such memory, while `Multiply` and `Divide`
 * change colours in place.
 */
#include "engine/render/Pixels.h"

#include "engine/core/files/LargePages.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <new>

namespace Com::Velquor {
namespace {

constexpr std::size_t LargePage = 2 << 20;

std::uint8_t* MemoryFor(std::size_t size) {
    if (size < LargePage) return static_cast<std::uint8_t*>(std::malloc(size));
    // `aligned_alloc` wants a multiple of the alignment, so 3 MB become 4 MB. `length` still holds
    // the size asked for.
    size = (size + LargePage - 1) / LargePage * LargePage;
    void* memory = std::aligned_alloc(LargePage, size);
    if (memory) PreferLargePages(memory, size);
    return static_cast<std::uint8_t*>(memory);
}

}

Pixels Pixels::Of(std::string_view pngOrJpeg, int width, int height) {
    SDL_Surface* decoded = IMG_Load_RW(SDL_RWFromConstMem(pngOrJpeg.data(), int(pngOrJpeg.size())), 1);
    // The conversion runs before `exchange` hands over the old surface to be freed. If it fails,
    // `decoded` is null and the result stays empty.
    if (decoded && decoded->format->format != SDL_PIXELFORMAT_RGBA32)
        SDL_FreeSurface(std::exchange(decoded, SDL_ConvertSurfaceFormat(decoded, SDL_PIXELFORMAT_RGBA32, 0)));
    Pixels pixels;
    if (decoded && decoded->w == width && decoded->h == height) {
        pixels = Pixels(std::size_t(width) * height * 4);
        SDL_ConvertPixels(width, height, SDL_PIXELFORMAT_RGBA32, decoded->pixels, decoded->pitch, SDL_PIXELFORMAT_RGBA32, pixels.data(),
                          width * 4);
    }
    SDL_FreeSurface(decoded);
    return pixels;
}

Pixels::Pixels(std::size_t size) : bytes(MemoryFor(size)), length(size) {
    if (!bytes) throw std::bad_alloc();
}

Pixels::Pixels(const Pixels& other) {
    if (other.empty()) return;
    Pixels copy(other.length);
    std::memcpy(copy.data(), other.bytes.get(), length = other.length);
    bytes = std::move(copy.bytes);
}

// Rounds to the nearest: 200 at alpha 128 gives (25600 + 127) / 255 = 100.
void Pixels::Multiply() {
    for (std::uint8_t *pixel = data(), *end = pixel + length; pixel < end; pixel += 4)
        if (const unsigned alpha = pixel[3]; alpha < 255)
            for (int channel = 0; channel < 3; ++channel) pixel[channel] = std::uint8_t((pixel[channel] * alpha + 127) / 255);
}

// Rounding loses a little: 100 at alpha 128 gives (25500 + 64) / 128 = 199, not 200. Alpha 0 is
// skipped, as it would divide by zero, and the limit of 255 catches colours above their alpha.
void Pixels::Divide() {
    for (std::uint8_t *pixel = data(), *end = pixel + length; pixel < end; pixel += 4)
        if (const unsigned alpha = pixel[3]; alpha > 0 && alpha < 255)
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = std::uint8_t(std::min((pixel[channel] * 255 + alpha / 2) / alpha, 255u));
}

}
