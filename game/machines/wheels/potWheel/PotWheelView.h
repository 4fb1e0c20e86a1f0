#pragma once
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/wheels/potWheel/PotWheelRecords.h"
#include "game/slots/blocks/TimedCall.h"

namespace Com::Velquor::Corvane {

// Two rings: the outer one stops on a feature, the inner one on its value. In the free spins of two features the inner ring turns alone,
// and goes round until it is told its wedge.
class PotWheelView : public BaseViewComponent {
public:
    using Rows = List<Ptr<PotWheelWedgesInfoVO>>;
    struct Sounds {
        std::string loop, win;
    };

    // The paces are the settings of that title.
    void Populate(const std::string& machineTitle, const Rows& rows, Sounds ownSounds);
    // Whether the rings have both wedges of this record.
    bool CanShow(const PotWheelSlotDataSTO& data) const;

    // Either ring may stop first.
    void StartFeatureWheel(const PotWheelSlotDataSTO& data, Delegate<void()> onOuterStopped, Delegate<void()> onInnerStopped);
    void StartFeatureSpecificInnerWheel(PotWheelFeatureType feature, Delegate<void()> onStopped);
    // Names the wedge for the inner ring, which stops there in the pass after the one under way.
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
    // On the hub: what the inner ring's numbers mean.
    Ref<Label> unitText;
    // The curves of the inner ring. The outer one has its own.
    Curve featureInnerWheelSpinEase, innerWheelSpinEase, wheelConstantSpinEase;

    FIELDS(PotWheelView, BaseViewComponent, wheelAnimator, outerRing, innerRing, unitText, featureInnerWheelSpinEase, innerWheelSpinEase,
           wheelConstantSpinEase)
};

}
