/*
 * Opens an SDL window, or an off-screen surface when there is no display, and keeps the picture
 * centred in it with the shape of Screen::ReferenceSize. ReadEvents passes each waiting event to
 * Handle, which translates it for Input, Device or the renderer; then FitPicture measures the
 * window, places the viewport and reports the picture's size to Screen. Pointer positions depend
 * on `left`, `top` and `height` from the last FitPicture. The constructor calls it once, so they
 * are set before the first event.
 */
#include "engine/platform/Window.h"

#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Com::Velquor {
namespace {

// The Command or Windows key counts as control, so that the usual shortcuts work on a Mac, too.
KeyModifiers ModifiersOf(const SDL_Keysym& key) {
    return {.shift = (key.mod & KMOD_SHIFT) != 0, .control = (key.mod & (KMOD_CTRL | KMOD_GUI)) != 0};
}

Key KeyOf(const SDL_Keysym& key) {
    static constexpr std::pair<SDL_Keycode, Key> shortcuts[] = {
        {SDLK_a, Key::SelectAll}, {SDLK_x, Key::Cut}, {SDLK_c, Key::Copy}, {SDLK_v, Key::Paste}};
    // Shortcuts come first and count only with control held. A plain letter ends as Key::None,
    // since its text arrives separately through SDL_TEXTINPUT.
    for (const auto& [code, named] : shortcuts)
        if (code == key.sym && ModifiersOf(key).control) return named;
    static constexpr std::pair<SDL_Keycode, Key> keys[] = {{SDLK_BACKSPACE, Key::Backspace},
                                                           {SDLK_DELETE, Key::Delete},
                                                           {SDLK_RETURN, Key::Enter},
                                                           {SDLK_KP_ENTER, Key::Enter},
                                                           {SDLK_ESCAPE, Key::Escape},
                                                           {SDLK_AC_BACK, Key::Escape},
                                                           {SDLK_TAB, Key::Tab},
                                                           {SDLK_SPACE, Key::Space},
                                                           {SDLK_LEFT, Key::Left},
                                                           {SDLK_RIGHT, Key::Right},
                                                           {SDLK_UP, Key::Up},
                                                           {SDLK_DOWN, Key::Down},
                                                           {SDLK_HOME, Key::Home},
                                                           {SDLK_END, Key::End},
                                                           {SDLK_F1, Key::F1},
                                                           {SDLK_F2, Key::F2},
                                                           {SDLK_F3, Key::F3},
                                                           {SDLK_F4, Key::F4}};
    for (const auto& [code, named] : keys)
        if (code == key.sym) return named;
    return Key::None;
}

DeviceOutlets DesktopOutlets() {
    // SDL allocates the clipboard text for the caller, so the unique_ptr frees it once the string
    // has been made from it.
    return {.openAddress = [](const std::string& address) { SDL_OpenURL(address.c_str()); },
            .setClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); },
            .clipboard = [] { return std::string(std::unique_ptr<char, void (*)(void*)>(SDL_GetClipboardText(), SDL_free).get()); },
            .setKeyboardVisible = [](bool isVisible) { isVisible ? SDL_StartTextInput() : SDL_StopTextInput(); },
            .setNeverSleep = [](bool neverSleep) { neverSleep ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }};
}

// Returns the size of the largest window that fits into this width and height and has the shape of the game's screen.
SDL_Point Fitted(float width, float height) {
    const Vec2 shape = Screen::ReferenceSize();
    // The tighter side decides. In landscape, a room of 1280 x 960 gives min(0.667, 0.889), so the
    // picture is 1280 x 720. Neither side goes below 1, even in an empty room, as Screen::SetSize
    // ignores smaller sizes.
    const float scale = std::min(width / shape.x, height / shape.y);
    return {std::max(int(std::lround(shape.x * scale)), 1), std::max(int(std::lround(shape.y * scale)), 1)};
}

SDL_Point ComfortableSize() {
    // These values stay if SDL can't tell the display's bounds. In landscape they lead to a window
    // of 1360 x 765.
    SDL_Rect display{0, 0, 1600, 900};
    SDL_GetDisplayUsableBounds(0, &display);
    return Fitted(float(display.w) * 0.85f, float(display.h) * 0.85f);
}

}

bool Window::HasDisplay() {
    const auto isSet = [](const char* name) { return SDL_getenv(name) && *SDL_getenv(name); };
    return SDL_strcmp(SDL_GetPlatform(), "Linux") != 0 || isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

Window::Window(const Options& options) : isOffScreen(options.isOffScreen || !HasDisplay()), isPortrait(Screen::IsPortrait()) {
    if (isOffScreen) {
        // Both hints must be set before SDL starts its video and the renderer is made. The
        // override keeps an environment variable from choosing another video driver.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    }
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(std::string("No video: ") + SDL_GetError());
    SDL_Point size{options.width, options.height};
    if (size.x <= 0 || size.y <= 0)
        size = isOffScreen ? SDL_Point{int(Screen::ReferenceSize().x), int(Screen::ReferenceSize().y)} : ComfortableSize();
    // An off-screen surface can't change its size. So it is a square, in which the picture fits in landscape and in portrait.
    if (isOffScreen) offScreenSize = {std::max(size.x, size.y), std::min(size.x, size.y)}, size = {offScreenSize[0], offScreenSize[0]};
    // When a constructor throws, the destructor doesn't run, so the window and the video subsystem
    // must be released here.
    try {
        window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                  SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!window) throw std::runtime_error(std::string("No window: ") + SDL_GetError());
        renderer = std::make_unique<Renderer>(window);
    } catch (...) {
        Close();
        throw;
    }
    if (!isOffScreen) Device::Outlets() = DesktopOutlets();
    FitPicture();
}

Window::~Window() { Close(); }

// The order matters: the outlets go first because they call SDL, and the renderer goes before the
// window it was made for. This must also work on a half-built object, where either of the two may
// be null.
void Window::Close() {
    Device::Outlets() = {};
    renderer.reset();
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Turn() {
    // A window that fills the display keeps its size, and bars surround the turned picture.
    // Returning here also keeps that size out of `keptSizes`.
    if (SDL_GetWindowFlags(window) & (SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN)) return;
    // `isPortrait` already holds the new orientation, and false and true serve as index 0 and 1.
    // On a turn to portrait, the current size goes to keptSizes[0] and the new one comes from
    // keptSizes[1], which is 0 until a portrait size has been kept.
    SDL_GetWindowSize(window, &keptSizes[!isPortrait].width, &keptSizes[!isPortrait].height);
    const Size kept = keptSizes[isPortrait];
    const SDL_Point size = kept.width > 0 ? SDL_Point{kept.width, kept.height} : ComfortableSize();
    SDL_SetWindowSize(window, size.x, size.y);
    SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
}

void Window::FitPicture() {
    const bool hasTurned = std::exchange(isPortrait, Screen::IsPortrait()) != isPortrait;
    if (hasTurned && !isOffScreen) Turn();
    // Off screen, only this part of the square surface is used. For 640 x 480, the room is 640 x
    // 480 in landscape and 480 x 640 in portrait.
    SDL_Point room{offScreenSize[isPortrait], offScreenSize[!isPortrait]};
    if (!isOffScreen) SDL_GetWindowSizeInPixels(window, &room.x, &room.y);
    const SDL_Point size = Fitted(float(room.x), float(room.y));
    left = (room.x - size.x) / 2, top = (room.y - size.y) / 2, height = size.y;
    renderer->SetViewport(left, top, size.x, size.y);
    if (Screen::Width() == size.x && Screen::Height() == size.y) return;
    Screen::SetSize({float(size.x), float(size.y)});
    Scene::Touch();
}

void Window::ReadEvents() {
    for (SDL_Event event; SDL_PollEvent(&event);) Handle(event);
    FitPicture();
}

void Window::Handle(const SDL_Event& event) {
    const auto screenPoint = [&](int x, int y) {
        int points = 0, pixels = 0;
        SDL_GetWindowSize(window, &points, nullptr);
        SDL_GetWindowSizeInPixels(window, &pixels, nullptr);
        const float density = float(pixels) / float(std::max(points, 1));
        // SDL counts window points from the top left, with y pointing down. At density 2, with
        // `left` 0, `top` 120 and `height` 720, the point (320, 240) becomes (640, 840 - 480),
        // which is (640, 360).
        return Vec2{float(x) * density - float(left), float(top + height) - float(y) * density};
    };
    switch (event.type) {
    case SDL_QUIT: return Device::Quit();
    case SDL_MOUSEMOTION: return Input::MovePointer(screenPoint(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            Input::PressPointer(screenPoint(event.button.x, event.button.y), event.button.which == SDL_TOUCH_MOUSEID);
        return;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) Input::ReleasePointer(screenPoint(event.button.x, event.button.y));
        return;
    case SDL_MOUSEWHEEL: return Input::TurnWheel({event.wheel.preciseX, event.wheel.preciseY});
    case SDL_TEXTINPUT: return Input::TypeText(event.text.text);
    case SDL_KEYDOWN:
        if (const Key key = KeyOf(event.key.keysym); key != Key::None) Input::PressKey(key, ModifiersOf(event.key.keysym));
        return;
    // What was drawn into render targets is lost at this event, so it has to be drawn again.
    case SDL_RENDER_TARGETS_RESET: return renderer->RedrawMips();
    case SDL_WINDOWEVENT:
        if (isOffScreen) return;
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Input::LosePointer();
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Device::SetPaused(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_MAXIMIZED) Device::SetPaused(false);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Device::SetFocused(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Device::SetFocused(false);
        return Scene::Touch(); // draws the picture again, as something may have covered it
    }
}

void Window::Present() { isOffScreen ? renderer->Finish() : renderer->Present(); }

}
