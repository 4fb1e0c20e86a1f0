#include "framework/services/assets/views/ReadAhead.h"

#include "engine/animation/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/views/AssetExtensions.h"

namespace Com::Velquor::Pelmont {

// If the pictures of a view have more pixels than this in total, they are put on the graphics device before the view is made. Fewer can be
// uploaded in the view's first frame.
constexpr int FewPixels = 1'000'000;

List<Texture*> PicturesOf(const SceneObject& top, Search search) {
    List<Texture*> pictures;
    const auto add = [&](const Ptr<Sprite>& sprite) {
        if (Texture* page = sprite ? sprite->GetTexture() : nullptr; page && !pictures.Contains(page)) pictures.Add(page);
    };
    for (const Ref<Image>& image : top.GetAllInChildren<Image>(search)) add(image->ShownSprite());
    for (const Ref<Particles>& particles : top.GetAllInChildren<Particles>(search))
        for (const Ptr<Sprite>& sprite : particles->Sprites()) add(sprite);
    return pictures;
}

bool ReadAhead(const std::string& templateId) {
    // The templates that were already read ahead. When a bundle is unloaded, the Refs to its templates become empty. So these are read
    // ahead again if the bundle is loaded another time.
    static auto& known = *new Dictionary<std::string, Ref<Template>>;
    const Ptr<Template> stored = Renderer::Current() ? Template::Find(templateId) : nullptr;
    if (!stored) return false;
    const SceneObject& view = stored->Prototype();
    const List<Texture*> pictures =
        PicturesOf(view, Search::ActiveOnly).Where([](const Texture* picture) { return !picture->IsOnDevice(); });
    for (Texture* picture : pictures) picture->Prepare(); // other threads decode them
    if (!known.Get(templateId)) {
        known.Set(templateId, stored);
        for (const Ref<Label>& label : view.GetAllInChildren<Label>()) FontExtensions::PrepareLetters(label);
        return true;
    }

    int pixels = 0;
    for (const Texture* picture : pictures) pixels += picture->Width() * picture->Height();
    if (pixels <= FewPixels) return false;
    for (Texture* picture : pictures) picture->PutOnDevice();
    return pictures.Any([](const Texture* picture) { return picture->IsOnDevice(); });
}

}
