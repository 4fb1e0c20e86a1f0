#pragma once
#include "engine/assets/Resources.h"
#include "engine/core/Color.h"
#include "engine/core/List.h"
#include "engine/render/PageStrip.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct SDL_Texture;

namespace Com::Velquor {

// A picture on the graphics device. It is decoded and uploaded when it is first drawn, so a game without a window does neither.
class Texture {
public:
    static constexpr const char* ResourceKind = "texture";
    static constexpr int MaxSide = 4096;

    static Ptr<Texture> Decode(std::string_view id, const ResourceBytes& bytes);
    // The next two functions return a checkered stand-in, and log an error, if there is no such picture or it isn't valid.
    static Ptr<Texture> Load(std::string_view id);
    static Ptr<Texture> FromPicture(std::string pngOrJpeg, std::string name);
    static Ptr<Texture> StandIn();
    // Whether these bytes begin like a picture that can be shown.
    static bool IsPicture(std::string_view bytes);

    // Makes an empty, transparent texture, which code then fills with pixels.
    Texture(int width, int height, std::string name = {});
    Texture(const Texture&) = delete;
    virtual ~Texture();

    const std::string& Name() const { return name; }
    int Width() const { return width; }
    int Height() const { return height; }
    // The size of the stored picture. `Halve` doesn't change it.
    int StoredWidth() const { return isHalved ? width * 2 : width; }
    int StoredHeight() const { return isHalved ? height * 2 : height; }

    // Loads an atlas page at half its width and height, for a weak device. Does nothing for other pictures, or if the page is already in
    // use.
    void Halve();

    // `SetPixels` and `GetPixels` take and return the colours of a block, in rows from its bottom left corner. Outside the texture,
    // `SetPixels` writes nothing and `GetPixels` returns clear colours.
    void Fill(Color color);
    void SetPixels(int x, int y, int blockWidth, int blockHeight, const List<Color>& colors);
    List<Color> GetPixels(int x, int y, int blockWidth, int blockHeight);
    // Shows what `SetPixels` has written.
    void Apply();
    // Counts the calls of `Apply`.
    int Revision() const { return revision; }

    // Decodes the picture on another thread. Call this shortly before the picture is shown, so that its first frame has only to upload it.
    void Prepare();

    // Copies the picture to the graphics device before it is first drawn, so that no frame has to wait for that. `mipLevel` says how many
    // smaller copies are made as well.
    void PutOnDevice(int mipLevel = 0) { Handle(mipLevel); }

    // Whether the device keeps smaller copies of the picture, to draw it smaller. It does so only for a picture that is never written to.
    bool HasMips() const { return !encoded.view.empty(); }
    // Whether a camera draws into it.
    virtual bool IsTarget() const { return false; }
    bool IsOnDevice() const { return handle; }
    // Frees the device's copy; the next draw makes a new one.
    void Release();

protected:
    friend class Renderer;
    friend class GlyphAtlas;
    friend class ScratchedCover;

    // The device's texture with this picture; null without a renderer.
    SDL_Texture* Handle();
    // The picture with its width and height halved `mipLevel` times. Use it to draw the picture that much smaller, as the device would
    // otherwise leave out lines.
    SDL_Texture* Handle(int mipLevel);
    void Resize(int newWidth, int newHeight);

private:
    struct Preparation;

    // Takes the graphics memory of another picture of the same size, which has been out of sight for a while and can be decoded again. Null
    // if there is none.
    SDL_Texture* TakeUnusedHandle();

    // Decodes the whole picture. Returns nothing if it is damaged.
    Pixels DecodeAll() const;
    // Frees the encoded picture. After that, the picture is only in `pixels` or, if it has a single colour, in `plain`.
    void ForgetEncoded() { encoded = {}, strips.clear(); }
    void KeepPixels();
    void PaintStandIn();
    void ReplaceDamaged();
    void Upload();
    // Decodes the picture and gives it to the device. Returns false if the picture is damaged.
    bool UploadEncoded();
    void UploadBlock(int x, int y, int blockWidth, int blockHeight, const std::uint8_t* premultiplied);

    std::string name;
    ResourceBytes encoded;
    std::vector<PageStrip> strips;            // the parts of an atlas page; empty for other textures
    std::unique_ptr<Preparation> preparation; // must be destroyed before `encoded`, which it reads
    int width, height;
    bool isHalved = false;
    int revision = 0;
    std::int64_t lastShown = 0; // the number of the frame in which the texture was last drawn
    Pixels pixels;              // straight alpha; empty unless code reads or changes them
    std::optional<Color> plain; // the colour of the whole texture while it has only one
    SDL_Texture* handle = nullptr;
    std::array<SDL_Texture*, 2> mips{}; // copies of half and of a quarter of its width and height
    int mipsDrawn = 0;                  // how many of the mips show the present picture
};

}
