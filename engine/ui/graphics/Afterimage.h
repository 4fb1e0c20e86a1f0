#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {

// Lets a window fade out although it is destroyed at once: a picture of the last frame is drawn over the following ones and fades.
class Afterimage : public Component {
public:
    // Leaves a picture of the object on the screen, which fades out. Call it before the object is hidden or destroyed. If the object has
    // not been drawn yet, nothing is shown.
    void Leave() const;
    // Lays a picture of the present screen over everything, which then fades out. Call it before something covers the whole screen.
    static void LeaveWholeScreen();
    // Keeps the picture from fading until the next window is there, as otherwise the bare screen would show for a moment between two
    // windows. Ends when the caller drops the result, or after 0.3 seconds.
    [[nodiscard]] static Ptr<Object> AwaitNext();

protected:
    void OnEnable() override;

private:
    std::int64_t shownSince = 0; // the number of the frame in which the object was enabled

    FIELDS(Afterimage, Component)
};

// Darkens the screen behind a window as it fades in. If the screen is still dark from the window before, it starts fully dark, so that the
// screen doesn't light up between the two.
class Shade : public Component {
    void OnEnable() override;
    void OnLateUpdate() override;

    std::int64_t shownSince = 0; // the number of the frame in which the object was enabled
    bool takesOver = false;

    FIELDS(Shade, Component)
};

}
