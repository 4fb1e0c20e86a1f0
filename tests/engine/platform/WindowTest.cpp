/*
 * Checks that a desktop window of 640 by 360 gets that size back after being turned upright and
 * back again.
 */
#include "engine/platform/Screen.h"
#include "tests/support/PictureTest.h"

#include <cstdlib>

namespace Com::Velquor {
namespace {

// Tests a desktop window. On a machine without a display, the off-screen driver stands in for one.
class DesktopWindowTest : public PictureTest {
protected:
    DesktopWindowTest() {
        // The inherited window goes first, so that two never exist at once.
        window.reset();
        const bool hasDisplay = Window::HasDisplay();
        // HasDisplay is asked before this, as the variable would change what it sees. It needs to
        // be set only while the window is created and is removed right after.
        if (!hasDisplay) setenv("DISPLAY", ":none", true);
        const DriverLeaks areNoFault;
        window = std::make_unique<Window>(Window::Options{.width = 640, .height = 360});
        if (!hasDisplay) unsetenv("DISPLAY");
    }

    void Turn(Orientation orientation) {
        Screen::SetOrientation(orientation);
        // The size is read straight after turning, so the picture is fitted here and not left to a
        // later frame.
        window->FitPicture();
    }
};

TEST_F(DesktopWindowTest, HasItsSizeAgainAfterStandingUpright) {
    ASSERT_FALSE(window->IsOffScreen());
    Turn(Orientation::Portrait);
    EXPECT_GT(Screen::Height(), 360);
    Turn(Orientation::Landscape);
    EXPECT_EQ(Screen::Width(), 640);
    EXPECT_EQ(Screen::Height(), 360);
}

}
}
