#include "game/machines/respins/MaskedRider/MaskedRiderViews.h"

#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/MaskedRider/MaskedRiderSettings.h"

namespace Com::Velquor::Corvane::MaskedRider {

COMPONENT(MaskedRiderIndependentReelView)
COMPONENT(MaskedRiderMachineView)

namespace {

using View = MaskedRiderMachineView;
using Constants = MaskedRiderConstants;

constexpr float FrameLookSeconds = 0.5f;

}

void MaskedRiderIndependentReelView::EnableRenderTexture(int index) {
    for (int i = 0; i < frameRenderTextures.Count(); ++i) frameRenderTextures[i]->SetActive(i == index);
}

// Set-up

void View::PopulateReels() {
    for (const auto& [id, animation] : {std::pair{Constants::MULTIPLIER_FRAME_ALIVE_VFX_ID, multiplierFrameAliveVfx},
                                        {Constants::MULTIPLIER_FRAME_APPEAR_VFX_ID, multiplierFrameAppearVfx},
                                        {Constants::MULTIPLIER_FRAME_DISAPPEAR_VFX_ID, multiplierFrameDisappearVfx},
                                        {Constants::MULTIPLIER_FRAME_MULTIPLY_VFX_ID, multiplierFrameMultiplyVfx},
                                        {Constants::MULTIPLIER_FRAME_MULTIPLY_ALIVE_VFX_ID, multiplierFrameMultiplyAliveVfx}}) {
        PopulateOffScreenAnimation(id, animation);
        ToggleOffScreenAnimation(id, false);
    }
    Base::PopulateReels();
}

void View::OnPopulate() {
    Base::OnPopulate();
    populationMiniMultiplier = Record()->MiniMultiplier;
    populationMajorMultiplier = Record()->MajorMultiplier;
    UpdateBonusesValues();
    ToggleRespinLook(false);
}

void View::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    Base::ResumeGameSession(reply);
    UpdateBonusesValues();
}

// The bonuses

std::int64_t View::TimesBet(int multiplier, int fallback) const {
    return Saturate::Multiply(ActiveController()->PendingPlayerBet(), multiplier != 0 ? multiplier : fallback);
}

void View::UpdateBonusesValues() {
    miniBonusText->SetText(FormatCount(MiniBonus()));
    majorBonusText->SetText(FormatCount(MajorBonus()));
}

void View::OnBettingChanged() {
    Base::OnBettingChanged();
    UpdateBonusesValues();
}

// The respins

std::string View::GetRandomNonRespinSymbolId() {
    return Constants::BLANK_SYMBOLS[Random::Shared().Index(std::size(Constants::BLANK_SYMBOLS))];
}

void View::ToggleRespinLook(bool isOn) {
    collectionCoinSkeleton->ToggleVisibility(isOn);
    linesContainer->SetActive(!isOn);
}

void View::StartRespinGame() {
    const Delegate<void()> onFramesShown = Hold("the multiplier frames", nullptr);
    Base::StartRespinGame();
    ToggleRespinLook(true);
    SetRespinMultiplierAppearance(onFramesShown);
}

void View::SetRespinMultiplierAppearance(const Delegate<void()>& done) {
    const List<std::string> sounds = {GameSettings().MaskedRiderFireFrame1SoundId(), GameSettings().MaskedRiderFireFrame2SoundId(),
                                      GameSettings().MaskedRiderFireFrame3SoundId(), GameSettings().MaskedRiderFireFrame4SoundId()};
    int frames = 0;
    sequence.Restart();
    for (const auto& reel : IndependentReelsList()) {
        const auto cell = Cast<MaskedRiderIndependentReelView>(reel);
        cell->ToggleMultiplierTextVisibility(false);
        cell->DisableRenderTextures();
        const int factor = Record()->GetRespinMultiplier(cell->IndependentCol(), cell->IndependentRow());
        if (factor < 2) continue;

        cell->SetMultiplierText(Format("x{0}", factor));
        sequence.AppendCallback({this, [sound = sounds.At(frames++)] { AudioUtils::PlayAudioClip(sound); }});
        if (!IsResuming()) {
            AppendFrameLook(cell, Constants::MULTIPLIER_FRAME_APPEAR_VFX_ID, Constants::MULTIPLIER_FRAME_APPEAR_VFX_INDEX);
            sequence.AppendInterval(FrameLookSeconds);
        }
        AppendFrameLook(cell, Constants::MULTIPLIER_FRAME_ALIVE_VFX_ID, Constants::MULTIPLIER_FRAME_ALIVE_VFX_INDEX);
        sequence.AppendCallback({this, [cell] { cell->ToggleMultiplierTextVisibility(true); }});
        sequence.AppendInterval(FrameLookSeconds);
    }
    sequence.AppendCallback(done);
}

void View::AppendFrameLook(const Ref<MaskedRiderIndependentReelView>& cell, const char* animationId, int look) {
    sequence.AppendCallback({this, [this, cell, animationId, look] {
                                 ToggleOffScreenAnimation(animationId, false);
                                 ToggleOffScreenAnimation(animationId, true);
                                 cell->EnableRenderTexture(look);
                             }});
}

void View::EndRespinGame() {
    ToggleRespinLook(false);
    for (const char* id : {Constants::MULTIPLIER_FRAME_ALIVE_VFX_ID, Constants::MULTIPLIER_FRAME_APPEAR_VFX_ID})
        ToggleOffScreenAnimation(id, false);
    Base::EndRespinGame();
}

}
