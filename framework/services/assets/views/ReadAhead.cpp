#include "framework/services/assets/views/ReadAhead.h"

#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"

namespace Com::Velquor::Pelmont {

// Those that show at once. Other threads decode them.
static void PreparePictures(const SceneObject& object) {
    if (!object.IsActive()) return;
    const Ref<Image> image = object.Get<Image>();
    if (Texture* page = image && image->ShownSprite() ? image->ShownSprite()->GetTexture() : nullptr) page->Prepare();
    for (const SceneObject* child : object.Children()) PreparePictures(*child);
}

bool ReadAhead(const std::string& templateId) {
    // A template goes with its bundle, and is read again when that comes back.
    static auto& known = *new Dictionary<std::string, Ref<Template>>;
    const Ptr<Template> stored = Renderer::Current() ? Template::Find(templateId) : nullptr;
    if (!stored || known.Get(templateId)) return false;
    PreparePictures(stored->Prototype());
    known.Set(templateId, stored);
    return true;
}

}
