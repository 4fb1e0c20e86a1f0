#include "game/machines/cash/CloudPups/CloudPupsResultsRenderer.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/CloudPups/CloudPupsSettings.h"

namespace Com::Velquor::Corvane::CloudPups {

COMPONENT(CloudPupsResultsRenderer)

void CloudPupsResultsRenderer::SetWinsTextTo(std::int64_t value, int animationDurationMs, Delegate<void()> onComplete) {
    Base::SetWinsTextTo(value, animationDurationMs, std::move(onComplete));
    Machine().ToggleLightBar(true);
}

void CloudPupsResultsRenderer::RackWinnings() {
    Base::RackWinnings();
    Machine().ToggleLightBar(true);
}

void CloudPupsResultsRenderer::ExecutePlayFeatureSound() {
    if (Machine().HasJackpotWins()) AudioUtils::PlayAudioClip(GameSettings().WinStreakFeatureBell1SoundId());
    Base::ExecutePlayFeatureSound();
}

void CloudPupsResultsRenderer::ExecutePreHighlightAll() {
    if (!Machine().ShouldSpinWheel()) return Base::ExecutePreHighlightAll();
    Machine().StartWheelSpin(ForThisStep({this, [this] { Base::ExecutePreHighlightAll(); }}));
}

}
