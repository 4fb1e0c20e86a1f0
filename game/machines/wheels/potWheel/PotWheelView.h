#pragma once
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/wheels/potWheel/PotWheelRecords.h"
#include "game/slots/blocks/TimedCall.h"

namespace Com::Velquor::Corvane {

// A wheel with two rings: the outer one stops on a feature, the inner one on its value. In the free spins of two features only the inner
// ring turns, and goes on until `UpdateInnerWedgeVo` tells it where to stop.
class PotWheelView : public BaseViewComponent {
public:
    using Rows = List<Ptr<PotWheelWedgesInfoVO>>;
    struct Sounds {
        std::string loop, win;
    };

    // How often and how long the rings turn is set in the settings of the machine with this title.
    void Populate(const std::string& machineTitle, const Rows& rows, Sounds ownSounds);
    // Whether the rings have both wedges of this record.
    bool CanShow(const PotWheelSlotDataSTO& data) const;

    // Turns both rings, of which either may stop first.
    void StartFeatureWheel(const PotWheelSlotDataSTO& data, Delegate<void()> onOuterStopped, Delegate<void()> onInnerStopped);
    void StartFeatureSpecificInnerWheel(PotWheelFeatureType feature, Delegate<void()> onStopped);
    // Tells the inner ring on which wedge to stop, after the pass that has already begun.
    void UpdateInnerWedgeVo(std::string wedgeId) { innerPrizeWedgeId = std::move(wedgeId); }
    void UpdateFeatureWheelOnResume(const PotWheelSlotDataSTO& data);

    void ResetWedgesState() { outerRing->ResetWedgesState(); }
    void Reset();

protected:
    void OnComponentDestroyed() override;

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
    TimedCall layerOnResume;

    Ref<Animator> wheelAnimator;
    Ref<Wheel> outerRing, innerRing;
    // In the middle of the wheel: what the inner ring's numbers mean.
    Ref<Label> unitText;
    // How the inner ring speeds up and slows down. The outer ring has a curve of its own.
    Curve featureInnerWheelSpinEase, innerWheelSpinEase, wheelConstantSpinEase;

    FIELDS(PotWheelView, BaseViewComponent, wheelAnimator, outerRing, innerRing, unitText, featureInnerWheelSpinEase, innerWheelSpinEase,
           wheelConstantSpinEase)
};

}
