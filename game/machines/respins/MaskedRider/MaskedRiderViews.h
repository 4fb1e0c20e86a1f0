#pragma once
#include "game/machines/respins/MaskedRider/MaskedRiderSlotDataSTO.h"
#include "game/machines/respins/blanks/BlankCellsMachineView.h"

namespace Com::Velquor::Corvane::MaskedRider {

// The looks of a multiplier frame: the id of each one's off-screen animation, and its place among a cell's frameRenderTextures.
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

// A cell, with the frame that may burn around it.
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

// Respins on a grid where burning frames multiply the coins, with a mini and a major bonus on top.
class MaskedRiderMachineView : public BlankCellsMachineView {
public:
    void OnPopulate() override;
    void ShowMode(MachineMode) override { UpdateBonusesValues(); }
    void OnBettingChanged() override;
    void StartRespinGame() override;
    void EndRespinGame() override;

    std::string GetRandomNonRespinSymbolId() override;
    std::string WordsOverGrid() const override;

    Ptr<MaskedRiderSlotDataSTO> Record() const { return Data<MaskedRiderSlotDataSTO>(); }
    std::int64_t MiniBonus() const { return TimesBet(Record()->MiniMultiplier, populationMiniMultiplier); }
    std::int64_t MajorBonus() const { return TimesBet(Record()->MajorMultiplier, populationMajorMultiplier); }
    const Ref<SceneObject>& MiniBonusTarget() const { return miniBonusTarget; }
    const Ref<SceneObject>& MajorBonusTarget() const { return majorBonusTarget; }
    bool IsRespinHyperBonusActive() const { return isHyperBonusActive && IsInStandardGame() && IsInRespinFeature(); }

protected:
    void PopulateReels() override;
    List<int> StopsAfterRespins() const override { return {3, 5, 11, 12, 3}; }

private:
    std::int64_t TimesBet(int multiplier, int fallback) const;
    void UpdateBonusesValues();
    Routine SetRespinMultiplierAppearance(Delegate<void()> done);
    void ShowFrameLook(const Ref<MaskedRiderIndependentReelView>& cell, const char* animationId, int look);

    int populationMiniMultiplier = 0, populationMajorMultiplier = 0;

    Ptr<Template> multiplierFrameAliveVfx, multiplierFrameAppearVfx, multiplierFrameDisappearVfx, multiplierFrameMultiplyVfx,
        multiplierFrameMultiplyAliveVfx;
    Ref<Label> miniBonusText, majorBonusText;
    Ref<SceneObject> miniBonusTarget, majorBonusTarget;

    FIELDS(MaskedRiderMachineView, BlankCellsMachineView, multiplierFrameAliveVfx, multiplierFrameAppearVfx, multiplierFrameDisappearVfx,
           multiplierFrameMultiplyVfx, multiplierFrameMultiplyAliveVfx, miniBonusText, majorBonusText, miniBonusTarget, majorBonusTarget)
};

}
