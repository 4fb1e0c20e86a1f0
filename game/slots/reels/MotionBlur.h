#pragma once
#include "engine/ui/graphics/Image.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Draws an image smeared up and down, in the image's stead. It lies on a child of the image, which is active only meanwhile.
class MotionBlur : public Graphic {
public:
    // 0 brings the sharp image back.
    void SetLength(float value);
    void Draw(DrawList& list) override;

private:
    float length = 0;
    Ref<Image> image;

    FIELDS(MotionBlur, Graphic, image)
};

}
