#pragma once

#include <array>
#include <memory>
#include <string>

struct SDL_Window;
union SDL_Event;

namespace Com::Velquor {

class Renderer;

// The game's window and its renderer. The game's picture has a fixed shape; bars fill the rest of the window. What the player does is
// reported to `Input`, `Screen` and `Device`.
class Window {
public:
    struct Options {
        std::string title = "Corvane";
        int width = 0, height = 0; // if 0, the window fills most of the display; off screen it has Screen::ReferenceSize
        bool isOffScreen = false;  // the game draws into memory, which works without a display
    };

    static bool HasDisplay();

    // Throws when there is no way to draw.
    explicit Window(const Options& options);
    Window(const Window&) = delete;
    ~Window();

    bool IsOffScreen() const { return isOffScreen; }
    // Handles what the player has done with mouse, keys and window. Call it before each frame.
    void ReadEvents();
    // Turns the window if the picture's orientation has changed, and fits the picture into it. The window has a size of its own for each
    // orientation.
    void FitPicture();
    void Present();

private:
    struct Size {
        int width = 0, height = 0;
    };

    void Handle(const SDL_Event& event);
    void Turn();
    void Close();

    SDL_Window* window = nullptr;
    std::unique_ptr<Renderer> renderer;
    bool isOffScreen, isPortrait;
    int left = 0, top = 0, height = 0;  // of the picture, in pixels
    std::array<int, 2> offScreenSize{}; // {the long side, the short side}
    std::array<Size, 2> keptSizes;      // the window's latest size in landscape, and in portrait
};

}
