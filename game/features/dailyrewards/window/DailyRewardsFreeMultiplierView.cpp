#include "game/features/dailyrewards/window/DailyRewardsFreeMultiplierView.h"

#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/dailyrewards/DailyRewardsManager.h"
#include "game/features/dailyrewards/DailyRewardsSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyRewardsFreeMultiplierView)

void DailyRewardsFreeMultiplierView::OnComponentReady() {
    for (const char* event :
         {DailyRewardsMultiplierEvent::OnUpdatePurchasedMultipliers, DailyRewardsMultiplierEvent::OnPurchasedMultiplierExpired,
          DailyRewardsMultiplierEvent::OnFreeMultiplierExpired, DailyRewardsManagerEvent::OnWheelSpinsCompleted})
        GameEngine::AddEventListener(event, {this, &DailyRewardsFreeMultiplierView::UpdateState});
}

void DailyRewardsFreeMultiplierView::Populate() {
    const auto rewards = GameEngine::GetService<DailyRewardsManager>();
    tooltip->Populate(Format(GetLocalizedString("DailyRewardsMultiplierFreeTooltip"),
                             GameSettings<DailyRewardsSettings>().MultiplierLevelDecreaseIntervalMinutes() / 60,
                             Saturate::ToInt(rewards->FreeMultiplierMax())));
    button->SetOnClick({this, &DailyRewardsFreeMultiplierView::OnButtonClick});
    lastMultiplierLevel = rewards->MultiplierLevel();
    UpdateText();
    UpdateState();
}

void DailyRewardsFreeMultiplierView::OnButtonClick() {
    AudioUtils::PlayButtonSound();
    if (!GameEngine::GetService<DailyRewardsManager>()->IsPurchasedMultiplierRunning()) return tooltip->ToggleTooltip(true);
    GameEngine::Dispatch<DailyRewardsMultiplierEvent>(DailyRewardsMultiplierEvent::OnTooltipRequest);
}

void DailyRewardsFreeMultiplierView::UpdateText() {
    if (auto* const rewards = GameEngine::FindService<DailyRewardsManager>())
        multiplierText->SetText(Format("{0}X", Saturate::ToInt(rewards->MultiplierLevel())));
}

// Shows how the multiplier has changed. When it reaches the next whole number, the animation "Up" updates the text and the checkmarks.
void DailyRewardsFreeMultiplierView::UpdateState() {
    auto* const rewards = GameEngine::FindService<DailyRewardsManager>();
    if (!rewards) return;
    const double level = rewards->MultiplierLevel(), before = std::exchange(lastMultiplierLevel, level);
    if (std::trunc(before) < std::trunc(level)) {
        if (level - before == rewards->FreeMultiplierIncrement()) ToggleCheckmark(lastCheckmarkIndex = LastCheckmark, true);
        return animator->SetTrigger("Up");
    }
    if (std::trunc(level) < std::trunc(before)) animator->SetTrigger("Down");
    UpdateCheckmarks();
}

void DailyRewardsFreeMultiplierView::UpdateCheckmarks() {
    constexpr float SecondsApart = 0.3f;
    auto* const rewards = GameEngine::FindService<DailyRewardsManager>();
    if (!rewards) return;
    const double level = rewards->MultiplierLevel();
    const int steps = Saturate::ToInt((level - std::trunc(level)) / rewards->FreeMultiplierIncrement());
    const int target = level == rewards->FreeMultiplierMax() ? LastCheckmark : std::clamp(steps, 0, LastCheckmark + 1) - 1;
    if (target == lastCheckmarkIndex) return;

    const bool isOn = target > lastCheckmarkIndex;
    checkmarkSequence.Complete(true);
    checkmarkSequence = Sequence::New(this);
    const int step = isOn ? 1 : -1, end = std::max(target + step, -1);
    float time = 0;
    for (int index = std::max(std::exchange(lastCheckmarkIndex, target), 0); index != end; index += step, time += SecondsApart)
        checkmarkSequence.InsertCallback(time, {this, [this, index, isOn] { ToggleCheckmark(index, isOn); }});
}

}
