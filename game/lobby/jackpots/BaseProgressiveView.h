#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;
class SlotsViewEvent;
struct SlotsConfigVO;

// Shows a game's jackpots one after the other in a single line. Hidden while there is no amount.
class BaseProgressiveView : public BaseViewComponent {
public:
    static constexpr float SecondsEach = 3;

    // `overrideTitleKey` replaces the jackpots' own titles.
    void Populate(std::int64_t multiplier, Ptr<SlotsConfigVO> game, std::string overrideTitleKey = {}, bool isMysteryOnly = false);
    void ToggleVisibility(bool isVisible) override;

protected:
    void OnComponentReady() override;
    void ResetTweens();
    virtual void PickPools();

    PoolRows currentPoolVOsList;

private:
    void NextTween();
    void OnUpdate(float seconds);
    void OnBetChanged(const SlotsViewEvent& event);

    Ptr<SlotsConfigVO> baseGameVO;
    std::int64_t multiplier = 0, shownValue = 0;
    std::string overrideJpTitle;
    int currentDisplayedIndex = -1;
    float timeSinceLastTween = 0;

    Ref<Label> progressiveValueText, progressiveTypeText;
    Ref<BaseSlotsMachineView> machineView;
    bool HighestProgressiveOnly = false, MysteryProgressiveOnly = false;
    List<Ref<SceneObject>> additionalVisualTransforms;

    OPTIONAL(progressiveTypeText, machineView, additionalVisualTransforms)
    FIELDS(BaseProgressiveView, BaseViewComponent, progressiveValueText, progressiveTypeText, machineView, HighestProgressiveOnly,
           MysteryProgressiveOnly, additionalVisualTransforms)
};

// The mystery jackpot that all machines of one room share, such as those for high rollers. When it has been won, the next one is shown.
class RoomProgressiveView : public BaseProgressiveView {
public:
    void Populate();

protected:
    void OnEnable() override;
    void PickPools() override;

private:
    MysteryProgressiveDataSource room = MysteryProgressiveDataSource::HighRoller;

    FIELDS(RoomProgressiveView, BaseProgressiveView, room)
};

using HighRollerProgressiveView = RoomProgressiveView;
using BattleMysteryProgressiveView = RoomProgressiveView;

}
