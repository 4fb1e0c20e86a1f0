#pragma once
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/wheels/potWheel/PotWheelRecords.h"

namespace Com::Velquor::Corvane {

// A wheel with two rings. The outer one chooses a feature, and the inner one a number for it. In two of the free games, only the inner ring
// turns with each spin. It goes on turning until `UpdateInnerWedgeVo` says where to stop.
class PotWheelView : public BaseViewComponent {
public:
    using Rows = List<Ptr<PotWheelWedgesInfoVO>>;
    struct Sounds {
        std::string loop, win;
    };

    // The settings of the machine `machineTitle` say how often and how long the rings turn.
    void Populate(const std::string& machineTitle, const Rows& rows, Sounds ownSounds);
    // Whether the rings have the wedges that the reply names.
    bool CanShow(const PotWheelSlotDataSTO& data) const;

    // Turns both rings at once. Either of them may stop first.
    void StartFeatureWheel(const PotWheelSlotDataSTO& data, Delegate<void()> onOuterStopped, Delegate<void()> onInnerStopped);
    void StartFeatureSpecificInnerWheel(PotWheelFeatureType feature, Delegate<void()> onStopped);
    // Tells the turning inner ring at which wedge to stop. The ring still completes the turn that it has begun.
    void UpdateInnerWedgeVo(std::string wedgeId) { innerPrizeWedgeId = std::move(wedgeId); }
    void UpdateFeatureWheelOnResume(const PotWheelSlotDataSTO& data);

    void ResetWedgesState() { outerRing->ResetWedgesState(); }
    void Reset();

private:
    Rows Group(PotWheelFeatureType group) const;
    void PopulateInnerWheel(PotWheelFeatureType group);
    void UpdateInnerWedgesLayer(PotWheelFeatureType feature);
    Wheel::Pace PaceOf(const char* turnsSetting, const char* timeSetting, Curve ease) const;
    void StartPass(Delegate<void()> onStopped);
    void SoundStop() const;

    std::string title;
    Rows allWedgesVOList;
    Sounds sounds;
    PotWheelFeatureType innerGroup{};
    std::optional<std::string> innerPrizeWedgeId;

    Ref<Animator> wheelAnimator;
    Ref<Wheel> outerRing, innerRing;
    // A text in the middle of the wheel. It says what the numbers of the inner ring mean.
    Ref<Label> unitText;
    // The inner ring's speed over time: while both rings turn, while it comes to its stop in a free spin, and while it waits to be told
    // where to stop.
    Curve featureInnerWheelSpinEase, innerWheelSpinEase, wheelConstantSpinEase;

    FIELDS(PotWheelView, BaseViewComponent, wheelAnimator, outerRing, innerRing, unitText, featureInnerWheelSpinEase, innerWheelSpinEase,
           wheelConstantSpinEase)
};

}
