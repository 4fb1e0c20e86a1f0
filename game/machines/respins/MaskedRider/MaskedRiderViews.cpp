/*
 * Shows the respins' burning frames and the signs of the two coin bonuses. When respins start, the
 * machine view reads the frames from the record and lights them one by one in a routine, which
 * reports when it is done. As reels stop, the held coins go to both signs, and coinsBefore keeps
 * the previous count so that the respin that wins the mini bonus can be told from later ones. The
 * complete sequence later calls ComeForward and GoBack on a sign to pay its bonus.
 */
#include "game/machines/respins/MaskedRider/MaskedRiderViews.h"

#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/MaskedRider/MaskedRiderSettings.h"

namespace Com::Velquor::Corvane::MaskedRider {

COMPONENT(MaskedRiderIndependentReelView)
COMPONENT(MaskedRiderBonusView)
COMPONENT(MaskedRiderMachineView)

namespace {

using View = MaskedRiderMachineView;
using Constants = MaskedRiderConstants;

constexpr double FrameLookSeconds = 0.5;
// The respins have two bonuses, each for a certain number of held coins. A bonus's sign pulses if at most this many coins are missing.
constexpr int CoinsWhenNear = 2;
constexpr float ForwardScale = 2.4f;

}

// At most one look is active at a time. An index that matches none, such as -1, hides them all.
void MaskedRiderIndependentReelView::EnableRenderTexture(int index) {
    for (int i = 0; i < frameRenderTextures.Count(); ++i) frameRenderTextures[i]->SetActive(i == index);
}

void MaskedRiderBonusView::ShowCoins(std::optional<int> held) {
    rule->SetText(held ? Format(GetLocalizedString("MaskedRiderCoinsOf"), std::min(*held, coins), coins)
                       : Format(GetLocalizedString("MaskedRiderCoins"), coins));
    // If 10 coins win the bonus, the sign pulses at 8 and 9 held coins. At 7 it doesn't yet, as 7
    // + 2 < 10, and at 10 it counts as won instead.
    animator->SetBool("IsNear", held && *held < coins && *held + CoinsWhenNear >= coins);
    animator->SetBool("IsWon", held && *held >= coins);
}

Routine MaskedRiderBonusView::ComeForward(Vec2 place) {
    // GoBack returns the sign to this place, so it must be stored before the move starts, and
    // GoBack must not run before ComeForward.
    home = OwnerSceneObject().WorldPosition();
    Tween::MoveWorld(&OwnerSceneObject(), place, WaySeconds).Ease(Ease::OutCubic);
    Tween::Scale(&OwnerSceneObject(), ForwardScale, WaySeconds).Ease(Ease::OutBack);
    co_await Seconds{WaySeconds};
    animator->SetTrigger("Pay");
    co_await Seconds{ReadSeconds};
}

void MaskedRiderBonusView::GoBack() {
    Tween::MoveWorld(&OwnerSceneObject(), home, WaySeconds).Ease(Ease::InOutCubic);
    Tween::Scale(&OwnerSceneObject(), 1, WaySeconds);
}

void View::PopulateReels() {
    for (const auto& [id, animation] : {std::pair{Constants::MULTIPLIER_FRAME_ALIVE_VFX_ID, multiplierFrameAliveVfx},
                                        {Constants::MULTIPLIER_FRAME_APPEAR_VFX_ID, multiplierFrameAppearVfx},
                                        {Constants::MULTIPLIER_FRAME_DISAPPEAR_VFX_ID, multiplierFrameDisappearVfx},
                                        {Constants::MULTIPLIER_FRAME_MULTIPLY_VFX_ID, multiplierFrameMultiplyVfx},
                                        {Constants::MULTIPLIER_FRAME_MULTIPLY_ALIVE_VFX_ID, multiplierFrameMultiplyAliveVfx}}) {
        // Each animation is created once and switched off until a frame needs it.
        PopulateOffScreenAnimation(id, animation);
        ToggleOffScreenAnimation(id, false);
    }
    Base::PopulateReels();
}

void View::OnPopulate() {
    Base::OnPopulate();
    // Later records can carry 0 for an unchanged multiplier, so the values from the opening of the
    // machine are kept as the fallback for TimesBet.
    populationMiniMultiplier = Record()->MiniMultiplier;
    populationMajorMultiplier = Record()->MajorMultiplier;
}

std::int64_t View::TimesBet(int multiplier, int fallback) const {
    // With a bet of 200, a multiplier of 0 and a fallback of 50, the bonus is 10000. A product
    // that is too large stops at the limit instead of overflowing.
    return Saturate::Multiply(ActiveController()->PendingPlayerBet(), multiplier != 0 ? multiplier : fallback);
}

void View::UpdateBonusesValues() {
    miniBonusText->SetText(FormatCount(MiniBonus()));
    majorBonusText->SetText(FormatCount(MajorBonus()));
}

void View::ShowMode(MachineMode mode) {
    UpdateBonusesValues();
    coinsBefore = mode == MachineMode::Respins ? HeldCoins() : 0;
    for (const auto& bonus : {miniBonusTarget, majorBonusTarget})
        bonus->ShowCoins(mode == MachineMode::Respins ? std::optional(coinsBefore) : std::nullopt);
}

void View::OnBettingChanged() {
    Base::OnBettingChanged();
    // Both bonuses are multiples of the bet, so their texts would be out of date after a change.
    UpdateBonusesValues();
}

std::string View::GetRandomNonRespinSymbolId() {
    return Constants::BLANK_SYMBOLS[Random::Shared().Index(std::size(Constants::BLANK_SYMBOLS))];
}

// The name of the bonus that this respin has won, or an empty text. The major bonus needs a full grid, and the mini bonus as many coins as
// its sign says.
std::string View::WordsOverGrid() const {
    // The full grid is tested first, so the major bonus's name wins if one respin reaches both. If
    // the mini bonus needs 8 coins, going from 7 to 9 names it, but going from 8 to 9 doesn't.
    if (IsGridFull()) return GetLocalizedString("MaskedRiderMajor") + "!";
    const int needed = miniBonusTarget->Coins();
    return coinsBefore < needed && HeldCoins() >= needed ? GetLocalizedString("MaskedRiderMini") + "!" : "";
}

void View::PreOnAllReelsStopped() {
    if (IsRespin())
        for (const auto& bonus : {miniBonusTarget, majorBonusTarget}) bonus->ShowCoins(HeldCoins());
    Base::PreOnAllReelsStopped();
    // WordsOverGrid compares the new count with coinsBefore. If this were updated before the base
    // has run, both counts would be equal by then, and the mini bonus would never be named.
    if (IsRespin()) coinsBefore = HeldCoins();
}

void View::StartRespinGame() {
    // The hold is taken before the base starts the respins, and the routine releases it through
    // done after the last frame.
    const Delegate<void()> onFramesShown = Hold("the multiplier frames", nullptr);
    Base::StartRespinGame();
    Start(SetRespinMultiplierAppearance(onFramesShown));
}

// In the respins, burning frames around some cells multiply the coins there. Shows these frames one after the other. After a restart, they
// burn at once, without the animation in which they catch fire.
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
        // A cell without a frame has the factor 1, so it is left out and keeps its text and looks
        // hidden.
        if (factor > 1) framed.Add(cell)->SetMultiplierText(Format("x{0}", factor));
    }
    for (int i = 0; i < framed.Count(); ++i) {
        // The sounds go by the order of the frames, not by their cells, and there are four of
        // them. Three new frames take 3 seconds, at two looks of 0.5 seconds each, but 1.5 seconds
        // when resuming.
        AudioUtils::PlayAudioClip(sounds.At(i));
        if (!isBurning) {
            ShowFrameLook(framed[i], Constants::MULTIPLIER_FRAME_APPEAR_VFX_ID, Constants::MULTIPLIER_FRAME_APPEAR_VFX_INDEX);
            co_await Seconds{FrameLookSeconds};
        }
        ShowFrameLook(framed[i], Constants::MULTIPLIER_FRAME_ALIVE_VFX_ID, Constants::MULTIPLIER_FRAME_ALIVE_VFX_INDEX);
        framed[i]->ToggleMultiplierTextVisibility(true);
        co_await Seconds{FrameLookSeconds};
    }
    // This runs even if no cell has a frame, as the hold would otherwise stay.
    done();
}

void View::ShowFrameLook(const Ref<MaskedRiderIndependentReelView>& cell, const char* animationId, int look) {
    // Switching the animation off first makes it start again if an earlier frame has left it on.
    // It is chosen by id alone, so cells with the same look share it.
    ToggleOffScreenAnimation(animationId, false);
    ToggleOffScreenAnimation(animationId, true);
    cell->EnableRenderTexture(look);
}

void View::EndRespinGame() {
    // SetRespinMultiplierAppearance switches on only these two animations.
    for (const char* id : {Constants::MULTIPLIER_FRAME_ALIVE_VFX_ID, Constants::MULTIPLIER_FRAME_APPEAR_VFX_ID})
        ToggleOffScreenAnimation(id, false);
    Base::EndRespinGame();
}

}
