#include "game/machines/wheels/dials/WheelStageView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(WheelStageView)
COMPONENT(PrizeWedge)
COMPONENT(CreditWheelView)

void WheelStageView::Open(Delegate<void()> whenAppeared) {
    onAppeared = std::move(whenAppeared);
    Show();
    wheel->ResetWedgesState();
}

void WheelStageView::SetLevel(int level) {
    currentLevel = level;
    for (int i = 0; i < levelArt.Count(); ++i) levelArt[i]->SetActive(i == level);
}

Color WheelStageView::ColorOf(int wedge) const { return colors[currentLevel][wedge % colors[currentLevel].Count()]; }

void PrizeWedge::ShowAmount(std::string_view text, Color color) {
    SetColor(color);
    SetText(text);
    jackpotText->SetText("");
}

void PrizeWedge::ShowJackpot(std::string_view title) {
    ShowAmount("", jackpotColor);
    jackpotText->SetText(title);
}

void CreditWheelView::Populate(Ref<BaseSlotsMachineView> machine, Rows table) {
    parentMachine = std::move(machine);
    Lay(std::move(table));
    Hide();
}

void CreditWheelView::Lay(Rows table) {
    rows = std::move(table);
    rows.Sort([](const auto& a, const auto& b) { return a->Index < b->Index; });
    wheel->Lay(rows);
}

void CreditWheelView::ShowPrizes(double ratio) {
    rewardAnimator->OwnerSceneObject().SetActive(false);
    ShowPrizesOn(*wheel, parentMachine->ActiveController()->CurrentSpinBetMultiplier(), ratio);
}

void CreditWheelView::ShowPrizesOn(Wheel& other, std::int64_t betMultiplier, double ratio) const {
    if (other.Wedges().IsEmpty()) other.Lay(rows);
    const auto pools = GameEngine::GetConfigController<SlotsProgressivesDataConfigController>()->GetSpinProgressiveVOsFromGameId(
        parentMachine->ActiveSlotsConfigVO()->Id, betMultiplier);
    for (int i = 0; i < rows.Count(); ++i) {
        PrizeWedge& wedge = *Cast<PrizeWedge>(other.Wedges()[i]);
        const double coins = double(Saturate::Multiply(rows[i]->Credits, betMultiplier)) * ratio;
        if (rows[i]->Jackpot.empty())
            wedge.ShowAmount(FormatCount(Saturate::RoundToLong(std::floor(coins)), {CountForm::Short}), ColorOf(i));
        for (const auto& pool : pools)
            if (pool->JackpotType == rows[i]->Jackpot) wedge.ShowJackpot(GetLocalizedString(pool->Title));
    }
}

bool CreditWheelView::IsJackpot(std::string_view wedgeId) const {
    return rows.Any([&](const auto& row) { return row->Id == wedgeId && !row->Jackpot.empty(); });
}

void CreditWheelView::DoSpinSequence(const std::string& wedgeId, Delegate<void()> done) {
    const std::string title = parentMachine->Title();
    AudioUtils::PlayAudioClip(parentMachine->OwnSetting("WheelSpinSoundId"), 0.2f);
    wheel->Turn(wedgeId,
                {GameSettings().Get<SettingKind::Int>(title + "WheelNumberOfSpins"),
                 GameSettings().Get<SettingKind::Float>(title + "WheelSpinTimeSeconds")},
                std::move(done));
}

void CreditWheelView::PlayStopSound(std::string_view wedgeId) const {
    AudioUtils::StopAudioClip(parentMachine->OwnSetting("WheelSpinSoundId"), 1);
    if (!IsJackpot(wedgeId)) AudioUtils::PlayAudioClip(parentMachine->OwnSetting("WheelSpinStopSoundId"));
}

void CreditWheelView::DoRewardSequence(std::int64_t amount, float seconds) {
    rewardAnimator->OwnerSceneObject().SetActive(true);
    reward.Bind(rewardText);
    reward.Set(0);
    reward.CountTo(amount, seconds);
}

}
