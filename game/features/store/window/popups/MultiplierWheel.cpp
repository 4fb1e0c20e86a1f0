#include "game/features/store/window/popups/MultiplierWheel.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/store/StoreSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(MultiplierWedge)
COMPONENT(MultiplierWheel)

namespace {

constexpr float SoundFadeInSeconds = 0.5f;

std::string TimesText(const MultiplierWedgeVO& row) {
    return Format(GameEngine::GetLocalizedString("SpecialOfferMultiplier"), row.Multiplier);
}

template <class Wedge> List<MultiplierWheel::Row> WedgeRows() {
    List<MultiplierWheel::Row> rows;
    while (const auto row = GameEngine::GetVO<Wedge>(Format("WheelEntry_{0}", rows.Count()))) rows.Add(row);
    return rows;
}

}

void MultiplierWedge::Populate(const MultiplierWedgeVO& row) {
    SetText(TimesText(row));
    label->OwnerSceneObject().SetActive(!row.IsJackpot);
    jackpotMarker->SetActive(row.IsJackpot);
}

void MultiplierWedge::Pop() { animator->SetTriggerIfActive("Pop"); }

std::string MultiplierWheel::AppearSoundId() const {
    const StoreSettings settings = GameSettings<StoreSettings>();
    return kind == Kind::Upsell ? settings.UpsellWheelAppearSoundId() : settings.FPBWheelAppearSoundId();
}

void MultiplierWheel::Populate(Kind wheelKind, std::int64_t amount, Delegate<void()> onCollect) {
    kind = wheelKind;
    baseAmount = amount;
    rows = kind == Kind::Upsell ? WedgeRows<UpsellWheelVO>() : WedgeRows<FPBWheelVO>();
    wheel->Lay(rows);
    jackpotTransform->SetActive(false);
    for (int i = 0; i < rows.Count(); ++i) {
        Cast<MultiplierWedge>(wheel->Wedges()[i])->Populate(*rows[i]);
        wheel->Wedges()[i]->SetColor(rows[i]->IsJackpot ? jackpotColor : wedgeColors[i % wedgeColors.Count()]);
        if (!rows[i]->IsJackpot) continue;
        jackpotTransform->SetActive(true);
        for (const Ref<Label>& text : jackpotTexts) text->SetText(FormatCount(WinOf(*rows[i])));
    }
    wheel->onWedgePassed.Add({this, &MultiplierWheel::OnWedgePassed});
    if (!rows.IsEmpty()) OnWedgePassed(wheel->UnderPointer());
    ShowStage(false);
    rewardPopEffect->SetActive(false);
    collectButton->SetOnClick({this, [onCollect] { AudioUtils::PlayHappyButtonSound(), onCollect(); }});
}

void MultiplierWheel::OnDisable() {
    if (rows.IsEmpty() || !GameEngine::HasService<IGameConfigManager>()) return;
    wheel->Stop();
    AudioUtils::StopAudioClip(AppearSoundId());
}

void MultiplierWheel::ShowStage(bool hasSpun) {
    SceneObjectExtensions::ToggleVisibilityForEach(visiblePreSpin, !hasSpun);
    SceneObjectExtensions::ToggleVisibilityForEach(visiblePostSpin, hasSpun);
}

void MultiplierWheel::Idle() {
    AudioUtils::PlayAudioClip(AppearSoundId(), SoundFadeInSeconds);
    const auto& settings = GameSettings();
    const float seconds = kind == Kind::Upsell ? settings.UpsellWheelIdleSpinTimeSeconds() : settings.FPBWheelIdleSpinTimeSeconds();
    wheel->Drift(seconds > 0 ? 360 / seconds : 0);
}

void MultiplierWheel::SpinTo(const Row& won) {
    const StoreSettings settings = GameSettings<StoreSettings>();
    const bool isUpsell = kind == Kind::Upsell;
    result = won;
    isSpinning = true;
    ShowStage(true);
    collectButton->SetInteractable(false);
    AudioUtils::PlayAudioClip(isUpsell ? settings.UpsellWheelSpinSoundId() : settings.FPBWheelSpinSoundId(), SoundFadeInSeconds);
    wheel->Turn(won->Id,
                {.turns = isUpsell ? settings.UpsellWheelNumberOfSpins() : settings.FPBWheelNumberOfSpins(),
                 .seconds = isUpsell ? settings.UpsellWheelSpinTimeSeconds() : settings.FPBWheelSpinTimeSeconds()},
                {this, &MultiplierWheel::AnimationComplete});
}

void MultiplierWheel::AnimationComplete() {
    if (!std::exchange(isSpinning, false)) return;
    if (wheel->Has(result->Id)) wheel->Set(result->Id);
    collectButton->SetInteractable(true);
    PopResult();
    rewardPopEffect->SetActive(true);
    AudioUtils::PlayAudioClip(GameSettings().MultiplierResultSoundId());
}

void MultiplierWheel::OnWedgePassed(int place) {
    const MultiplierWedgeVO& row = *rows[place];
    if (!row.IsJackpot) {
        totalText->SetText(IntegerExtensions::FormatWithCommas(WinOf(row), true));
        multiplierText->SetText(TimesText(row));
        PopResult();
    }
    jackpotAnimator->SetBool("IsVisible", row.IsJackpot);
    Cast<MultiplierWedge>(wheel->Wedges()[place])->Pop();
}

void MultiplierWheel::PopResult() {
    for (const Ref<Animator>& animator : resultPopAnimators) animator->SetTriggerIfActive("Pop");
}

void MultiplierWheel::RecordCollection(const StoreProductVO& product) const {
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordUpsellOfferCollection(product.Id, result->Multiplier, WinOf(*result));
}

}
