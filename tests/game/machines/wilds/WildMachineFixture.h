#pragma once
#include "engine/animation/Skeleton.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

// Looks at what the machines with wild features show.
struct WildMachineFixture : MachineFixture {
    static Ref<SceneObject> Child(std::string_view path) { return Machine()->OwnerSceneObject().Find(path); }
    static std::string AnimationOf(const Ref<SceneObject>& figure) { return figure->Get<Skeleton>()->AnimationName(); }
    static List<Cell> Covered() { return StickyMap(Machine()->Reels()).Cells(); }
    static int TurningReels() {
        return Machine()->Reels().Count([](const auto& reel) { return reel->IsSpinning(); });
    }
    static bool IsHeard(std::string_view soundId) {
        return Scene::Root().GetAllInChildren<AudioSource>().Any(
            [&](const auto& source) { return source->IsPlaying() && source->GetSound()->Id() == soundId; });
    }

    const JsonValue& LastRecord() const { return replies.Last().record; }
    List<Cell> Listed(const char* field) const {
        List<Cell> cells = Rules::CellText::Read(LastRecord()[field].AsText());
        std::ranges::sort(cells);
        return cells;
    }
    void PlayUntilHeld() {
        PlayUntil([] { return Machine()->IsHeld(); });
    }
};

}
