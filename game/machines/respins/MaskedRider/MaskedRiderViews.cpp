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

constexpr double FrameLookSeconds = 0.5;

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

std::string View::WordsOverGrid() const { return IsGridFull() ? GetLocalizedString("MaskedRiderMajor") + "!" : ""; }

void View::StartRespinGame() {
    const Delegate<void()> onFramesShown = Hold("the multiplier frames", nullptr);
    Base::StartRespinGame();
    Start(SetRespinMultiplierAppearance(onFramesShown));
}

// The frames catch fire one after the other. In resumed respins they burn already.
Routine View::SetRespinMultiplierAppearance(Delegate<void()> done) {
    const bool isBurning = IsResuming();
    const List<std::string> sounds = {GameSettings().MaskedRiderFireFrame1SoundId(), GameSettings().MaskedRiderFireFrame2SoundId(),
                                      GameSettings().MaskedRiderFireFrame3SoundId(), GameSettings().MaskedRiderFireFrame4SoundId()};
    List<Ref<MaskedRiderIndependentReelView>> framed;
    for (const auto& reel : IndependentReelsList()) {
        const auto cell = Cast<MaskedRiderIndependentReelView>(reel);
        cell->ToggleMultiplierTextVisibility(false);
        cell->DisableRenderTextures();
        const int factor = Record()->GetRespinMultiplier(cell->IndependentCol(), cell->IndependentRow());
        if (factor > 1) framed.Add(cell)->SetMultiplierText(Format("x{0}", factor));
    }
    for (int i = 0; i < framed.Count(); ++i) {
        AudioUtils::PlayAudioClip(sounds.At(i));
        if (!isBurning) {
            ShowFrameLook(framed[i], Constants::MULTIPLIER_FRAME_APPEAR_VFX_ID, Constants::MULTIPLIER_FRAME_APPEAR_VFX_INDEX);
            co_await Seconds{FrameLookSeconds};
        }
        ShowFrameLook(framed[i], Constants::MULTIPLIER_FRAME_ALIVE_VFX_ID, Constants::MULTIPLIER_FRAME_ALIVE_VFX_INDEX);
        framed[i]->ToggleMultiplierTextVisibility(true);
        co_await Seconds{FrameLookSeconds};
    }
    done();
}

void View::ShowFrameLook(const Ref<MaskedRiderIndependentReelView>& cell, const char* animationId, int look) {
    ToggleOffScreenAnimation(animationId, false);
    ToggleOffScreenAnimation(animationId, true);
    cell->EnableRenderTexture(look);
}

void View::EndRespinGame() {
    for (const char* id : {Constants::MULTIPLIER_FRAME_ALIVE_VFX_ID, Constants::MULTIPLIER_FRAME_APPEAR_VFX_ID})
        ToggleOffScreenAnimation(id, false);
    Base::EndRespinGame();
}

}
