#include "game/slots/themed/Livery.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// What a machine puts in place of the stand-ins of stock templates (docs/look.md). The cook writes it from the theme.
class Livery : public Component {
public:
    void Dress(const SceneObject& top) const {
        for (const auto& image : top.GetAllInChildren<Image>(Search::IncludeInactive)) image->SetSprite(Own(sprites, image->GetSprite()));
        for (const auto& label : top.GetAllInChildren<Label>(Search::IncludeInactive)) label->SetStyle(Own(styles, label->Style()));
        for (const auto& particles : top.GetAllInChildren<Particles>(Search::IncludeInactive))
            particles->SetSprites(particles->Sprites().Select([&](const Ptr<Sprite>& sprite) { return Own(sprites, sprite); }));
    }

    void Cue(Animator& animator) const {
        for (const std::string& cue : cues)
            if (animator.HasParameter(cue)) animator.SetBool(cue, true);
    }

protected:
    void OnEnable() override;

private:
    template <class T> static Ptr<T> Own(const Dictionary<std::string, Ptr<T>>& own, const Ptr<T>& standIn) {
        const Ptr<T>* found = standIn ? own.Find(standIn->Name()) : nullptr;
        return found ? *found : standIn;
    }

    // By the name of the stand-in.
    Dictionary<std::string, Ptr<Sprite>> sprites;
    Dictionary<std::string, Ptr<TextStyle>> styles;
    // The bools that choose among the ways a template can move.
    List<std::string> cues;

    FIELDS(Livery, Component, sprites, styles, cues)
};

// Dresses all below it in the livery of the machine on screen, and gives the animator beside it the machine's cues.
class Themed : public Component {
public:
    void Wear(const Livery& livery) {
        if (!std::exchange(isDressed, true)) livery.Dress(OwnerSceneObject());
    }

protected:
    void OnEnable() override {
        // The livery is not sought among the parents: a coin shower wakes before it has any, and what is filmed off screen never has.
        const auto livery = Scene::Root().GetInChildren<Livery>();
        if (!livery) return;
        Wear(*livery);
        if (const auto animator = OwnerSceneObject().Get<Animator>()) livery->Cue(*animator);
    }

private:
    bool isDressed = false;

    FIELDS(Themed, Component)
};

static void DressThemed(const SceneObject& top, const Livery& livery) {
    for (const auto& themed : top.GetAllInChildren<Themed>(Search::IncludeInactive)) themed->Wear(livery);
}

// Hidden parts that the screen keeps for a feature are dressed as the machine loads, so that their pictures and letters can be prepared.
void Livery::OnEnable() { DressThemed(OwnerSceneObject(), *this); }

void WearLivery(const SceneObject& top) {
    if (const auto livery = Scene::Root().GetInChildren<Livery>()) DressThemed(top, *livery);
}

COMPONENT(Livery)
COMPONENT(Themed)

}
