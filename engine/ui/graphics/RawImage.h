#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

class Texture;

// Shows a whole texture or a part of it: a downloaded picture, or an animation that a camera films off screen.
class RawImage : public Graphic {
public:
    RawImage();
    ~RawImage() override;

    const Ptr<Texture>& GetTexture() const { return texture; }
    void SetTexture(Ptr<Texture> value);
    // Shows what a camera films off screen. `target` is the name of the texture into which this camera draws.
    void ShowOffScreen(std::string_view target);
    const Rect& UVRect() const { return uvRect; }
    void SetUVRect(const Rect& value) { Change(uvRect, value); }

    Vec2 PreferredSize(float width = 0) override;
    void Draw(DrawList& list) override;

protected:
    void OnTemplateBuilt() override;

private:
    Ptr<Texture> texture;
    std::string offScreen;
    Rect uvRect{{0, 0}, {1, 1}};

    FIELDS(RawImage, Graphic, texture, offScreen, uvRect)
};

}
