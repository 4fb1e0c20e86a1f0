#pragma once
#include <string>

namespace Com::Velquor {

// Makes a component take part in the frame's animation step, but only while it has something to do: one at rest costs nothing.
class Moving {
public:
    virtual ~Moving() = default;

protected:
    void KeepMoving();
    // Plays the component's animation on by `seconds`. Returns false once it has ended.
    virtual bool Advance(double seconds) = 0;
    // Describes what the component is playing, for the log if the game hangs. Empty unless it is playing something that ends, as code may
    // wait for that.
    virtual std::string Activity() const = 0;

private:
    friend class MovingSystem;
    bool isListed = false, wantsStep = false;
};

}
