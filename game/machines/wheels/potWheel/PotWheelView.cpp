#include "game/machines/wheels/potWheel/PotWheelView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// A wedge of the outer ring. It shows the picture of a feature.
class PotWheelWedgeView : public WheelWedge {
public:
    void SetImage(PotWheelFeatureType feature) {
        cashImage->SetActive(feature == PotWheelFeatureType::Cash);
        swiftPotImage->SetActive(feature == PotWheelFeatureType::SwiftPot);
        wildImage->SetActive(feature == PotWheelFeatureType::WildX);
        maxWheelImage->SetActive(feature == PotWheelFeatureType::SuperWheel);
    }

private:
    Ref<SceneObject> cashImage, swiftPotImage, wildImage, maxWheelImage;

    FIELDS(PotWheelWedgeView, WheelWedge, cashImage, swiftPotImage, wildImage, maxWheelImage)
};

// A wedge of the inner ring. It shows a number, but only after the outer ring has stopped at a feature.
class PotWheelInnerWedgeView : public WheelWedge {
public:
    void UpdateWedge(const PotWheelWedgesInfoVO& row) {
        SetText(ToText(row.Value));
        shade->SetActive(row.Index % 2 != 0);
    }

    void UpdateWedgeLayer(PotWheelFeatureType feature) {
        using enum PotWheelFeatureType;
        for (const auto& [known, trigger] : {std::pair{None, "IsBase"},
                                             {Cash, "IsDollar"},
                                             {SwiftPot, "IsSwiftPot"},
                                             {WildX, "IsWildWheel"},
                                             {SuperWheel, "IsSuperWheel"}})
            if (known == feature) animator->SetTriggerIfActive(trigger);
    }

private:
    Ref<SceneObject> shade;

    FIELDS(PotWheelInnerWedgeView, WheelWedge, shade)
};

COMPONENT(PotWheelWedgeView)
COMPONENT(PotWheelInnerWedgeView)
COMPONENT(PotWheelView)

namespace {

constexpr float LayerOnResumeSeconds = 0.5f;

PotWheelFeatureType GroupInFreeGame(PotWheelFeatureType feature) {
    using enum PotWheelFeatureType;
    return feature == WildX ? WildXMultiplier : feature == SuperWheel ? SuperWheelMultiplier : feature;
}

}

void PotWheelView::Populate(const std::string& machineTitle, const Rows& rows, Sounds ownSounds) {
    title = machineTitle;
    allWedgesVOList = rows;
    sounds = std::move(ownSounds);
    const Rows features = Group(PotWheelFeatureType::Feature);
    outerRing->Lay(features);
    for (int i = 0; i < features.Count(); ++i)
        Cast<PotWheelWedgeView>(outerRing->Wedges()[i])->SetImage(MiscUtils::TryParseEnum<PotWheelFeatureType>(features[i]->Type));
    PopulateInnerWheel(PotWheelFeatureType::Cash);
    Reset();
}

PotWheelView::Rows PotWheelView::Group(PotWheelFeatureType group) const {
    return allWedgesVOList.Where([&](const auto& row) { return group != PotWheelFeatureType::None && row->WheelGroupEnum() == group; });
}

bool PotWheelView::CanShow(const PotWheelSlotDataSTO& data) const {
    return outerRing->Has(data.FeatureWheelWedgeVoId) &&
           Group(data.FeatureTypeEnum()).Any([&](const auto& row) { return row->Id == data.InnerWheelWedgeVoId; });
}

void PotWheelView::PopulateInnerWheel(PotWheelFeatureType group) {
    const Rows rows = Group(innerGroup = group);
    innerRing->Lay(rows);
    for (int i = 0; i < rows.Count(); ++i) Cast<PotWheelInnerWedgeView>(innerRing->Wedges()[i])->UpdateWedge(*rows[i]);
}

void PotWheelView::UpdateInnerWedgesLayer(PotWheelFeatureType feature) {
    for (const auto& wedge : innerRing->Wedges()) Cast<PotWheelInnerWedgeView>(wedge)->UpdateWedgeLayer(feature);
    unitText->SetText(GetLocalizedString(Format("PotWheelUnit{0}", feature == PotWheelFeatureType::None ? feature : innerGroup)));
}

Wheel::Pace PotWheelView::PaceOf(const char* turnsSetting, const char* timeSetting, Curve ease) const {
    return {GameSettings().Get<SettingKind::Int>(title + turnsSetting), GameSettings().Get<SettingKind::Float>(title + timeSetting), ease};
}

void PotWheelView::SoundStop() const {
    AudioUtils::StopAudioClip(sounds.loop, 1);
    AudioUtils::PlayAudioClip(sounds.win);
}

void PotWheelView::StartFeatureWheel(const PotWheelSlotDataSTO& data, Delegate<void()> onOuterStopped, Delegate<void()> onInnerStopped) {
    const PotWheelFeatureType feature = data.FeatureTypeEnum();
    wheelAnimator->SetBool("IsBonus", true);
    PopulateInnerWheel(feature);
    AudioUtils::PlayAudioClip(sounds.loop);
    outerRing->Turn(data.FeatureWheelWedgeVoId, PaceOf("NumOfFeatureWheelSpins", "FeatureWheelSpinTime", {}),
                    {this, [this, feature, onOuterStopped] {
                         UpdateInnerWedgesLayer(feature);
                         wheelAnimator->SetTrigger("SparkleHalf");
                         onOuterStopped();
                         SoundStop();
                     }});
    innerRing->Turn(data.InnerWheelWedgeVoId, PaceOf("NumOfFeatureInnerWheelSpins", "FeatureInnerWheelSpinTime", featureInnerWheelSpinEase),
                    {this, [this, onInnerStopped] {
                         SoundStop();
                         wheelAnimator->SetTrigger("SparkleFull");
                         onInnerStopped();
                     }});
}

void PotWheelView::StartFeatureSpecificInnerWheel(PotWheelFeatureType feature, Delegate<void()> onStopped) {
    innerPrizeWedgeId.reset();
    PopulateInnerWheel(GroupInFreeGame(feature));
    UpdateInnerWedgesLayer(feature);
    StartPass(std::move(onStopped));
    AudioUtils::PlayAudioClip(sounds.loop);
}

void PotWheelView::StartPass(Delegate<void()> onStopped) {
    const Wheel::Pace pace = PaceOf("NumOfFeatureWheelSpins", "FeatureSpecificInnerWheelSpinTime",
                                    innerPrizeWedgeId ? innerWheelSpinEase : wheelConstantSpinEase);
    if (!innerPrizeWedgeId)
        return innerRing->TurnTo(innerRing->EndAngle(360, pace.turns), pace, {this, [this, onStopped] { StartPass(onStopped); }});
    innerRing->Turn(*innerPrizeWedgeId, pace, {this, [this, onStopped] {
                                                   SoundStop();
                                                   onStopped();
                                               }});
}

void PotWheelView::UpdateFeatureWheelOnResume(const PotWheelSlotDataSTO& data) {
    const PotWheelFeatureType feature = data.FeatureTypeEnum();
    if (!data.FeatureWheelWedgeVoId.empty()) outerRing->Set(data.FeatureWheelWedgeVoId);
    wheelAnimator->SetBool("IsBonus", true);
    PopulateInnerWheel(GroupInFreeGame(feature));
    CallAfter(LayerOnResumeSeconds, {this, [this, feature] { UpdateInnerWedgesLayer(feature); }});
}

void PotWheelView::Reset() {
    wheelAnimator->SetBool("IsBonus", false);
    outerRing->ResetWedgesState();
    innerRing->ResetWedgesState();
    UpdateInnerWedgesLayer(PotWheelFeatureType::None);
}

}
