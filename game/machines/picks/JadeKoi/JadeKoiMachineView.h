#pragma once
#include "game/machines/picks/JadeKoi/JadeKoiWords.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane::JadeKoi {

// This machine has three free games: Prosperity on larger reels, Longevity with a multiplier, and Jackpot, in which letters spell the names
// of four jackpots. In every spin, the coins that have landed turn over before the wins are shown.
class JadeKoiMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;
    // Shows the reels of this mode. Only the Prosperity free game has its own; all others use those of the base game.
    void ShowMode(MachineMode mode) override;

    int FreeGameMode() const { return Record() ? Record()->FreeGameMode : -1; }
    bool IsProsperityMode() const { return FreeGameMode() == JadeKoiSlotDataSTO::PROSPERITY_MODE_ID; }
    bool IsLongevityMode() const { return FreeGameMode() == JadeKoiSlotDataSTO::LONGEVITY_MODE_ID; }
    bool IsJackpotMode() const { return FreeGameMode() == JadeKoiSlotDataSTO::JACKPOT_MODE_ID; }

    void StartSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

    void OnFreeGamesSequenceComplete() override;
    void SwitchToFeatureEnded() override;
    void SwitchToStandardGame() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

    void AnimateDoor(bool isOpening) { doorAnimator->SetTrigger(isOpening ? "Open" : "Close"); }
    JadeKoiWords& Words() const { return *words; }

protected:
    void PopulateReels() override;

private:
    Ptr<const JadeKoiSlotDataSTO> Record() const { return Data<JadeKoiSlotDataSTO>(); }
    void StartSpecialSymbolsAnimation(Delegate<void()> done);
    void AppendReveal(const Sequence& steps, const JadeKoiTransferSymbol& entry, Ref<BaseReelSymbolComponent> view);
    void AppendLetterFlight(const Sequence& steps, Ref<BaseReelSymbolComponent> view, Ref<Animator> letter);

    ReelSets sets{*this};
    SymbolViews revealed;
    RisingScale scale;

    Ref<SceneObject> baseWindow, freeWindow, featureReelsContainer, baseProgressivesContainer, featureProgressivesContainer;
    // The parent of flying letters.
    Ref<SceneObject> machineBounds;
    Ref<Animator> doorAnimator, multiplierAnimator;
    Ref<Label> multiplierText;
    Ref<JadeKoiWords> words;

    FIELDS(JadeKoiMachineView, BaseSlotsMachineView, baseWindow, freeWindow, featureReelsContainer, baseProgressivesContainer,
           featureProgressivesContainer, machineBounds, doorAnimator, multiplierAnimator, multiplierText, words)
};

}
