/*
 * Draws lists of textured quads with SDL, in the window or on a texture, and reads the window's
 * picture back. `Draw` leaves a window picture pending in `hasPicture`, and either `Present` or
 * `Finish` then uses it up. The renderer also keeps plain pointers to its textures, by which it
 * counts their memory, releases those unseen for long and checks whether a list can still be
 * drawn.
 */
#include "engine/render/Renderer.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace Com::Velquor {
namespace {

Renderer* current = nullptr;
// Counts up before each use, so the first serial is 1 and 0 never stands for a renderer.
int lastRenderer = 0;

}

Color Picture::At(int x, int y) const {
    if (x < 0 || x >= width) ThrowRange(x, width);
    if (y < 0 || y >= height) ThrowRange(y, height);
    const std::uint8_t* pixel = &rgba[(std::size_t(y) * width + x) * 4];
    return {pixel[0] / 255.f, pixel[1] / 255.f, pixel[2] / 255.f, pixel[3] / 255.f};
}

bool Picture::SavePng(const std::string& path) const {
    // A failure here needs no report of its own, because saving then fails too and is logged
    // below.
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    // The surface borrows the bytes of `rgba` and doesn't free them. They are only read, which is
    // why the cast from const does no harm.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(rgba.data()), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    const bool isSaved = surface && !rgba.empty() && IMG_SavePNG(surface, path.c_str()) == 0;
    if (!isSaved) Log::Error("The picture " + path + " can't be saved: " + (rgba.empty() ? "there is no window" : SDL_GetError()));
    SDL_FreeSurface(surface);
    return isSaved;
}

Renderer* Renderer::Current() { return current; }

Renderer::Renderer(SDL_Window* window) : serial(++lastRenderer) {
    // SDL reads the batching hint when it creates the renderer, and the scale quality whenever it
    // creates a texture, so both must be set before either exists.
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    device = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
    if (!device) throw std::runtime_error(std::string("No graphics device: ") + SDL_GetError());
#ifdef __GLIBC__
    // Memory blocks of a megabyte or more, such as pictures, go back to the system as soon as they are freed, and leave no holes in the
    // heap.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    // Freed memory at the heap's end, up to 16 MB, isn't given back to the system, as the next frame needs it again.
    mallopt(M_TRIM_THRESHOLD, 16 << 20);
#endif
    current = this;
    white = Create<Texture>(1, 1, "white");
    white->Fill({1, 1, 1, 1});
}

// Textures go first, as destroying the device also destroys its SDL textures. The loop relies on
// `Release` taking the texture off the list.
Renderer::~Renderer() {
    while (!textures.empty()) textures.back()->Release();
    SDL_DestroyRenderer(device);
    current = nullptr;
}

void Renderer::SetViewport(int x, int y, int width, int height) { viewport = {x, y, width, height}; }

void Renderer::Draw(const DrawList& list, Texture* target) {
    if (target && !target->Handle()) return;
    SDL_SetRenderTarget(device, target ? target->Handle() : nullptr);
    // A texture starts out transparent, the window opaque black. Clearing ignores the viewport, so
    // the window's borders around the picture turn black too.
    SDL_SetRenderDrawColor(device, 0, 0, 0, target ? 0 : 255);
    SDL_RenderClear(device);
    if (!target) {
        const SDL_Rect area{viewport[0], viewport[1], viewport[2], viewport[3]};
        SDL_RenderSetViewport(device, &area);
        hasPicture = true;
    }
    // All new pictures begin to decode before the first is needed, so that threads can do it at the same time.
    for (const DrawList::Batch& batch : list.Batches())
        if (batch.texture) batch.texture->lastShown = Clock::Frame(), batch.texture->Prepare();
    for (const DrawList::Batch& batch : list.Batches()) {
        SDL_Texture* texture = (batch.texture ? batch.texture : white.Get())->Handle(batch.mipLevel);
        // A texture can't be read while it is being drawn into, so batches that show the target
        // itself are left out.
        if (!texture || (target && batch.texture == target)) continue;
        const int quadCount = int(batch.quads.size());
        // The index list only grows and serves every batch, since the pattern is the same from
        // vertex 0 on. Each quad has 4 vertices and 6 indices: if 12 indices exist, `first` starts
        // at 12 / 6 * 4 = 8, and the next quad gets 8, 9, 10, 8, 10, 11.
        for (int first = int(quadIndices.size()) / 6 * 4; first < quadCount * 4; first += 4)
            quadIndices.insert(quadIndices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        // Position, colour and texture coordinates lie interleaved in the vertices, so one stride
        // serves for all three. The batch must have at least one quad.
        const DrawList::Vertex& vertex = batch.quads[0][0];
        constexpr int stride = sizeof vertex;
        SDL_RenderGeometryRaw(device, texture, &vertex.x, stride, reinterpret_cast<const SDL_Color*>(&vertex.rgba), stride, &vertex.u,
                              stride, quadCount * 4, quadIndices.data(), quadCount * 6, sizeof(int));
    }
    if (target) SDL_SetRenderTarget(device, nullptr);
}

// Compares pointers without following them, so a list may still name textures that no longer
// exist.
bool Renderer::CanDraw(const DrawList& list) const {
    return std::ranges::all_of(
        list.Batches(), [&](const DrawList::Batch& batch) { return !batch.texture || std::ranges::count(textures, batch.texture) > 0; });
}

void Renderer::Present() {
    if (std::exchange(hasPicture, false)) SDL_RenderPresent(device);
}

void Renderer::Finish() {
    const SDL_Rect corner{viewport[0], viewport[1], 1, 1};
    std::uint32_t pixel = 0;
    // Reading even one pixel back forces the device to finish its work; the value itself isn't
    // used. `Present` has nothing left to show afterwards.
    if (std::exchange(hasPicture, false)) SDL_RenderReadPixels(device, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
}

void Renderer::ReleaseUnseen() {
    while (!prepared.empty()) prepared.back()->Release();
    // Walks over a copy, as `Release` changes the list. Textures without encoded bytes are kept,
    // because what was drawn or filled into them couldn't be decoded again.
    for (Texture* texture : std::vector(textures))
        if (!texture->encoded.view.empty() && Clock::Frame() - texture->lastShown > 60 * Clock::FramesPerSecond) texture->Release();
}

void Renderer::ReturnMemory() {
#ifdef __GLIBC__
    malloc_trim(0); // also gives back freed pages that lie between used ones
#endif
}

std::int64_t Renderer::TextureBytes() const {
    std::int64_t bytes = 0;
    for (const Texture* texture : textures) {
        const std::int64_t whole = std::int64_t(texture->width) * texture->height * 4;
        // The smaller copies have a half and a quarter of the side length: 1024 by 1024 pixels
        // take 4 MB, plus 1 MB and 256 KB if both exist.
        bytes += whole + (texture->mips[0] ? whole / 4 : 0) + (texture->mips[1] ? whole / 16 : 0);
    }
    return bytes;
}

void Renderer::RedrawMips() {
    for (Texture* texture : textures) texture->mipsDrawn = 0;
    Scene::Touch();
}

Picture Renderer::Read() {
    const SDL_Rect area{viewport[0], viewport[1], viewport[2], viewport[3]};
    Picture picture{area.w, area.h, std::vector<std::uint8_t>(std::size_t(area.w) * area.h * 4)};
    if (SDL_RenderReadPixels(device, &area, SDL_PIXELFORMAT_RGBA32, picture.rgba.data(), area.w * 4) != 0) return {};
    // The window's alpha has no meaning for the picture, and a saved PNG might look transparent
    // with it.
    for (std::size_t alpha = 3; alpha < picture.rgba.size(); alpha += 4) picture.rgba[alpha] = 255;
    return picture;
}

}
