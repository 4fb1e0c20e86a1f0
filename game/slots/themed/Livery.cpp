#include "game/slots/themed/Livery.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Puts a machine's own pictures and text styles into the templates that all machines share, in place of their placeholders (docs/look.md).
// The cook writes this component from the machine's theme.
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

    // The machine's own pictures and text styles, by the names of the placeholders that they replace.
    Dictionary<std::string, Ptr<Sprite>> sprites;
    Dictionary<std::string, Ptr<TextStyle>> styles;
    // The parameters that are set to true on the animators of `Themed` objects. They choose among the movements that the templates of these
    // objects offer.
    List<std::string> cues;

    FIELDS(Livery, Component, sprites, styles, cues)
};

// Put it on an object that many machines use. It gives this object, and all objects below it, the pictures and text styles of the machine's
// Livery. It also sets the bools in the Livery's `cues` on this object's animator.
class Themed : public Component {
public:
    void Wear(const Livery& livery) {
        if (!std::exchange(isDressed, true)) livery.Dress(OwnerSceneObject());
    }

protected:
    void OnEnable() override {
        // Searches the whole scene and not the parents: a coin shower gets its parent only later, and off-screen animations aren't part of
        // the machine's screen.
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

// Gives the machine's pictures and text styles to all objects with a `Themed`. Hidden ones get them, too, so that they are prepared while
// the machine loads.
void Livery::OnEnable() { DressThemed(OwnerSceneObject(), *this); }

void WearLivery(const SceneObject& top) {
    if (const auto livery = Scene::Root().GetInChildren<Livery>()) DressThemed(top, *livery);
}

COMPONENT(Livery)
COMPONENT(Themed)

}
