#include "game/casino/controllers/PrepareToShow.h"

#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/assets/views/ReadAhead.h"

namespace Com::Velquor::Corvane {

void DecodeAhead(const SceneObject& top) {
    if (!Renderer::Current()) return;
    for (Texture* page : PicturesOf(top, Search::IncludeInactive)) page->Prepare();
}

void PrepareToShow(const SceneObject& top) {
    if (!Renderer::Current()) return;
    const List<Texture*> pages = PicturesOf(top, Search::IncludeInactive);
    for (Texture* page : pages) page->Prepare();
    for (Texture* page : pages) page->PutOnDevice();
    for (const Ref<Label>& label : top.GetAllInChildren<Label>(Search::IncludeInactive)) FontExtensions::PrepareLetters(label);
}

void PrepareFilms() {
    if (!Renderer::Current()) return;
    for (const Ref<Camera>& camera : Scene::Root().GetAllInChildren<Camera>(Search::IncludeInactive)) {
        camera->Prepare();
        PrepareToShow(camera->OwnerSceneObject());
    }
}

}
