#pragma once
#include "game/machines/respins/MaskedRider/MaskedRiderSlotDataSTO.h"
#include "game/machines/respins/blanks/BlankCellsMachineView.h"

namespace Com::Velquor::Corvane::MaskedRider {

// In the respins, burning frames around some cells multiply the coins there. Each animation of a frame has an id, and an index in
// `frameRenderTextures`.
struct MaskedRiderConstants {
    static constexpr const char* MULTIPLIER_FRAME_ALIVE_VFX_ID = "MRI_multiplier_frame_alive_vfx";
    static constexpr const char* MULTIPLIER_FRAME_APPEAR_VFX_ID = "MRI_multiplier_frame_appear_vfx";
    static constexpr const char* MULTIPLIER_FRAME_DISAPPEAR_VFX_ID = "MRI_multiplier_frame_disappear_vfx";
    static constexpr const char* MULTIPLIER_FRAME_MULTIPLY_VFX_ID = "MRI_multiplier_frame_multiply_vfx";
    static constexpr const char* MULTIPLIER_FRAME_MULTIPLY_ALIVE_VFX_ID = "MRI_multiplier_frame_multiply_alive_vfx";
    static constexpr int MULTIPLIER_FRAME_ALIVE_VFX_INDEX = 0, MULTIPLIER_FRAME_APPEAR_VFX_INDEX = 1,
                         MULTIPLIER_FRAME_DISAPPEAR_VFX_INDEX = 2, MULTIPLIER_FRAME_MULTIPLY_VFX_INDEX = 3,
                         MULTIPLIER_FRAME_MULTIPLY_ALIVE_VFX_INDEX = 4;
    static constexpr int FrameLooks = 5;
    static constexpr const char* BLANK_SYMBOLS[] = {"MRI_BL1", "MRI_BL2", "MRI_BL3"};
};

// A cell of the respin grid. A burning frame around it may multiply its coin.
class MaskedRiderIndependentReelView : public BaseRespinIndependentReelView {
public:
    bool IsValidComponent() override { return frameRenderTextures.Count() == MaskedRiderConstants::FrameLooks && Base::IsValidComponent(); }

    void SetMultiplierText(const std::string& text) { multiplierText->SetText(text); }
    void ToggleMultiplierTextVisibility(bool isOn) { multiplierText->OwnerSceneObject().SetActive(isOn); }
    void StartMultiplierWinAnimation() { multiplierTextAnimator->SetTrigger("Win"); }
    void EnableRenderTexture(int index);
    void DisableRenderTextures() { EnableRenderTexture(-1); }

private:
    List<Ref<SceneObject>> frameRenderTextures;
    Ref<Label> multiplierText;
    Ref<Animator> multiplierTextAnimator;

    FIELDS(MaskedRiderIndependentReelView, BaseRespinIndependentReelView, frameRenderTextures, multiplierText, multiplierTextAnimator)
};

// The sign for one of two bonuses, mini and major, which the respins win by holding many coins. It shows how many are held. If the bonus is
// won, the sign moves over the grid at the end.
class MaskedRiderBonusView : public BaseViewComponent {
public:
    int Coins() const { return coins; }
    // Shows how many coins are held, and how many win the bonus. Without `held`, shows only how many win it.
    void ShowCoins(std::optional<int> held);
    Routine ComeForward(Vec2 place);
    void GoBack();

private:
    static constexpr float WaySeconds = 0.45f, ReadSeconds = 1;

    Vec2 home;

    int coins = 0;
    // This animator must have the parameters "IsNear", "IsWon" and "Pay".
    Ref<Animator> animator;
    Ref<Label> rule;

    FIELDS(MaskedRiderBonusView, BaseViewComponent, coins, animator, rule)
};

// Coins are the respin symbols. Burning frames on the respin grid multiply them, and two bonuses reward a large number of coins.
class MaskedRiderMachineView : public BlankCellsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;
    void StartRespinGame() override;
    void EndRespinGame() override;

    void PreOnAllReelsStopped() override;

    std::string GetRandomNonRespinSymbolId() override;
    std::string WordsOverGrid() const override;

    Ptr<const MaskedRiderSlotDataSTO> Record() const { return Data<MaskedRiderSlotDataSTO>(); }
    std::int64_t MiniBonus() const { return TimesBet(Record()->MiniMultiplier, populationMiniMultiplier); }
    std::int64_t MajorBonus() const { return TimesBet(Record()->MajorMultiplier, populationMajorMultiplier); }
    const Ref<MaskedRiderBonusView>& MiniBonusTarget() const { return miniBonusTarget; }
    const Ref<MaskedRiderBonusView>& MajorBonusTarget() const { return majorBonusTarget; }

protected:
    void PopulateReels() override;

private:
    std::int64_t TimesBet(int multiplier, int fallback) const;
    void UpdateBonusesValues();
    int HeldCoins() const { return CurrentRespinSTO()->NumberOfRespinSymbols; }
    Routine SetRespinMultiplierAppearance(Delegate<void()> done);
    void ShowFrameLook(const Ref<MaskedRiderIndependentReelView>& cell, const char* animationId, int look);

    int populationMiniMultiplier = 0, populationMajorMultiplier = 0;
    // How many coins were already held before this respin.
    int coinsBefore = 0;

    Ptr<Template> multiplierFrameAliveVfx, multiplierFrameAppearVfx, multiplierFrameDisappearVfx, multiplierFrameMultiplyVfx,
        multiplierFrameMultiplyAliveVfx;
    Ref<Label> miniBonusText, majorBonusText;
    Ref<MaskedRiderBonusView> miniBonusTarget, majorBonusTarget;

    FIELDS(MaskedRiderMachineView, BlankCellsMachineView, multiplierFrameAliveVfx, multiplierFrameAppearVfx, multiplierFrameDisappearVfx,
           multiplierFrameMultiplyVfx, multiplierFrameMultiplyAliveVfx, miniBonusText, majorBonusText, miniBonusTarget, majorBonusTarget)
};

}
