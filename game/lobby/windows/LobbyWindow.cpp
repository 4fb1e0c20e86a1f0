#include "game/lobby/windows/LobbyWindow.h"

namespace Com::Velquor::Corvane {

static List<const LobbyWindowFeature*>& AllFeatures() {
    static List<const LobbyWindowFeature*> all;
    return all;
}

// The latest comes first, so that a test can stand in for a feature.
LobbyWindowFeature::LobbyWindowFeature(LobbyWindow window, const Hooks& hooks) : window(window), hooks(hooks) {
    AllFeatures().Insert(0, this);
}

LobbyWindowFeature::~LobbyWindowFeature() { AllFeatures().Remove(this); }

const LobbyWindowFeature::Hooks* LobbyWindowFeature::Of(LobbyWindow window) {
    const LobbyWindowFeature* feature = AllFeatures().Find([&](const LobbyWindowFeature* other) { return other->window == window; });
    return feature ? &feature->hooks : nullptr;
}

bool LobbyWindowFeature::IsAvailable(LobbyWindow window) {
    const Hooks* hooks = Of(window);
    return hooks && (!hooks->isActive || hooks->isActive());
}

}
