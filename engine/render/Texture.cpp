#include "engine/render/Texture.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/files/Aside.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"

#include <SDL.h>
#include <SDL_image.h>
#include <SDL_opengl.h>

#include <algorithm>
#include <cstring>
#include <deque>

namespace Com::Velquor {
namespace {

// A new picture can take over the device texture of another one of the same size, if that hasn't been drawn for `FramesInMind` frames.
// Pictures with more than `LargestLent` pixels keep theirs, as they take long to decode again.
constexpr int FramesInMind = Clock::FramesPerSecond, LargestLent = 1 << 20;

struct Size {
    int width = 0, height = 0;
    bool IsValid() const { return width > 0 && height > 0 && width <= Texture::MaxSide && height <= Texture::MaxSide; }
};

// Whether this segment of a JPEG may stand before the one with the picture's size. Only comments, tables and the notes of programs may, as
// they can't change the size.
bool IsSteppedOver(int marker) {
    return (marker >= 0xffe0 && marker <= 0xffef) || marker == 0xfffe || marker == 0xffdb || marker == 0xffc4 || marker == 0xffdd;
}

// Returns the size of a PNG or JPEG, read from its header. Empty if the header is unusual, as a decoder might then find another, huge size.
Size SizeOf(std::string_view bytes) {
    const auto word = [&](std::size_t at) { return std::uint8_t(bytes[at]) << 8 | std::uint8_t(bytes[at + 1]); };
    if (bytes.starts_with("\x89PNG\r\n\x1a\n") && bytes.size() >= 24)
        return bytes.substr(12, 4) != "IHDR" || word(16) || word(20) ? Size{} : Size{word(18), word(22)};
    if (!bytes.starts_with("\xff\xd8")) return {};
    for (std::size_t at = 2; at + 9 <= bytes.size();) {
        const int marker = word(at), length = word(at + 2);
        if (marker >= 0xffc0 && marker <= 0xffc2) return {word(at + 7), word(at + 5)};
        const bool isFiller = marker == 0xffff;
        if (!isFiller && (!IsSteppedOver(marker) || length < 2)) return {};
        at += isFiller ? 1 : 2 + length;
    }
    return {};
}

Color StandInColor(int x, int y, int side) { return (x * 8 / side + y * 8 / side) % 2 ? Color{1, 0, 1, 1} : Color{0.2f, 0, 0.2f, 1}; }

void Write(std::uint8_t* pixel, Color color) {
    for (const float channel : {color.r, color.g, color.b, color.a})
        *pixel++ = std::uint8_t(channel > 0 ? std::min(channel, 1.f) * 255 + 0.5f : 0);
}

// Makes the device let go of the texture that was drawn to last. Otherwise it would keep the texture in memory even after that is
// destroyed.
void ForgetTarget(SDL_Renderer* device) {
    using Attach = void (*)(GLenum target, GLenum attachment, GLenum kind, GLuint texture, GLint level);
    SDL_RendererInfo info;
    if (SDL_RenderFlush(device) != 0 || SDL_GetRendererInfo(device, &info) != 0 || !std::string_view(info.name).starts_with("opengl"))
        return;
    if (const auto attach = reinterpret_cast<Attach>(SDL_GL_GetProcAddress("glFramebufferTexture2D")))
        attach(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, 0, 0);
}

// Sets the blending for premultiplied colours. With it, a picture looks the same whether it is drawn to the screen directly, or first into
// an empty texture.
void SetBlending(SDL_Texture* handle) {
    SDL_SetTextureBlendMode(handle,
                            SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                                       SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD));
}

}

// Decodes a picture on other threads, and keeps the pixels until they are uploaded. An atlas page is stored in several strips, which are
// decoded at the same time.
struct Texture::Preparation {
    explicit Preparation(Texture* picture) : picture(picture) {
        Renderer::Current()->prepared.push_back(picture);
        for (const PageStrip& strip : picture->strips)
            strips.emplace_back([strip, isHalved = picture->isHalved] { return strip.Decode(isHalved); }, true);
        if (!strips.empty()) return;
        IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); // loads the decoders now, as two threads must not do so at the same time
        const auto decode = [bytes = picture->encoded.view, width = picture->width, height = picture->height] {
            Pixels decoded = Pixels::Of(bytes, width, height);
            decoded.Multiply();
            SDL_TLSCleanup(); // frees the memory that SDL uses for this thread's error messages
            return decoded;
        };
        strips.emplace_back(decode, true);
    }
    Preparation(const Preparation&) = delete;
    ~Preparation() {
        if (Renderer::Current()) std::erase(Renderer::Current()->prepared, picture);
    }

    Texture* picture;
    std::deque<Aside<Pixels>> strips;
};

Ptr<Texture> Texture::Decode(std::string_view id, const ResourceBytes& bytes) {
    std::vector<PageStrip> strips = PageStrip::Of(bytes.view);
    Size size = SizeOf(bytes.view);
    for (const PageStrip& strip : strips) size = {strip.width, size.height + strip.height};
    if (!size.IsValid()) throw std::runtime_error("it is no picture");
    const Ptr<Texture> texture = Create<Texture>(size.width, size.height, std::string(id));
    texture->encoded = bytes;
    texture->strips = std::move(strips);
    return texture;
}

Ptr<Texture> Texture::Load(std::string_view id) {
    const Ptr<Texture> texture = Resources::Load<Texture>(id);
    return texture ? texture : StandIn();
}

Ptr<Texture> Texture::FromPicture(std::string pngOrJpeg, std::string name) {
    const Ptr<std::string> kept = Create<std::string>(std::move(pngOrJpeg));
    if (IsPicture(*kept)) return Decode(name, {*kept, kept.GetKeeper()});
    Log::Error("The texture [" + name + "] is no picture");
    return StandIn();
}

bool Texture::IsPicture(std::string_view bytes) { return SizeOf(bytes).IsValid(); }

Ptr<Texture> Texture::StandIn() {
    Ptr<Texture> texture = Create<Texture>(64, 64, "missing");
    texture->KeepPixels();
    texture->PaintStandIn();
    return texture;
}

Texture::Texture(int width, int height, std::string name)
    : name(std::move(name)), width(std::clamp(width, 1, MaxSide)), height(std::clamp(height, 1, MaxSide)) {}

Texture::~Texture() { Release(); }

void Texture::PaintStandIn() {
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) Write(&pixels[(y * width + x) * 4], StandInColor(x, y, std::min(width, height)));
}

void Texture::Halve() {
    if (strips.empty() || isHalved || handle || preparation || !pixels.empty()) return;
    isHalved = true;
    width /= 2, height /= 2;
}

void Texture::Prepare() {
    if (Renderer::Current() && !handle && !preparation && pixels.empty() && !encoded.view.empty())
        preparation = std::make_unique<Preparation>(this);
}

Pixels Texture::DecodeAll() const {
    if (strips.empty()) return Pixels::Of(encoded.view, width, height);
    Pixels all(std::size_t(width) * height * 4);
    std::uint8_t* next = all.data();
    for (const PageStrip& strip : strips) {
        Pixels part = strip.Decode(isHalved);
        if (part.empty()) return {};
        std::memcpy(next, part.data(), part.size());
        next += part.size();
    }
    all.Divide();
    return all;
}

void Texture::KeepPixels() {
    preparation = nullptr;
    if (pixels.empty() && !encoded.view.empty()) pixels = DecodeAll();
    if (!pixels.empty()) return;
    if (!encoded.view.empty()) return ReplaceDamaged();
    pixels = Pixels(std::size_t(width) * height * 4);
    if (plain) {
        std::uint8_t pixel[4];
        Write(pixel, *std::exchange(plain, {}));
        for (std::size_t at = 0; at < pixels.size(); at += sizeof pixel) std::memcpy(&pixels[at], pixel, sizeof pixel);
        return;
    }
    std::memset(pixels.data(), 0, pixels.size());
}

void Texture::ReplaceDamaged() {
    Log::Error("The texture [" + name + "] is damaged");
    ForgetEncoded();
    KeepPixels();
    PaintStandIn();
}

void Texture::Fill(Color color) {
    preparation = nullptr;
    ForgetEncoded();
    pixels = {};
    plain = color;
}

void Texture::SetPixels(int x, int y, int blockWidth, int blockHeight, const List<Color>& colors) {
    KeepPixels();
    ForgetEncoded();
    for (int row = std::max(0, -y); row < blockHeight && y + row < height; ++row)
        for (int column = std::max(0, -x); column < blockWidth && x + column < width; ++column)
            Write(&pixels[((height - 1 - y - row) * width + x + column) * 4], colors[row * blockWidth + column]);
}

List<Color> Texture::GetPixels(int x, int y, int blockWidth, int blockHeight) {
    KeepPixels();
    List<Color> colors;
    colors.Reserve(blockWidth * blockHeight);
    for (int row = y; row < y + blockHeight; ++row)
        for (int column = x; column < x + blockWidth; ++column) {
            Color& color = colors.Add(Color::Clear());
            if (row < 0 || row >= height || column < 0 || column >= width) continue;
            const std::uint8_t* pixel = &pixels[((height - 1 - row) * width + column) * 4];
            color = {pixel[0] / 255.f, pixel[1] / 255.f, pixel[2] / 255.f, pixel[3] / 255.f};
        }
    return colors;
}

void Texture::Apply() {
    ++revision;
    if (handle) Upload();
    Scene::Touch();
}

void Texture::Upload() {
    mipsDrawn = 0;
    // The pixels of a picture are kept only if code reads or changes them. Otherwise the picture is decoded for each upload.
    if (pixels.empty() && !encoded.view.empty()) {
        if (UploadEncoded()) return;
        ReplaceDamaged();
    }
    KeepPixels();
    Pixels premultiplied = pixels;
    premultiplied.Multiply();
    SDL_UpdateTexture(handle, nullptr, premultiplied.data(), width * 4);
}

bool Texture::UploadEncoded() {
    if (!preparation) preparation = std::make_unique<Preparation>(this);
    const std::unique_ptr<Preparation> prepared = std::move(preparation);
    int top = 0;
    for (Aside<Pixels>& strip : prepared->strips) {
        Pixels premultiplied = strip.Take();
        if (premultiplied.empty()) return false;
        const int rows = int(premultiplied.size() / 4) / width;
        UploadBlock(0, top, width, rows, premultiplied.data());
        top += rows;
    }
    return true;
}

void Texture::UploadBlock(int x, int y, int blockWidth, int blockHeight, const std::uint8_t* premultiplied) {
    const SDL_Rect block{x, y, blockWidth, blockHeight};
    if (Handle()) SDL_UpdateTexture(handle, &block, premultiplied, blockWidth * 4);
}

SDL_Texture* Texture::TakeUnusedHandle() {
    if (IsTarget() || encoded.view.empty() || width * height > LargestLent) return nullptr;
    std::vector<Texture*>& textures = Renderer::Current()->textures;
    const auto unused = std::ranges::find_if(textures, [&](const Texture* other) {
        return other->width == width && other->height == height && !other->encoded.view.empty() &&
               Clock::Frame() - other->lastShown > FramesInMind;
    });
    if (unused == textures.end()) return nullptr;
    SDL_Texture* taken = std::exchange((*unused)->handle, nullptr);
    mips = std::exchange((*unused)->mips, {});
    textures.erase(unused);
    return taken;
}

SDL_Texture* Texture::Handle() {
    Renderer* renderer = Renderer::Current();
    if (handle || !renderer) return handle;
    // Takes over the device texture of a picture of the same size that isn't shown. Making a new one takes far longer than filling one, and
    // the lobby has a hundred pictures of one size.
    handle = TakeUnusedHandle();
    if (!handle)
        handle = SDL_CreateTexture(renderer->device, SDL_PIXELFORMAT_RGBA32,
                                   IsTarget() ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC, width, height);
    if (!handle) return nullptr;
    lastShown = Clock::Frame();
    renderer->textures.push_back(this);
    SetBlending(handle);
    if (!pixels.empty() || !encoded.view.empty() || plain) Upload();
    return handle;
}

SDL_Texture* Texture::Handle(int mipLevel) {
    SDL_Texture* shown = Handle();
    if (!shown || !HasMips()) return shown;
    SDL_Renderer* device = Renderer::Current()->device;
    for (int i = 0; i < std::min(mipLevel, int(mips.size())); ++i) {
        SDL_Texture*& mip = mips[i];
        if (!mip) {
            mip = SDL_CreateTexture(device, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, std::max(width >> (i + 1), 1),
                                    std::max(height >> (i + 1), 1));
            if (!mip) return shown;
            SetBlending(mip);
        }
        if (mipsDrawn <= i) {
            SDL_Texture* target = SDL_GetRenderTarget(device);
            SDL_SetRenderTarget(device, mip);
            SDL_SetRenderDrawColor(device, 0, 0, 0, 0);
            SDL_RenderClear(device);
            SDL_RenderCopy(device, shown, nullptr, nullptr);
            ForgetTarget(device);
            SDL_SetRenderTarget(device, target);
            mipsDrawn = i + 1;
        }
        shown = mip;
    }
    return shown;
}

void Texture::Release() {
    preparation = nullptr;
    for (SDL_Texture*& mip : mips)
        if (mip) SDL_DestroyTexture(std::exchange(mip, nullptr));
    mipsDrawn = 0;
    if (!handle) return;
    SDL_DestroyTexture(std::exchange(handle, nullptr));
    std::erase(Renderer::Current()->textures, this);
}

void Texture::Resize(int newWidth, int newHeight) {
    newWidth = std::clamp(newWidth, 1, MaxSide), newHeight = std::clamp(newHeight, 1, MaxSide);
    if (newWidth == width && newHeight == height) return;
    Release();
    pixels = {};
    plain.reset();
    width = newWidth, height = newHeight;
}

}
