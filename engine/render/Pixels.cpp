#include "engine/render/Pixels.h"

#include "engine/core/files/LargePages.h"

#include <SDL.h>
#include <SDL_image.h>
#include <libdeflate.h>

#include <cstring>
#include <new>
#include <vector>

namespace Com::Velquor {
namespace {

constexpr std::size_t LargePage = 2 << 20;

std::uint8_t* MemoryFor(std::size_t size) {
    if (size < LargePage) return static_cast<std::uint8_t*>(std::malloc(size));
    size = (size + LargePage - 1) / LargePage * LargePage;
    void* memory = std::aligned_alloc(LargePage, size);
    if (memory) PreferLargePages(memory, size);
    return static_cast<std::uint8_t*>(memory);
}

// The four channels of a pixel, each with room for a difference. The other lanes are idle: the processor has no shorter vectors.
using Channels = short __attribute__((vector_size(16)));
using PackedChannels = std::uint8_t __attribute__((vector_size(8)));

Channels Read(const std::uint8_t* pixel) {
    std::uint32_t packed;
    std::memcpy(&packed, pixel, sizeof packed);
    return __builtin_convertvector(PackedChannels(std::uint64_t(packed)), Channels);
}

void Write(std::uint8_t* pixel, Channels channels) {
    const auto packed = std::uint32_t(std::uint64_t(__builtin_convertvector(channels, PackedChannels)));
    std::memcpy(pixel, &packed, sizeof packed);
}

Channels Magnitude(Channels value) { return value > -value ? value : -value; }

// Each pixel is stored as its surprise: the difference from whichever of its three neighbours the PNG standard would have guessed.
struct Guesser {
    void Add(Channels surprise, Channels above) {
        const Channels across = above - corner, down = left - corner;
        const Channels fromLeft = Magnitude(across), fromAbove = Magnitude(down), fromCorner = Magnitude(across + down);
        const Channels other = fromAbove <= fromCorner ? above : corner;
        const Channels guess = (fromLeft <= fromAbove) & (fromLeft <= fromCorner) ? left : other;
        left = (surprise + guess) & 255;
        corner = above;
    }

    Channels left{}, corner{};
};

// Some rows side by side, each a pixel behind the one above it: a single one would wait for its own results all the time.
template <int Count> void AddGuesses(const std::uint8_t* surprises, const std::uint8_t* rowAbove, std::uint8_t* rows, std::size_t rowSize) {
    Guesser guessers[Count];
    for (std::size_t step = 0; step < rowSize + (Count - 1) * 4; step += 4)
        for (int i = Count - 1; i >= 0; --i)
            if (const std::size_t at = step - i * 4; at < rowSize) {
                guessers[i].Add(Read(surprises + i * (1 + rowSize) + at), i > 0 ? guessers[i - 1].left : Read(rowAbove + at));
                Write(rows + i * rowSize + at, guessers[i].left);
            }
}

std::uint32_t NumberAt(std::string_view bytes, std::size_t at) {
    std::uint32_t number = 0;
    for (int i = 0; i < 4; ++i) number = number << 8 | std::uint8_t(bytes[at + i]);
    return number;
}

// A PNG as the cook writes all of ours, in a fifth of the time that a reader of every PNG takes. Empty for others.
Pixels OfCooked(std::string_view png, int width, int height) {
    constexpr std::string_view EightBitsOfRgba("\x08\x06\0\0\0", 5);
    constexpr std::uint8_t PaethFilter = 4;
    constexpr std::size_t HeaderEnd = 33, ChunkFrame = 12;
    if (png.size() < HeaderEnd + ChunkFrame || png.substr(24, 5) != EightBitsOfRgba || png.substr(HeaderEnd + 4, 4) != "IDAT") return {};
    const std::size_t packedSize = NumberAt(png, HeaderEnd);
    if (packedSize > png.size() - HeaderEnd - ChunkFrame) return {};

    constexpr int SideBySide = 4;
    const std::size_t rowSize = std::size_t(width) * 4, storedSize = (1 + rowSize) * height;
    Pixels pixels(rowSize * height, SideBySide * rowSize + height);
    // Each stored row begins with its filter. They lie so far behind where they go that none is written over before it is read.
    std::uint8_t* stored = pixels.data() + SideBySide * rowSize;
    const std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> unpacker(libdeflate_alloc_decompressor(),
                                                                                                     libdeflate_free_decompressor);
    if (libdeflate_zlib_decompress(unpacker.get(), png.data() + HeaderEnd + 8, packedSize, stored, storedSize, nullptr) !=
        LIBDEFLATE_SUCCESS)
        return {};
    for (int y = 0; y < height; ++y)
        if (stored[y * (1 + rowSize)] != PaethFilter) return {};

    const std::vector<std::uint8_t> nothing(rowSize);
    const std::uint8_t* above = nothing.data();
    for (int y = 0, count = 0; y < height; y += count) {
        const std::uint8_t* surprises = stored + y * (1 + rowSize) + 1;
        std::uint8_t* rows = &pixels[y * rowSize];
        count = y + SideBySide <= height ? SideBySide : 1;
        count == 1 ? AddGuesses<1>(surprises, above, rows, rowSize) : AddGuesses<SideBySide>(surprises, above, rows, rowSize);
        above = rows + (count - 1) * rowSize;
    }
    return pixels;
}

}

Pixels Pixels::Of(std::string_view pngOrJpeg, int width, int height) {
    if (Pixels pixels = OfCooked(pngOrJpeg, width, height); !pixels.empty()) return pixels;

    SDL_Surface* decoded = IMG_Load_RW(SDL_RWFromConstMem(pngOrJpeg.data(), int(pngOrJpeg.size())), 1);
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

Pixels::Pixels(std::size_t size, std::size_t spare) : bytes(MemoryFor(size + spare)), length(size) {
    if (!bytes) throw std::bad_alloc();
}

Pixels::Pixels(const Pixels& other) {
    if (other.empty()) return;
    Pixels copy(other.length);
    std::memcpy(copy.data(), other.bytes.get(), length = other.length);
    bytes = std::move(copy.bytes);
}

void Pixels::Multiply() {
    for (std::uint8_t *pixel = data(), *end = pixel + length; pixel < end; pixel += 4)
        if (const unsigned alpha = pixel[3]; alpha < 255)
            for (int channel = 0; channel < 3; ++channel) pixel[channel] = std::uint8_t((pixel[channel] * alpha + 127) / 255);
}

}
