/*
 * Stretches a texture, or the part within uvRect, over the object's rectangle; a target named in
 * the template is loaded once the template is built.
 */
#include "engine/ui/graphics/RawImage.h"

#include "engine/render/DrawList.h"
#include "engine/ui/graphics/Camera.h"

namespace Com::Velquor {

COMPONENT(RawImage)

RawImage::RawImage() = default;
RawImage::~RawImage() = default;

void RawImage::OnTemplateBuilt() {
    if (!offScreen.empty()) ShowOffScreen(offScreen);
}

void RawImage::SetTexture(Ptr<Texture> value) { Change(texture, value); }
void RawImage::ShowOffScreen(std::string_view target) { SetTexture(RenderTexture::Load(target)); }

Vec2 RawImage::PreferredSize(float) {
    // Half the width of a 200 by 100 texture asks for 100 by 100. Render targets ask for nothing.
    return texture && !texture->IsTarget() ? uvRect.Size() * Vec2{float(texture->Width()), float(texture->Height())} : Vec2();
}

void RawImage::Draw(DrawList& list) {
    if (texture) list.AddRect(texture.Get(), OwnerSceneObject().LocalRect(), uvRect);
}

}
