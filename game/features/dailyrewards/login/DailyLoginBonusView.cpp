#include "game/features/dailyrewards/login/DailyLoginBonusView.h"

#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/dailyrewards/DailyRewardsSettings.h"
#include "game/features/store/StoreRecords.h"
#include "game/lobby/rooms/CurtainsView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyLoginBonusView)

static std::string ShortAmount(std::int64_t coins) { return FormatCount(coins, {.form = CountForm::Short}); }

Ref<DailyLoginBonusView> DailyLoginBonusView::Open(const Ref<SceneObject>& parent, const DailyRewardsManagerEvent& collect,
                                                   bool waitForLoadingScreen, Delegate<void()> onEnded) {
    const auto view = PlayerHomeView::GetViewFromAvailableResources<DailyLoginBonusView>(AssetId);
    view->OwnerSceneObject().SetParentAndResetTransform(parent);
    try {
        view->Populate(collect, waitForLoadingScreen, std::move(onEnded));
    } catch (...) {
        view->Hide(true);
        throw;
    }
    return view;
}

void DailyLoginBonusView::Populate(const DailyRewardsManagerEvent& collect, bool waitForLoadingScreen, Delegate<void()> onEnded) {
    bonus = collect.DailyLoginBonusTO;
    endCallback = std::move(onEnded);
    GameEngine::AddEventListener(CurtainsEvent::OnShowCurtainContent, {this, [this] { curtainContent->SetActive(true); }});
    GameEngine::AddEventListener(CurtainsEvent::OnHideCurtainContent, {this, &DailyLoginBonusView::EndSequence});

    if (!waitForLoadingScreen) curtainContent->SetActive(false);
    if (waitForLoadingScreen && GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible())
        GameEngine::AddEventListener(BaseLoadingScreenEvent::OnHidden, {this, &DailyLoginBonusView::OnLoadingScreenHidden});
    else ShowCurtains(waitForLoadingScreen);

    dismissTransform->SetActive(false);
    tooltip->Populate(GetLocalizedString("DailyLoginTooltip"));
    PopulateCalendarTile();
    PopulateClubTile();
    PopulateMultiplierTile();
    PopulateVIPTile();
    PopulateWheel();
    presenting = Routines::Start(Present());
}

// Removes the curtains, the animation that covers the lobby, if they are still there.
void DailyLoginBonusView::OnComponentDestroyed() {
    if (curtains) curtains->Destroy();
}

void DailyLoginBonusView::PopulateCalendarTile() {
    const std::int64_t perDay = GameSettings<DailyRewardsSettings>().CoinRewardsPerConsecutiveLogin();
    const int mostDays = GameSettings<DailyRewardsSettings>().ConsecutiveLoginCountMax();
    calendarDayText->SetText(ToText(bonus->DailyLoginCountActual));
    calendarRewardText->SetText(ShortAmount(Saturate::Multiply(perDay, std::min(bonus->DailyLoginCount, mostDays))));
    calendarConversation->SetText(Format(GetLocalizedString("DailyLoginCalendarConversion"), ShortAmount(perDay)));
    calendarMaxText->SetText(Format(GetLocalizedString("DailyLoginCalendarInfo"), mostDays));
}

void DailyLoginBonusView::PopulateClubTile() {
    const auto* clans = GameEngine::FindService<IClanLooks>();
    const std::string rank = clans && bonus->ClanLevel != 0 ? clans->RankSpriteId(bonus->ClanLevel) : "";
    clubRankImage->OwnerSceneObject().SetActive(bonus->ClanLevel != 0);
    clubRankNoImage->SetActive(bonus->ClanLevel == 0);
    if (!rank.empty()) ImageExtension::LoadSprite(clubRankImage, rank);

    const std::int64_t perLevel = GameSettings<DailyRewardsSettings>().CoinRewardsPerClanLevel();
    clubRewardText->SetText(ShortAmount(Saturate::Multiply(bonus->ClanLevel, perLevel)));
    clubInfoText->SetText(Format(GetLocalizedString("DailyLoginClubConversion"), ShortAmount(perLevel)));
}

void DailyLoginBonusView::PopulateMultiplierTile() {
    int largest = 0;
    for (const Ptr<StoreProductVO>& product : GameEngine::GetVOList<StoreProductVO>())
        if (product->RewardSystemEnum() == StoreRewardSystemEnum::DailyRewards) largest = std::max(largest, product->Amount);
    multiplierAmountText->SetText(Format("{0}X", bonus->DailyRewardMultiplier));
    multiplierMathText->SetText(ToText(bonus->DailyRewardMultiplier));
    multiplierInfoText->SetText(Format(GetLocalizedString("DailyLoginRewardsInfo"), largest));
}

void DailyLoginBonusView::PopulateVIPTile() {
    int highest = 0;
    for (const Ptr<VIPTierVO>& tier : GameEngine::GetVOList<VIPTierVO>()) highest = std::max(highest, tier->Level);
    vipAmountText->SetText(ToText(bonus->VIPLevel));
    vipMathText->SetText(ToText(bonus->VIPLevel));
    vipInfoText->SetText(Format(GetLocalizedString("DailyLoginVIPInfo"), highest));
}

void DailyLoginBonusView::PopulateWheel() {
    wheel->Populate();
    for (const Ptr<BonusWheelVO>& row : wheel->Rows())
        if (row->RewardAmount == bonus->WheelSpinAmount) targetBonusWheelVO = row;
    if (!targetBonusWheelVO) {
        GameEngine::LogError("The wheel has no wedge for {0}", bonus->ToString());
        return wheelRewardText->SetText(ShortAmount(bonus->WheelSpinAmount));
    }
    wheel->onWedgePassed.Add({this, &DailyLoginBonusView::WheelUpdated});
    WheelUpdated(wheel->UnderPointer());
}

void DailyLoginBonusView::WheelUpdated(int wedge) {
    wheelRewardText->SetText(ShortAmount(wheel->Rows()[wedge]->RewardAmount));
    for (const Ref<Animator>& result : resultPopAnimators) result->SetTriggerIfActive("Pop");
    wheel->Wedges()[wedge]->OwnerSceneObject().Get<Animator>()->SetTriggerIfActive("Pop");
}

void DailyLoginBonusView::OnLoadingScreenHidden() {
    GameEngine::RemoveEventListener(BaseLoadingScreenEvent::OnHidden, {this, &DailyLoginBonusView::OnLoadingScreenHidden});
    ShowCurtains(true);
}

void DailyLoginBonusView::ShowCurtains(bool startClosed) {
    curtains = PlayerHomeView::GetViewFromAvailableResources<CurtainsView>("Curtains");
    if (curtains) return curtains->Populate(false, startClosed, CURTAINS_TAG);
    GameEngine::LogError("Was unable to Instantiate Curtain Component - Going without");
    curtainContent->SetActive(true);
}

Routine DailyLoginBonusView::Present() {
    if (Answer<> stopped; targetBonusWheelVO) {
        wheel->Turn(targetBonusWheelVO->Id,
                    {GameSettings<DailyRewardsSettings>().DailyLoginBonusWheelNumberOfSpins(),
                     GameSettings<DailyRewardsSettings>().DailyLoginBonusWheelSpinTimeSeconds()},
                    stopped);
        AudioUtils::PlayAudioClip(GameSettings<DailyRewardsSettings>().DailyLoginBonusWheelSpinSoundId(), 0.5f);
        co_await stopped;
    }

    Answer<> counted;
    rewardTransform->SetActive(true);
    TweenUtils::TweenNumber(0, bonus->RewardAmount, totalAmountText, 1, true, counted);
    AudioUtils::PlayAudioClip(GameSettings().DailyBonusWinTuneId(), 1);
    co_await counted;

    dismissTransform->SetActive(true);
    fullScreenButton->OwnerSceneObject().SetActive(true);
    fullScreenButton->SetOnClick({this, &DailyLoginBonusView::OnUserTapDismiss});
}

void DailyLoginBonusView::OnUserTapDismiss() {
    AudioUtils::PlayHappyButtonSound();
    if (curtains) return curtains->Dismiss();
    GameEngine::LogError("Curtains are missing, skipping curtain closing sequence and closing popup. Either making the curtains failed, "
                         "or the loading screen's hidden event never came.");
    EndSequence();
}

void DailyLoginBonusView::EndSequence() {
    curtains = nullptr;
    std::exchange(endCallback, {})();
    GameEngine::Dispatch<DailyRewardsManagerEvent>(DailyRewardsManagerEvent::OnWheelSpinsCompleted, "", bonus->RewardAmount);
    Hide(true);
}

}
