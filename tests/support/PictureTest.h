#pragma once
#include "engine/platform/Window.h"
#include "engine/render/Renderer.h"
#include "tests/support/EngineTest.h"

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace Com::Velquor {

// While such an object exists, no leak is reported: the graphics driver never frees what it allocates at its start.
#ifdef __SANITIZE_ADDRESS__
using DriverLeaks = __lsan::ScopedDisabler;
#else
struct DriverLeaks {
    ~DriverLeaks() {}
};
#endif

// An engine test with an off-screen window at half the reference size.
class PictureTest : public EngineTest {
public:
    PictureTest();

    // Makes the game's display font known as "display", without the cook.
    static void AddDisplayFont();
    // Adds a sprite of one canvas unit per pixel, on an atlas page of its own. Each letter of `rows` is a square of `cell` pixels: Red,
    // Green, Blue, White, or '.' for clear. `more` holds further members of the sprite's record.
    void AddSprite(const std::string& id, const List<std::string>& rows, int cell, const std::string& more = "");

    // Draws the scene. The functions below read the latest picture; places are canvas units from its centre.
    const Picture& Look();
    Color ColorAt(Vec2 place) const;
    // The colour as one of the letters of `AddSprite`; '.' is black, and '?' any other colour.
    char SeenAt(Vec2 place) const;
    // The box around all that is not black.
    Rect Ink() const;

    std::unique_ptr<Window> window;
    Picture picture;
};

}
