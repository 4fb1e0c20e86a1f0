#include "game/features/piggybank/window/PiggyFigureView.h"

#include "engine/animation/Animator.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/piggybank/PiggyBankSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(PiggyFigureView)

void PiggyFigureView::ShowLevel(int level) {
    for (int i = 0; i < looks.Count(); ++i) looks[i]->SetActive(i == std::clamp(level - 1, 0, looks.Count() - 1));
}

void PiggyFigureView::Ready() { animator->SetTrigger("Ready"); }

void PiggyFigureView::Tap() {
    AudioUtils::PlayAudioClip(GameSettings<PiggyBankSettings>().PiggyBankTapSoundId());
    if (cracks.HasIndex(blows)) cracks[blows]->SetActive(true);
    ++blows;
    animator->SetTrigger(IsWhole() ? "Tap" : "Burst");
}

void PiggyFigureView::OnBurstAnimationEvent() { AudioUtils::PlayAudioClip(GameSettings<PiggyBankSettings>().PiggyBankBreakSoundId()); }

void PiggyFigureView::Restart() {
    blows = 0;
    for (const Ref<SceneObject>& crack : cracks) crack->SetActive(false);
    animator->SetTrigger("Restart");
}

bool PiggyFigureView::IsBusy() const { return animator->IsBusy(); }

}
