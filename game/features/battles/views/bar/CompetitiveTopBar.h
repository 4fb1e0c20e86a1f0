#pragma once
#include "engine/scene/Template.h"
#include "game/features/battles/CompetitiveSlotsManagerEvent.h"
#include "game/features/battles/views/bar/BattleBarViews.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;
class CompetitiveEmoteView;

// Replaces a machine's top bar during a battle. Shows the coins and spins of both players, who is ahead, and finally the result.
class CompetitiveTopBar : public BaseViewComponent {
public:
    static constexpr float EFFECTS_THRESHOLD = 0.1f;

    void StartCompetitiveGame(Ref<BaseSlotsMachineView> machineView);
    const Ref<CompetitivePlayerStatsView>& PlayerStatsView() const { return playerStatsView; }
    const Ref<Button>& PlayerProfileButton() const { return playerProfileButton; }
    void RefreshBattleProgress();
    void CloseProfile();

private:
    using Event = CompetitiveSlotsManagerEvent;

    void ListenToBattle(bool isOn);
    void ListenToEmotes(bool isOn);
    void ListenToRest(bool isOn);

    void MoveFrontLine();
    void OnGameUpdate();
    void RefreshOpponentStats(float rollSeconds);
    void AlertAbout(const CompetitivePlayerInfo& opponent);
    void ShowOpponentNotification(const Ref<CompetitiveOpponentNotificationView>& view, const std::string& name, const std::string& info);
    void ResetOpponentNotifications();
    void RefreshWait();
    void RefreshPlayerFreeGames();
    void OnEmoteSent(const Event& event);
    void OnEmoteReceived(const Event& event);

    void CheckNetwork();
    void OnReconnected(const Event& event);
    void OnInvalidGame();
    void OnGameCompleted(const Event& event);
    bool IsAtRest() const;
    void ShowResultWhenIdle();
    void ShowResult();
    void OnContinue();

    void OnPlayerProfileButtonClick();
    void OnOpponentProfileButtonClick();
    void ShowProfile(bool isLeft, const CompetitivePlayerInfo& player);

    Ref<BaseSlotsMachineView> OwnerMachineView;
    Ref<InBattlePlayerProfileView> activeProfile;
    Tween opponentRegularCurrencyTweener;
    List<Tween> progressBarTweensList;
    Running opponentNotificationTimedTask;
    std::int64_t lastAlertTimestamp = 0;
    float currentPlayerProgress = 0.5f, previousPlayerProgress = 0.5f;

    Ref<CompetitivePlayerStatsView> playerStatsView;
    Ref<Button> playerProfileButton, opponentProfileButton;
    Ref<CompetitiveEmoteView> playerEmoteView, opponentEmoteView;
    Ref<Image> opponentGameImage;
    Ref<PlayerProfileImageView> opponentImage;
    Ref<Label> playerFreeGamesSpinsText, opponentNameText, opponentCoinsText, opponentSpinsText, opponentFreeGamesSpinsText;
    Ref<SceneObject> shield, playerBar, playerBorder, opponentBar, opponentBorder;
    Ref<Animator> playerFreeGamesAnimator, opponentFreeGamesAnimator, shieldGlowAnimator, playerGlowAnimator, playerShimmerAnimator,
        opponentGlowAnimator, opponentShimmerAnimator, opponentNotificationParentAnimator;
    Ref<CompetitiveOpponentNotificationView> opponentBigWinNotification, opponentFreeGamesNotification, opponentJackpotNotification,
        opponentWait;
    Ptr<Template> reloadGamePopupTemplate, playerProfileTemplate;

    CALLS(CompetitiveTopBar, ResetOpponentNotifications)
    FIELDS(CompetitiveTopBar, BaseViewComponent, playerStatsView, playerProfileButton, opponentProfileButton, playerEmoteView,
           opponentEmoteView, opponentGameImage, opponentImage, playerFreeGamesSpinsText, opponentNameText, opponentCoinsText,
           opponentSpinsText, opponentFreeGamesSpinsText, shield, playerBar, playerBorder, opponentBar, opponentBorder,
           playerFreeGamesAnimator, opponentFreeGamesAnimator, shieldGlowAnimator, playerGlowAnimator, playerShimmerAnimator,
           opponentGlowAnimator, opponentShimmerAnimator, opponentNotificationParentAnimator, opponentBigWinNotification,
           opponentFreeGamesNotification, opponentJackpotNotification, opponentWait, reloadGamePopupTemplate, playerProfileTemplate)
};

}
