#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/blackjack/round/BlackjackPlayer.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

class BlackjackHandView;
class PlayerProfileImageView;

// The player at a seat, and his total bet on all his hands.
class BlackjackPlayerView : public BaseViewComponent {
public:
    // Sets the icon of the currency that the table plays for.
    static void SetBetIcon(const Ref<Image>& icon);

    void Populate(Ptr<BlackjackPlayer> seated, int seatIndex);
    const Ptr<BlackjackPlayer>& Player() const { return player; }
    int LocationIndex() const { return locationIndex; }
    void RefreshTotalBet() { SetTotalBetText(player->TotalPlayerBetForAllHands()); }

private:
    void SetTotalBetText(std::int64_t amount);
    void ClearTotalBet() { SetTotalBetText(0); }

    Ptr<BlackjackPlayer> player;
    int locationIndex = 0;

    Ref<Label> playerNameText, totalBetText;
    Ref<SceneObject> totalBet;
    Ref<Image> betCurrencyIcon;
    Ref<PlayerProfileImageView> playerProfileImage;

    FIELDS(BlackjackPlayerView, BaseViewComponent, playerNameText, totalBetText, totalBet, betCurrencyIcon, playerProfileImage)
};

// A seat: the containers for a player's picture and for his hands.
class TablePlayerContainerView : public BaseViewComponent {
public:
    void SpawnPlayerInfo(const BlackjackPlayerView& playerView);
    // Puts the hand before the older ones in `primaryHandsParent`, or if that is full, in `secondaryHandsParent`.
    void SpawnHand(const BlackjackHandView& handView);
    void RemoveAllHands();

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && maxHandsPerParent != 0; }

private:
    Ref<SceneObject> playerInfoParent, primaryHandsParent, secondaryHandsParent;
    int maxHandsPerParent = 0;

    FIELDS(TablePlayerContainerView, BaseViewComponent, playerInfoParent, primaryHandsParent, secondaryHandsParent, maxHandsPerParent)
};

}
