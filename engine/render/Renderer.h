#pragma once
#include "engine/core/Color.h"
#include "engine/core/Object.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

struct SDL_Renderer;
struct SDL_Window;

namespace Com::Velquor {

class DrawList;
class Texture;

// Pixels read back from the graphics device: RGBA, rows from the top.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;

    Color At(int x, int y) const;
    // Writes the picture to a PNG file. If that fails, logs it and returns false.
    bool SavePng(const std::string& path) const;
};

// The graphics device of the one window. There is none in a game without a window, and then nothing is drawn.
class Renderer {
public:
    static Renderer* Current();

    // Throws when the window can't be drawn into.
    explicit Renderer(SDL_Window* window);
    Renderer(const Renderer&) = delete;
    ~Renderer();

    // Sets which part of the window the picture fills, in pixels from the window's top left corner.
    void SetViewport(int x, int y, int width, int height);
    // Draws the list in the window, or on `target` if there is one. What was there before is erased.
    void Draw(const DrawList& list, Texture* target = nullptr);
    // Whether the device still has all textures that the list uses.
    bool CanDraw(const DrawList& list) const;
    // Shows the window's picture, if one was drawn since the last call.
    void Present();
    // Ends a frame of a window that can't be seen. Waits until the device has drawn it, as unfinished pictures would pile up otherwise.
    void Finish();
    // Frees the device's copies of pictures that haven't been drawn for a minute, and all that was decoded in advance but never drawn. The
    // next draw makes new ones.
    void ReleaseUnseen();
    // Gives freed memory back to the system. This takes a whole frame, so call it while a loading screen still covers the game.
    void ReturnMemory();
    // Draws the smaller copies of pictures anew. Call this if the graphics device has lost what was drawn into textures.
    void RedrawMips();
    // The picture that was drawn and not presented yet.
    Picture Read();

    // Each renderer has another number. If the number has changed, there is a new graphics device, and what was drawn into textures on the
    // old one is lost.
    int Serial() const { return serial; }
    int TextureCount() const { return int(textures.size()); }
    std::int64_t TextureBytes() const;
    // Counts the pictures that are decoded ahead of their first frame.
    int PreparedCount() const { return int(prepared.size()); }

private:
    friend class Texture;

    SDL_Renderer* device;
    int serial;
    std::array<int, 4> viewport{};
    bool hasPicture = false;
    std::vector<Texture*> textures, prepared;
    std::vector<int> quadIndices;
    Ptr<Texture> white;
};

}
