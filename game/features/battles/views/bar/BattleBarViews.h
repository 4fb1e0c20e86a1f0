#pragma once
#include "engine/core/Routine.h"
#include "game/features/battles/BattlesRecords.h"
#include "game/hud/stats/PlayerStatsView.h"

namespace Com::Velquor {
class Animator;
class Button;
class Image;
}

namespace Com::Velquor::Corvane {

class CompetitiveTopBar;
class EmotesPanelView;
class PlayerProfileImageView;

// Returns a text such as "3 / 10".
std::string SpinCountText(std::int64_t played, std::int64_t total);

// The player's side of the battle's top bar. Where a machine's top bar shows his coins, this one shows what he has won in the battle.
class CompetitivePlayerStatsView : public PlayerStatsView {
public:
    void StartCompetitiveGame(Ref<CompetitiveTopBar> bar);

    void Refresh() override;
    void AnimateCurrencyById(std::string_view currencyId, float duration, std::int64_t unseen = 0) override;
    std::int64_t CoinsToShow() const override;

protected:
    bool IsValidComponent() override { return coinsText && playerImage && gameImage && playerNameText && numOfSpinsText; }

    // A battle shows neither level nor gems.
    void OnXPChange() override {}
    void OnPremiumCurrencyChange() override {}
    void OnLoyaltyFragmentsChange() override {}

private:
    Ref<CompetitiveTopBar> competitiveTopBar;

    Ref<PlayerProfileImageView> playerImage;
    Ref<Image> gameImage;
    Ref<Label> playerNameText, numOfSpinsText;

    FIELDS(CompetitivePlayerStatsView, PlayerStatsView, playerImage, gameImage, playerNameText, numOfSpinsText)
};

// Tells the player that his opponent has won free games, a jackpot or a big win, or is still spinning.
class CompetitiveOpponentNotificationView : public BaseViewComponent {
public:
    void Populate(const std::string& name, const std::string& info);
    void SetDeed(const std::string& textKey);

private:
    Ref<Label> playerNameText, infoText, deed;

    FIELDS(CompetitiveOpponentNotificationView, BaseViewComponent, playerNameText, infoText, deed)
};

// A card with a player's statistics of battles, on his side of the screen.
class InBattlePlayerProfileView : public BaseViewComponent {
public:
    void Populate(bool isLeft, const CompetitivePlayerInfo& player);
    void Close();

private:
    void OnCloseButtonClick();

    bool isOpponent = false;

    Ref<PlayerProfileImageView> profileImage;
    Ref<Button> leftCloseButton, rightCloseButton;
    Ref<Animator> animator, leftAnimationController, rightAnimationController;
    Ref<Label> callSignText, levelText, rankText, totalGames, battlesWon, winRatio, highestRank, biggestWin;

    FIELDS(InBattlePlayerProfileView, BaseViewComponent, profileImage, leftCloseButton, rightCloseButton, animator, leftAnimationController,
           rightAnimationController, callSignText, levelText, rankText, totalGames, battlesWon, winRatio, highestRank, biggestWin)
};

// Shown when the backend has played spins that the machine hasn't shown. Counts down, then reloads the machine.
class ReloadCompetitiveGamePopupView : public BaseViewComponent {
public:
    void Populate();

private:
    Routine CountingDown();
    void OnReloadButtonClick();
    void Reload();

    Running countdown;

    Ref<Button> reloadButton;
    Ref<Label> counterText;

    FIELDS(ReloadCompetitiveGamePopupView, BaseViewComponent, reloadButton, counterText)
};

// The emotes' button in a battle's bottom bar, and the list of emotes that it opens and closes.
class BattleEmotesView : public BaseViewComponent {
public:
    void PopulateEmotes();
    const Ref<Button>& EmotesButton() const { return emotesButton; }
    void Fold();

private:
    void OnEmotesButtonClick();

    Ref<Button> emotesButton;
    Ref<EmotesPanelView> emotesPanel;

    FIELDS(BattleEmotesView, BaseViewComponent, emotesButton, emotesPanel)
};

}
