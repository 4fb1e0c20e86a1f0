#include "game/features/battles/views/bar/BattleBarViews.h"

#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/CompetitiveSlotsManager.h"
#include "game/features/battles/views/bar/CompetitiveTopBar.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/doobers/DooberView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

COMPONENT(CompetitivePlayerStatsView)
COMPONENT(CompetitiveOpponentNotificationView)
COMPONENT(InBattlePlayerProfileView)
COMPONENT(ReloadCompetitiveGamePopupView)
COMPONENT(BattleEmotesView)

namespace {

constexpr double AutoReloadSeconds = 3;

}

std::string SpinCountText(std::int64_t played, std::int64_t total) { return FormatCount(played) + " / " + FormatCount(total); }

void CompetitivePlayerStatsView::StartCompetitiveGame(Ref<CompetitiveTopBar> bar) {
    competitiveTopBar = std::move(bar);
    ImageExtension::LoadSprite(gameImage, CompetitiveSlotsManager::GameLogoOf(Battles().PlayerSlotsConfigVo()));
    playerNameText->SetText(CorvaneEngine::PlayerStats()->CallSign());
    playerImage->LoadProfileImage(CorvaneEngine::PlayerStats()->ProfileImageUrl());
}

void CompetitivePlayerStatsView::Refresh() {
    Base::Refresh();
    numOfSpinsText->SetText(SpinCountText(Battles().CurrentNumberOfPlayedSpins(), Battles().TotalNumberOfSpins()));
    if (competitiveTopBar) competitiveTopBar->RefreshBattleProgress();
}

void CompetitivePlayerStatsView::AnimateCurrencyById(std::string_view currencyId, float duration, std::int64_t unseen) {
    if (competitiveTopBar) competitiveTopBar->RefreshBattleProgress();
    Base::AnimateCurrencyById(currencyId, duration, unseen);
}

// What the player has won in the battle, without the wins that the machine has yet to count up.
std::int64_t CompetitivePlayerStatsView::CoinsToShow() const { return Battles().CurrentPlayerBalance() - coinsWon->Amount(); }

void CompetitiveOpponentNotificationView::Populate(const std::string& name, const std::string& info) {
    playerNameText->SetText(name);
    infoText->SetText(info);
}

void CompetitiveOpponentNotificationView::SetDeed(const std::string& textKey) { deed->SetText(GetLocalizedString(textKey)); }

void InBattlePlayerProfileView::Populate(bool isLeft, const CompetitivePlayerInfo& player) {
    isOpponent = !isLeft;
    for (const Ref<Button>& button : {leftCloseButton, rightCloseButton}) {
        button->OnClick().Add({this, &InBattlePlayerProfileView::OnCloseButtonClick});
        button->OwnerSceneObject().SetActive((button == leftCloseButton) == isLeft);
    }
    profileImage->LoadProfileImage(player.ProfileImageUrl());
    callSignText->SetText(player.Callsign);
    levelText->SetText(FormatCount(player.PlayerLevel));
    rankText->SetText(FormatCount(player.Shields));
    totalGames->SetText(FormatCount(player.BattlesPlayed));
    battlesWon->SetText(FormatCount(player.BattlesWon));
    biggestWin->SetText(FormatCount(player.BiggestBattleWin));
    highestRank->SetText(FormatCount(player.HighestShields));
    winRatio->SetText(Format("{0}%", player.WinRatio));

    SceneObject& card = OwnerSceneObject();
    const float edge = isLeft ? 0 : 1;
    card.SetAnchors({edge, 0}, {edge, 1});
    card.SetPivot({edge, 1});
    card.SetAnchoredPosition({});
    animator->SetController(isLeft ? *leftAnimationController : *rightAnimationController);
    if (isOpponent) GameEngine::Dispatch<PlayerHUDEvent>(PlayerHUDEvent::OnOpponentProfileDisplayed);
    Show();
}

void InBattlePlayerProfileView::OnCloseButtonClick() {
    AudioUtils::PlayButtonSound();
    Close();
}

void InBattlePlayerProfileView::Close() {
    if (isOpponent) GameEngine::Dispatch<PlayerHUDEvent>(PlayerHUDEvent::OnOpponentProfileClosed);
    Hide(true);
}

void ReloadCompetitiveGamePopupView::Populate() {
    reloadButton->SetOnClick({this, &ReloadCompetitiveGamePopupView::OnReloadButtonClick});
    countdown = Start(CountingDown());
}

Routine ReloadCompetitiveGamePopupView::CountingDown() {
    for (double autoReloadThreshold = AutoReloadSeconds; (autoReloadThreshold -= Clock::DeltaTime()) > 0;) {
        counterText->SetText(Format(GetLocalizedString("BattleReloadTimer"), int(autoReloadThreshold)));
        co_await NextFrame{};
    }
    Reload();
}

void ReloadCompetitiveGamePopupView::OnReloadButtonClick() {
    AudioUtils::PlayButtonSound();
    countdown.Stop();
    Reload();
}

void ReloadCompetitiveGamePopupView::Reload() {
    Destroy();
    Battles().ReloadCompetitiveCasinoGame();
}

void BattleEmotesView::PopulateEmotes() {
    emotesButton->OnClick().Add({this, &BattleEmotesView::OnEmotesButtonClick});
    emotesPanel->Populate(&Battles());
    emotesPanel->Hide();
}

void BattleEmotesView::Fold() { emotesPanel->Hide(); }

void BattleEmotesView::OnEmotesButtonClick() {
    AudioUtils::PlayButtonSound();
    emotesPanel->ToggleVisibility(!emotesPanel->IsVisible());
    Taps::Renew(emotesButton->OwnerSceneObject());
}

}
