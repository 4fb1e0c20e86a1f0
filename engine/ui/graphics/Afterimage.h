#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {

// Lets its object fade out although it is gone at once: what was on the screen stays over the next pictures for a moment.
class Afterimage : public Component {
public:
    // Call it before the object is hidden or destroyed. An object that nobody has seen yet leaves nothing.
    void Leave() const;
    // Call it when something is about to cover all: the screen as it is now fades out over it.
    static void LeaveWholeScreen();
    // Keeps the latest picture until the caller lets go or a next window is there, as a bare screen would flash up between the two.
    [[nodiscard]] static Ptr<Object> AwaitNext();

protected:
    void OnEnable() override;

private:
    std::int64_t shownSince = 0; // the frame

    FIELDS(Afterimage, Component)
};

// Darkens the screen behind a window as it fades in. It takes over from the window before, or the screen would light up between them.
class Shade : public Component {
    void OnEnable() override;
    void OnLateUpdate() override;

    std::int64_t shownSince = 0; // the frame
    bool takesOver = false;

    FIELDS(Shade, Component)
};

}
