#include "game/casino/controllers/PrepareToShow.h"

#include "engine/animation/Particles.h"
#include "engine/platform/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/render/text/GlyphAtlas.h"
#include "engine/scene/Scene.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

static List<Texture*> PagesOf(const SceneObject& top) {
    List<Texture*> pages;
    const auto add = [&](const Ptr<Sprite>& sprite) {
        if (Texture* page = sprite ? sprite->GetTexture() : nullptr; page && !pages.Contains(page)) pages.Add(page);
    };
    for (const Ref<Image>& image : top.GetAllInChildren<Image>(Search::IncludeInactive)) add(image->ShownSprite());
    for (const Ref<Particles>& particles : top.GetAllInChildren<Particles>(Search::IncludeInactive))
        for (const Ptr<Sprite>& sprite : particles->Sprites()) add(sprite);
    return pages;
}

void PrepareToShow(const SceneObject& top) {
    if (!Renderer::Current()) return;
    const List<Texture*> pages = PagesOf(top);
    for (Texture* page : pages) page->Prepare();
    for (Texture* page : pages) page->PutOnDevice();
    for (const Ref<Label>& label : top.GetAllInChildren<Label>(Search::IncludeInactive)) {
        const auto prepare = [&](std::string_view characters) {
            GlyphAtlas::Get().Prepare(label->Style(), label->MaxFontSize() * Screen::Scale(), characters);
        };
        prepare(label->TextKey().empty() ? label->Text() : GameEngine::GetLocalizedString(label->TextKey()));
        if (label->Style()->digitWidth > 0) prepare("0123456789,");
    }
}

void PrepareFilms() {
    if (!Renderer::Current()) return;
    for (const Ref<Camera>& camera : Scene::Root().GetAllInChildren<Camera>(Search::IncludeInactive)) {
        camera->Prepare();
        PrepareToShow(camera->OwnerSceneObject());
    }
}

}
