#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

class Sprite;

// How a sprite fills its rectangle. `Automatic` is `Sliced` for a sprite with a border, and `Simple` for any other.
ENUM(ImageType, Automatic, Simple, Sliced, Tiled, Filled)
// From where an image is filled: Horizontal from the left, Vertical from the bottom, and Radial clockwise from the top. Each can be
// reversed.
ENUM(FillMethod, Horizontal, Vertical, Radial)

// Shows a sprite, or a plain rectangle without one. While there is an `overrideSprite`, it is shown in place of `sprite`.
class Image : public Graphic {
public:
    Image();
    ~Image() override;

    const Ptr<Sprite>& GetSprite() const { return sprite; }
    void SetSprite(Ptr<Sprite> value);
    const Ptr<Sprite>& OverrideSprite() const { return overrideSprite; }
    void SetOverrideSprite(Ptr<Sprite> value);
    const Ptr<Sprite>& ShownSprite() const { return overrideSprite ? overrideSprite : sprite; }

    ImageType GetType() const { return type; }
    void SetType(ImageType value) { Change(type, value); }
    FillMethod GetFillMethod() const { return fillMethod; }
    float FillAmount() const { return fillAmount; }
    // Clamped to 0..1.
    void SetFillAmount(float value);

    // Gives the object the size of the shown sprite.
    void SetNativeSize();
    Vec2 PreferredSize(float width = 0) override;
    void Draw(DrawList& list) override;

protected:
    void OnTemplateBuilt() override;

private:
    Ptr<Sprite> sprite, overrideSprite;
    ImageType type = ImageType::Automatic;
    bool preserveAspect = false;
    bool cover = false; // if set, the sprite keeps its aspect by reaching beyond the rectangle
    float borderScale = 1;
    FillMethod fillMethod = FillMethod::Horizontal;
    float fillAmount = 1;
    bool fillReversed = false;

    FIELDS(Image, Graphic, sprite, overrideSprite, type, preserveAspect, cover, borderScale, fillMethod, fillAmount, fillReversed)
};

}
