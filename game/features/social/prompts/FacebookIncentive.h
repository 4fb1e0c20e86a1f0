#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "game/features/social/SocialContract.h"

namespace Com::Velquor::Corvane {

class FacebookSignInView;
class PlayerHomeView;

ENUM(IncentivePopupReason, None, DailyLoginBonus, BigWin, LowCoins, HighCoins)

// Decides when the lobby shows a popup that promises coins for signing in. The device remembers when and how often it was shown.
class FacebookIncentive : public Object, public ISocialIncentive {
public:
    // The lobby invites the player once to sign in because he has many coins. The device stores under this key whether it may still do so.
    static constexpr const char* FB_INCENTIVE_CHECK_LARGE_CURRENCY = "FBIncentive.CLC";
    // Under this key, the device counts how often the popup has appeared after a big win or after an offer of coins.
    static constexpr const char* NON_LOAD_INCENTIVE_POPUP_COUNTER = "FBIncentive.IPC";
    static constexpr const char* FB_INCENTIVE_DAILY_LOGIN_BONUS_FIRST_APPEAR = "FBIncentive.LBFA";
    static constexpr const char* FB_INCENTIVE_LAST_SEEN = "FBIncentive.LS.";

    FacebookIncentive();

    void OnDailyLoginBonusShown() override;
    void OnCoinOfferClosed() override;
    void OnBigWin() override;
    void OnLobbyContentShown() override;
    void Destroy() override {}

    // The reason why the lobby should invite the player to sign in to the social network when it opens; `None` if there is none.
    IncentivePopupReason ShouldDisplayFacebookPromoOnLobbyLoad() const;
    bool ShouldDisplayFacebookIncentiveAfterDailyLoginBonus() const;
    bool ShouldDisplayFacebookIncentiveAfterCoinOffer() const;
    void OnFacebookIncentiveDisplayed(IncentivePopupReason reason);

    bool CheckForFacebookIncentive(PlayerHomeView& lobby);

private:
    static bool HasFacebookId();
    static bool IsCoolingDown();
    static bool IsBelowMaxCount();

    Routine OpenFacebookIncentive(Ref<PlayerHomeView> lobby, IncentivePopupReason reason);
    void OnFacebookIncentiveClosed(PlayerHomeView& lobby, IncentivePopupReason reason);
    void FacebookIncentivePopupCallback(PlayerHomeView& lobby, bool isSignedIn);

    IncentivePopupReason pendingPopupIncentive = IncentivePopupReason::None;
    bool hadBigWin = false; // whether the player has had a big win since he was last invited to sign in
    Running opening;
    Ref<FacebookSignInView> popup;
};

}
